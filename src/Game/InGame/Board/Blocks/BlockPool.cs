namespace Zemvora2;

/// <summary>Keeps removed blocks for the next ones.</summary>
public static class BlockPool
{
    public static void RegistBlockPool(SceneObject parent) => throw new NotImplementedException();
    public static void CreatePool() => throw new NotImplementedException();
    public static Block? GetBlockObject(EBlockType type) => throw new NotImplementedException();
    public static void ReturnToPool(Block? block) => throw new NotImplementedException();
    /// <summary>Puts a block of the record's kind in the place of another.</summary>
    public static Block? ChangeBlockObject(Block source, BlockData record) => throw new NotImplementedException();
    public static void ReleasePool() => throw new NotImplementedException();
}

namespace Zemvora2;

/// <summary>Makes the block or obstacle of a spawn record, for board features that put new things on the board.</summary>
public sealed class ObjectCreationHelper(GameEngine engine)
{
    public GameEngine GameEngine { get; } = engine;

    public TileObject? CreateObject(ObjectCreationData record, int index, bool addToList) => throw new NotImplementedException();
    /// <summary>The object grows to its size; the callback also runs when the record holds nothing.</summary>
    public TileObject? CreateObjectWithAnimation(ObjectCreationData record, int index, Action? callback, float initScale, float animationTime, bool addToList) =>
        throw new NotImplementedException();
}

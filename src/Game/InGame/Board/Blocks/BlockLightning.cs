namespace Zemvora2;

public sealed class BlockLightning : Block
{
    /// <summary>It has fired; a lightning block fires once.</summary>
    public bool isUsed;

    public override void SetData(BlockData record)
    {
        base.SetData(record);
        isUsed = false;
    }
}

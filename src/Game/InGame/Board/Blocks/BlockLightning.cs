namespace Zemvora2;

public sealed class BlockLightning : Block
{
    /// <summary>It has fired; a lightning block fires once.</summary>
    public bool isUsed;

    /// <summary>A special lightning made it of a plain block, which has counted for the goals already.</summary>
    public bool IsConverted { get; set; }

    public override void SetData(BlockData record)
    {
        record.character_type = ECharacterType.LIGHTNING;
        base.SetData(record);
        isUsed = IsConverted = false;
    }
}

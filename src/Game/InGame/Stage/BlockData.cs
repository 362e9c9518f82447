namespace Zemvora2;

/// <summary>What a block is.</summary>
public sealed class BlockData : BaseData
{
    public ECharacterType character_type = ECharacterType.NONE;

    /// <summary>Hit points, level, number or turns, by the kind of block.</summary>
    public int condition_value;

    /// <summary>The block is drawn in its normal state when it is shown.</summary>
    public bool initSprite = true;

    public EBlockType Kind
    {
        get => (EBlockType)type;
        set => type = (int)value;
    }

    public BlockData() { }

    public BlockData(int index, EBlockType type, ECharacterType character, int condition = 0) =>
        (this.index, this.type, character_type, condition_value) = (index, (int)type, character, condition);

    public static BlockData CreateNormalRandomData(int index) => new(index, EBlockType.NORMAL, ECharacterType.RANDOM);
}

/*
 * Holds one block's cell index, kind, character and condition, as stage rules and legacy entries
 * hand it out. Bind fills these four from JSON and Export writes them back under the same keys.
 */
namespace Zemvora2;

/// <summary>What a block is.</summary>
public sealed class BlockData : BaseData
{
    /// <summary>
    /// May also hold a number from EBlockType: BlockCreationInfo compares it with
    /// CREATION_TURN_LAST to spot a list's endless last entry.
    /// </summary>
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

    /// <summary>
    /// Both numbers are cast unchecked, so one without an enum member passes through; the condition
    /// stays 0.
    /// </summary>
    public static BlockData CreateBlockDataByType(int index, int type, int character) =>
        new(index, (EBlockType)type, (ECharacterType)character);

    public void Bind(JsonNode node)
    {
        index = node.IntOf("index", missing: -1);
        type = node.IntOf("type", missing: -1);
        character_type = (ECharacterType)node.IntOf("character_type", missing: -1);
        condition_value = node.IntOf("condition_value");
    }

    /// <summary>
    /// Leaves out initSprite, so that flag does not survive a round trip through Bind.
    /// </summary>
    public JsonNode Export()
    {
        var json = JsonNode.Object();
        json.SetText("index", index);
        json.SetText("type", type);
        json.SetText("character_type", (int)character_type);
        json.SetText("condition_value", condition_value);
        return json;
    }
}

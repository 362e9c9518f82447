namespace Zemvora2.InGame.Data.Board;

/// <summary>A hatch that makes one thing after another on its cell.</summary>
public sealed class ObjectCreatorBoardData : BoardData
{
    public string create_block_type = "";
    public string create_block_sptype = "";
    public string create_turn_block = "";
    public string create_minion_hp = "";

    /// <summary>How many things the four texts name; 0 when the stage gives the list itself.</summary>
    public int create_count;

    /// <summary>It makes something every so many turns.</summary>
    public int activity_turn;
    public List<ObjectCreationData>? create_data_list;

    public override void BindCustomData()
    {
        activity_turn = Math.Max(1, activity_turn);
        if (create_count == 0)
            return;
        var texts = new CreationTexts(
            create_count,
            create_block_type,
            create_block_sptype,
            create_minion_hp,
            create_turn_block
        );
        create_data_list = texts.Read(BlockOf);
    }

    static BlockData BlockOf(int code, int special, int turns) =>
        LegacyConvertHelper.GetBlockDataByLegacyData(-1, code == CreationTexts.AnyColour ? 0 : code, special, turns);

    public override void Export(JsonNode json)
    {
        base.Export(json);
        activity_turn = Math.Max(1, activity_turn);
        json.SetText("activity_turn", activity_turn);
        ObjectCreationData.ExportList(json, create_data_list);
    }
}

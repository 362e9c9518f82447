namespace Zemvora2;

/// <summary>One floor tile of a cell; a cell can have several.</summary>
public class BoardData : BaseData
{
    [WhenMissing(-1)]
    public int hp;

    /// <summary>Which picture of a waterway or a belt it shows.</summary>
    [WhenMissing(-1)]
    public int shape;

    // Only tools read these.
    public int rotate;
    public int spawn;

    [WhenMissing(-1)]
    public int effect_rotate = -1;
    public int shadow_type;
    public List<int>? create_list;

    public EBoardType Kind => (EBoardType)type;

    /// <summary>False when everything follows from the tile's code and the stage file holds no entry for it.</summary>
    public virtual bool HaveBindCustomData => true;

    public void BindBaseInfo(JsonNode node)
    {
        index = node.IntOf("index", missing: -1);
        type = node.IntOf("type", missing: -1);
        hp = node.IntOf("hp", missing: -1);
        shape = node.IntOf("shape", missing: -1);
        rotate = node.IntOf("rotate");
        spawn = node.IntOf("spawn");
        effect_rotate = node.IntOf("effect_rotate", missing: -1);
        shadow_type = node.IntOf("shadow_type");
        if (node.TryGet("create_list", out var list))
            create_list = [.. list.Items.Select(static item => item.Value.ToInt())];
    }

    public virtual void Export(JsonNode json)
    {
        json["id"] = "";
        json.SetText("type", type);
        json.SetText("index", index);
        json.SetText("shape", shape);
    }
}

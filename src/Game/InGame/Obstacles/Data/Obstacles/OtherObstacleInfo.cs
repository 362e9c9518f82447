namespace Zemvora2;

/// <summary>Something else that stands in the cell of a lockable obstacle.</summary>
public sealed class OtherObstacleInfo : BindableData
{
    /// <summary>Under which key of the obstacle's entry it stands.</summary>
    public string nodeName = "";
    public int index;
    public int type;
    public int emptyBlock;
    public int emptyObstacle;

    public void Parse()
    {
        if (emptyBlock != 0)
            type = emptyBlock;
        else if (emptyObstacle != 0)
            type = emptyObstacle;
    }

    public void Export(JsonNode json)
    {
        json.SetText("index", index);
        if (emptyBlock > 0)
            json.SetText("emptyBlock", emptyBlock);
        if (emptyObstacle > 0)
            json.SetText("emptyObstacle", emptyObstacle);
    }
}

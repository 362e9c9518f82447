namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>Opens when enough blocks of its colour have gone, and makes special blocks around it.</summary>
public sealed class SlotBoxData : ObstacleData
{
    public enum ECreateType
    {
        NONE,
        HORIZONTAL,
        VERTICAL,
        CIRCLE,
        RANDOM,
    }

    public enum ECreateDir
    {
        NONE,
        HORIZONTAL,
        VERTICAL,
        CIRCLE,
    }

    // Which special block it makes, and where.
    public int createType;
    public int createDir;

    /// <summary>The colour that it counts.</summary>
    public int matchType;
    public int chargeCount;

    /// <summary>How many are missing.</summary>
    public int currChargeCount;

    public SlotBoxData() { }

    public SlotBoxData(SlotBoxData source)
        : base(source) { }

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData() => ResetCurrChargeCount();

    public void ResetCurrChargeCount() => currChargeCount = chargeCount;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("createType", createType);
        json.SetText("createDir", createDir);
        json.SetText("matchType", matchType);
        json.SetText("chargeCount", chargeCount);
    }
}

namespace Zemvora2.InGame.Data.Board;

/// <summary>A tile of running water.</summary>
public class WaterwayBoardData : BoardData
{
    public static readonly IReadOnlyList<int> SHAPE_HORIZONTAL_LIST = [1, 13, 15];
    public static readonly IReadOnlyList<int> SHAPE_VERTICAL_LIST = [2, 12, 14];

    const int LastShape = 17;

    /// <summary>Its ripples run to the right or up; otherwise to the left or down.</summary>
    public bool effect_dir_Option;

    /// <summary>It shows ripples.</summary>
    public bool effect_OnOff_Option;

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData() => shape = Math.Clamp(shape, 1, LastShape);

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("effect_dir_Option", effect_dir_Option);
        json.SetText("effect_OnOff_Option", effect_OnOff_Option);
        json["className"] = "WaterWayBoardData";
    }
}

public sealed class ConveyorBeltBoardData : WaterwayBoardData;

public sealed class ConveyorBeltCircularBoardData : WaterwayBoardData;

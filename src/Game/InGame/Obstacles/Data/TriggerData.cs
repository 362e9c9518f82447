/*
 * Carries a trigger between its stage record and play: BindBaseInfo reads a node, and Export
 * writes one with type and index converted to legacy values. Overrides call the base first, then
 * handle their own keys.
 */
namespace Zemvora2;

/// <summary>A mark on a cell: an end of a warp, an end point or a protector.</summary>
public class TriggerData : BaseData
{
    /// <summary>False: the trigger does not exist in play.</summary>
    public bool visibleOption = true;

    public TriggerData() { }

    public TriggerData(TriggerData source) => TakeFieldsOf(source);

    public ETriggerType Kind => (ETriggerType)type;

    public virtual void BindBaseInfo(JsonNode node)
    {
        index = node.IntOf("index", missing: -1);
        // A missing key gives -1, which is EMPTY; a text that is no number gives 0.
        type = node.IntOf("type", missing: -1);
        // A missing key means visible; only "false", in any case, or an empty text hides it.
        visibleOption = !node.TryGet("visibleOption", out var visible) || visible.IsTrueText();
    }

    public virtual void Export(JsonNode json)
    {
        json["id"] = "";
        json["className"] = GetLegacyClassName();
        json.SetText("index", LegacyConvertHelper.GetLegacyTriggerIndexByTriggerIndex(Kind, index));
        json.SetText("type", (int)LegacyConvertHelper.GetLegacyTriggerTypeByTriggerType(Kind));
        json.SetText("visibleOption", visibleOption);
    }

    public string GetLegacyClassName() =>
        Kind switch
        {
            ETriggerType.END_POINT_ENERGY => "EndPointTriggerData",
            ETriggerType.WARP_IN or ETriggerType.WARP_OUT => "WarpTriggerData",
            ETriggerType.BLACK_HOLE_PROTECTOR => "BlackHoleProtectorTriggerData",
            _ => "",
        };
}

using System.Numerics;
using ServerStatics;

namespace Zemvora2;

/// <summary>The gifts of all missions, a column for each group.</summary>
public sealed partial class PopupWonderlandMissionList : KzmPopup
{
    const float CellScale = 0.3f;
    const int PointMissions = 2;

    static readonly Color PointOutline = new(0.4549f, 0.2313f, 0.196f);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
    }

    protected override void PrevOpen()
    {
        foreach (var missions in Statics.Instance.wonderland_mission.Values.GroupBy(mission => mission.type))
            SetReward(missions.Key, [.. missions]);
    }

    /// <summary>The anchors are the tops of both columns, then their bottoms.</summary>
    void SetReward(int type, List<WonderlandMission> missions)
    {
        if (indice.Count < 2 * type)
            return;
        var top = indice[type - 1].Position2;
        var height = (top.Y - indice[type + 1].Position2.Y) / missions.Count;
        foreach (var (line, mission) in missions.Index())
        {
            var cell = Layout.Copy<CommonRewardCell>(_iconTemplate.Object, parent);
            cell.SetActive(true);
            cell.Object.Position2 = top - new Vector2(0, line * height);
            cell.Object.SetScale(CellScale);
            cell.SetItem(ItemIdsData.ParseItemIDs(mission.reward)[0]);
            // At this size the count is only read beside its icon.
            cell.TXT_Amount.Object.Position2 = new(190, -26);
            cell.TXT_Amount.Object.SetScale(1.8f);
            if (type == PointMissions)
                cell.SetOutlineColor(PointOutline);
        }
    }
}

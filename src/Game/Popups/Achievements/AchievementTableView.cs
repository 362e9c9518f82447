using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2.Popup.Achievement;

/// <summary>The stages whose reward waits, those that lack stars, and behind a button those that are done with.</summary>
[Control("AchievementTable", With = "Scroll")]
public sealed class AchievementTableView : KZMVerticalTableView<AchievementListItem>
{
    /// <summary>Null stands for the row of the button.</summary>
    List<ClientDatas.Stage?> _stages = [];

    /// <summary>The button was just pressed, and is to stay in sight.</summary>
    bool _flagVisibleRewardedStage;

    static AchievementTableView() => App.Resetting += static () => VisibleRewardedStage = false;

    public static int CurrentStageId { get; set; }

    /// <summary>The choice outlasts the popup.</summary>
    public static bool VisibleRewardedStage { get; set; }

    public void ResetListView()
    {
        if (StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType) is not { } season)
            return;
        CurrentStageId = season.CurrentStageId;
        _stages = [.. season.StagesStar3Completed, .. season.StagesStar3Challenging, null];
        var buttonRow = _stages.Count - 1;
        if (VisibleRewardedStage)
            _stages.AddRange(season.StagesStar3Rewarded);
        SetTotalCellCount(_stages.Count);
        Refresh();

        if (_flagVisibleRewardedStage)
            LocateCell(buttonRow, VisibleRewardedStage ? ERangeAnchor.FRONT : ERangeAnchor.BACK, 0);
        _flagVisibleRewardedStage = false;
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref AchievementListItem cell) =>
        cell.SetView(_stages[lineIndex], SetVisibleRewardedList, ResetListView);

    void SetVisibleRewardedList(bool isVisible)
    {
        VisibleRewardedStage = isVisible;
        _flagVisibleRewardedStage = true;
    }
}

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The small box on the map that shows what clearing the current stage earns in a running contest.</summary>
public sealed partial class GameEventStageClearRewardBox : KzmUI
{
    /// <summary>It stays hidden when there is nothing to earn.</summary>
    public void Show()
    {
        Hide();
        var season = StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);
        if (season.GetStage(season.CurrentStageId) is not { } stage || StageGoods.InRewardBox(stage) is not { } promise)
            return;
        AIMG_Icon.SetSprite(promise.Icon, maintainSize: true);
        TXT_Count.Text = promise.Count > 0 ? "ITEM_COUNT".Locale(promise.Count) : "";
        Object.SetActive(true);
    }

    public void Hide() => Object.SetActive(false);
}

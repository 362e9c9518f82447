using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

/// <summary>The list of episodes over the map; a touch on one leads there.</summary>
public sealed partial class WorldMapEpisodeNaviUI : KzmUI
{
    const float RowHeight = 122,
        MostHeight = 560;
    const double ShowSeconds = 0.3,
        HideSeconds = 0.2;

    public bool IsShown { get; private set; }

    public void Show()
    {
        IsShown = true;
        Object.SetActive(true);
        var season = StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);
        _tableView.Object.Rect!.Height = Math.Min(season.MaxEpisodeId * RowHeight, MostHeight);
        Layout.Arrange(Object);
        _tableView.SetView(season);
        CG_panel.Object.SetScale(0);
        Scale(1, ShowSeconds, Eases.OutBack).OnDone(() => CG_panel.IsInteractable = true);
    }

    public void Hide(bool immediately)
    {
        if (!IsShown)
            return;
        IsShown = CG_panel.IsInteractable = false;
        if (immediately)
            Object.SetActive(false);
        else
            Scale(0, HideSeconds, Eases.InBack).OnDone(() => Object.SetActive(false));
    }

    Tween Scale(float scale, double seconds, Ease ease)
    {
        Tween.KillAll(CG_panel.Object);
        return CG_panel.Object.ScaleTo(scale, seconds).Ease(ease);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Hide(immediately: false);
        else if (button == BTN_MyStage)
            WorldMapSceneMain.Instance!.JumpEpisode(WorldMapSceneMain.CurrentPlaceIn(WorldMapSceneMain.WorldType));
    }
}

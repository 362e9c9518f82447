using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

/// <summary>The list of episodes over the map; a touch on one leads there.</summary>
public sealed partial class WorldMapEpisodeNaviUI : KzmUI
{
    const float RowHeight = 134;
    const float MostHeight = 560;
    const double MoveSeconds = 0.5;

    Step? _move;

    public bool IsShown { get; set; }

    /// <summary>Puts the panel into its hidden state.</summary>
    public void SetUI()
    {
        Trigger("reset");
        CG_panel.IsInteractable = false;
    }

    /// <summary>Lets go of the episodes of a world that is left.</summary>
    public void Clear() => _tableView.SetTotalCellCount(0);

    public void Show()
    {
        IsShown = true;
        Object.SetActive(true);
        var season = StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);
        _tableView.Object.Rect!.Height = Math.Min(season.MaxEpisodeId * RowHeight, MostHeight);
        Layout.Arrange(Object);
        _tableView.SetView();
        Move(Co_Show());
    }

    public void Hide(bool immediately)
    {
        var wasShown = IsShown;
        IsShown = false;
        if (immediately)
        {
            _move?.Stop();
            SetUI();
            Object.SetActive(false);
        }
        else if (wasShown)
            Move(Co_Hide());
    }

    IEnumerator Co_Show()
    {
        Trigger("show");
        yield return Wait.Seconds(MoveSeconds);
        CG_panel.IsInteractable = true;
    }

    IEnumerator Co_Hide()
    {
        CG_panel.IsInteractable = false;
        Trigger("hide");
        yield return Wait.Seconds(MoveSeconds);
        Object.SetActive(false);
    }

    void Move(IEnumerator move)
    {
        _move?.Stop();
        _move = Run(move);
    }

    void Trigger(string trigger)
    {
        ANI_dimmed.SetTrigger(trigger);
        ANI_panel.SetTrigger(trigger);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Hide(immediately: false);
        else if (button == BTN_MyStage)
            WorldMapSceneMain.Instance!.JumpEpisode(WorldMapSceneMain.CurrentPlaceIn(WorldMapSceneMain.WorldType));
    }
}

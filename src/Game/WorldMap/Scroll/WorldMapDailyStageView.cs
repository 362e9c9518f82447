using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>The box at the end of the road. Whoever has cleared the island finds the way into space here.</summary>
public sealed partial class WorldMapDailyStageView : KzmUI
{
    static readonly string[] _titleLocaleKeys =
    [
        "TRY_ALL_STAGE_CLEAR_ISLAND",
        "ALL_STAGE_CLEAR_ISLAND",
        "TRY_ALL_STAGE_CLEAR_SPACE",
        "ALL_STAGE_CLEAR_SPACE",
    ];

    public void SetView()
    {
        var season = StageManager.Instance.GetSeason(WorldMap.WorldMapSceneMain.WorldType);
        var look = (season.WorldType == EWorldType.SPACE ? 2 : 0) + (season.IsAllStageCleared ? 1 : 0);
        ABC_box.GotoAndStop(look);
        TXT_title.Text = _titleLocaleKeys[look].Locale();
    }

    public override void OnButtonEvent(Button button)
    {
        if (
            StageManager.Instance.GetSeason(EWorldType.ISLAND).IsAllStageCleared
            && WorldMap.WorldMapSceneMain.WorldType == EWorldType.ISLAND
        )
            WorldMap.WorldMapSceneMain.Instance!.SwitchingWorld(
                WorldMap.WorldMapSceneMain.CurrentPlaceIn(EWorldType.SPACE)
            );
    }
}

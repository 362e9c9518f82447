/*
 * SetView draws the box from two facts, the world it stands in and whether that season is fully
 * cleared, so WorldType has to be set before. OnButtonEvent then either switches the map to space
 * or starts the daily challenge. The challenge opens directly once ShowedDetailPopup is set; until
 * then the detail popup comes first and its closing leads on.
 */
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>The box at the end of the road. Whoever has cleared the island finds the way into space here, and at the end of space the daily challenge.</summary>
public sealed partial class WorldMapDailyStageView : KzmUI
{
    static readonly string[] _titleLocaleKeys =
    [
        "TRY_ALL_STAGE_CLEAR_ISLAND",
        "ALL_STAGE_CLEAR_ISLAND",
        "TRY_ALL_STAGE_CLEAR_SPACE",
        "ALL_STAGE_CLEAR_SPACE",
    ];

    [Word("world")]
    public EWorldType WorldType { get; set; }

    public void SetView()
    {
        var isSpace = WorldType == EWorldType.SPACE;
        var isCleared = StageManager.Instance.GetSeason(WorldType).IsAllStageCleared;
        // Space counts 2 and a cleared season 1, so cleared space gives 3. The same number picks
        // the frame and the title, so the keys must keep this order.
        var look = (isSpace ? 2 : 0) + (isCleared ? 1 : 0);
        ABC_box.GotoAndStop(look);
        TXT_Title.Text = _titleLocaleKeys[look].Locale();
        BTN_GoSpaceWorld.SetActive(!isSpace && isCleared);
        BTN_ShowDailyStagePopup.IsEnabled = isSpace && isCleared;
        SDB_Finger.SetActive(isSpace && isCleared && !DailyStageManager.Instance.ShowedDetailPopup);
    }

    public override void OnButtonEvent(Button button)
    {
        var map = WorldMapSceneMain.Instance!;
        if (button == BTN_GoSpaceWorld)
            map.SwitchingWorld(WorldMapSceneMain.SwitchTo(EWorldType.SPACE));
        else if (WorldType == EWorldType.SPACE)
            OpenChallenge(map);
    }

    void OpenChallenge(WorldMapSceneMain map)
    {
        SDB_Finger.SetActive(false);
        if (DailyStageManager.Instance.ShowedDetailPopup)
            map.ShowDailyStageChallenge();
        else
            PopupManager.Instance.Show<PopupDailyStageDetail>(closedCallback: _ => map.ShowDailyStageChallenge());
    }
}

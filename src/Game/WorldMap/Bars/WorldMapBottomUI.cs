/*
 * Runs the menu below the map. OnCreate pairs the buttons with their actions in a table, and
 * OnButtonEvent looks the pressed one up there. SetView stores the world and refreshes the switch
 * windows and the badges. Between such calls, server updates renew the message count, and a timer
 * checks the ads mark once a second.
 */
using KZMAds;
using R3;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static KzmGameService.KzmServerModel;

namespace Zemvora2.WorldMap;

/// <summary>The menu below the map, with the way to the other world and the list of episodes.</summary>
public sealed partial class WorldMapBottomUI : KzmUI
{
    /// <summary>A button of the bar and what it opens.</summary>
    public sealed record MenuButton(Button Button, Action Open);

    const int MostAchievements = 99;

    /// <summary>
    /// ShownSeason goes by the scene's world and not by this field, so the scene must already be in
    /// the new world when SetView runs.
    /// </summary>
    EWorldType _worldType = EWorldType.ISLAND;
    MenuButton[] _menu = [];
    IDisposable? _listening;

    static PopupManager Popups => PopupManager.Instance;
    static Season ShownSeason => StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);

    protected override void OnCreate()
    {
        // Built once, yet right after a change of world, since the actions read _worldType when
        // they are pressed.
        _menu =
        [
            new(BTN_switch, SwitchToOtherWorld),
            new(BTN_achievement, static () => PopupManager.Instance.Show<PopupAchievement>()),
            new(BTN_sendHeart, () => Popups.Show<PopupSendHeart>(popup => popup.SetInfo(_worldType))),
            new(BTN_addFriend, static () => Popups.Show<PopupInviteEvent>()),
            new(BTN_message, () => MessageManager.Instance.TryUpdate(ShowMessageBox)),
            new(BTN_options, static () => Popups.Show<PopupSetting>()),
            new(BTN_ShowEpisodeNavi, static () => WorldMapSceneMain.Instance!.NaviUI.Show()),
        ];
        _listening = Disposable.Combine(
            Broker
                .Receive<EServerModelUpdateEventKey>()
                .Where(static key => key == EServerModelUpdateEventKey.message_stat)
                .Subscribe(_ => RefreshMessageView()),
            Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => RefreshAdsMark())
        );
        // The timer first fires after a second; until then the mark would be unchecked.
        RefreshAdsMark();
    }

    protected override void OnDestroy() => _listening?.Dispose();

    public void SetView(EWorldType world)
    {
        _worldType = world;
        ResetSwitchingSeasonButtons();
        RefreshAchievementView();
        RefreshMessageView();
        RefreshXpromoBadge();
        RefreshNaviBadge();
    }

    public void ResetSwitchingSeasonButtons()
    {
        // Windows count from 0 and seasons from 1, so season 2 turns on the window at index 1 and
        // turns off the others.
        foreach (var (i, window) in CLS_SwitchingSeason_LIST.Index())
            window.OBJ_self.SetActive(i + 1 == Season.WorldTypeToSeason(_worldType));
    }

    // --- badges --------------------------------------------------------------

    public void RefreshAchievementView() =>
        ShowCount(TXT_AchievementCount, Math.Min(ShownSeason.StagesStar3Completed.Count, MostAchievements));

    public void RefreshMessageView() => ShowCount(TXT_MessageCount, MessageManager.Instance.TotalCount);

    public void RefreshNaviBadge() =>
        ShowCount(TXT_NaviCount, ShownSeason.EpisodesEnumerator.Count(static episode => episode.HasStarReward));

    void RefreshAdsMark() =>
        SDB_Ads.SetActive(
            AdsManager.Instance.CheckRewardVideoUsable(
                AdsManager.ERewardVideoPlacementId.MESSAGE_BOX,
                inCheckCooltime: true
            )
        );

    /// <summary>
    /// A count of zero hides the badge.
    /// </summary>
    static void ShowCount(Label badge, int count)
    {
        badge.SetActive(count > 0);
        badge.Text = $"{count}";
    }

    // --- buttons -------------------------------------------------------------

    public override void OnButtonEvent(Button button) => Array.Find(_menu, entry => entry.Button == button)?.Open();

    /// <summary>
    /// Runs as the callback of the message update. The count is taken again on closing, as it may
    /// have changed while the box was open.
    /// </summary>
    void ShowMessageBox() => Popups.Show<PopupMessageBox>(closedCallback: _ => RefreshMessageView());

    /// <summary>Not while the player's marker walks: it would arrive in the wrong world.</summary>
    void SwitchToOtherWorld()
    {
        // Space leads to the island, and any other world leads to space.
        var other = _worldType == EWorldType.SPACE ? EWorldType.ISLAND : EWorldType.SPACE;
        if (!WorldMapSceneMain.Instance!.ScrollView.isMovingNextStage)
            TrySwitchingSeason(Season.WorldTypeToSeason(other));
    }

    /// <summary>
    /// Switches without asking whether the marker walks. That check is in SwitchToOtherWorld, so a
    /// direct caller has to make it.
    /// </summary>
    public void TrySwitchingSeason(int seasonId)
    {
        SoundManager.Instance.Play("touch_worldmap_switching_icon", ESoundGroup.SFX_UI);
        WorldMapSceneMain.Instance!.SwitchingWorld(WorldMapSceneMain.SwitchTo(Season.SeasonToWorldType(seasonId)));
    }
}

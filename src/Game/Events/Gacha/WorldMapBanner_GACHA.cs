using Zemvora2.WorldMap;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the lake during the race, and afterwards to the coins and the capsule machine.</summary>
[WorldMapBanner("WorldMapBannerGacha")]
public sealed partial class WorldMapBanner_GACHA : WorldMapBanner_ContestEventBase
{
    const double UpdateStateSeconds = 0.5;

    string? _curAnimationName;

    public override EGameEventId gameEventId => EGameEventId.GACHA;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_Button)
            return;
        Zemvora2Debug.Log(string.Join(",", GameEventScheduler.Instance.GetPlayingIds()));
        if (GameEventMachine_GACHA.Current is not { IsPlayerIn: true } machine)
            return;

        if (machine.RewardComponent is { IsItTimeToGetReward: true, IsRewarded: true })
            PopupManager.Instance.Show<PopupGachaEventCapsule>();
        else
            RefreshGroupThen(Open);
    }

    protected override void UpdateTimer()
    {
        StopTimer();
        if (!CheckValid())
            return;
        StartTimer(SetTimer);
        SetTimer();
    }

    void SetTimer()
    {
        if (GameEventMachine_GACHA.Current is not { } machine)
            return;
        var left = machine.TimeLeft;
        if (left >= TimeSpan.Zero)
        {
            ChangeIconAnimation("one");
            ShowTimeLeft(TXT_Timer, left);
            return;
        }

        // Swans turn into coins when the reward is fetched, and each draw takes one.
        var hasSwans = machine.GroupComponent.Members?.Find(static member => member.IsMyData) is { Score: >= 1 };
        var canDraw = GameEventMachine_GACHA.Coins > 0 || hasSwans && !machine.RewardComponent.IsRewarded;
        ChangeIconAnimation(canDraw ? "two" : "one");
        var key = canDraw ? "WORLD_MAP_BANNER_GACHA" : "WORLD_MAP_BANNER_RESULT_COMFIRM";
        TXT_Timer.Text = $"<color=#ffff00>{key.Locale()}</color>";
    }

    void ChangeIconAnimation(string name)
    {
        if (name == _curAnimationName)
            return;
        _curAnimationName = name;
        DB_Icon.GotoAndPlay("play");
        DB_Icon.GotoAndPlayAtBone(name, "icon_gacha");
    }

    /// <summary>The map runs the reward, since a reset of the scheduler takes the banner away meanwhile.</summary>
    static void Open()
    {
        if (GameEventMachine_GACHA.Current is { RewardComponent.IsItTimeToGetReward: true })
            WorldMapSceneMain.Instance?.Run(ShowRewardPopup());
        else
            PopupManager.Instance.Show<PopupGachaEventMain>();
    }

    static IEnumerator ShowRewardPopup()
    {
        using (SimpleLoading.Wait())
        {
            yield return WaitUpdateState();
            yield return GameEventScheduler.Instance.RequestApiToReward();
        }

        // A claim that failed must not use up the season's one reward popup on "no coins".
        if (GameEventMachine_GACHA.Current is { ScoreComponent.MyScore: > 0, RewardComponent.IsRewarded: false })
            yield break;
        yield return Co_ShowRewardPopup();
    }

    static IEnumerator WaitUpdateState()
    {
        yield return Wait.Seconds(UpdateStateSeconds);
    }

    /// <summary>With no reward to show, the capsule machine opens.</summary>
    static IEnumerator Co_ShowRewardPopup()
    {
        var hasShown = false;
        if (GameEventPopupController.Instance is { } popups)
            yield return popups.ShowRewardPopup(EGameEventId.GACHA, checkReward: false, shown => hasShown = shown);
        if (!hasShown)
            PopupManager.Instance.Show<PopupGachaEventCapsule>();
    }
}

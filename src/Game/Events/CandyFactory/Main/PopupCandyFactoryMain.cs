/*
 * Runs the factory's main popup, where one button makes, packs, cleans or buys according to
 * _makeState. Refresh works that state out from the contest, the box, the juice and the purchases,
 * and then redraws the parts that depend on it. Presses come in through OnButtonEvent, and longer
 * work goes through Begin, which lets one action run at a time. When an action is over and no
 * other popup covers this one, Conclude redraws the floor and checks for the final reward.
 */
using KZMFramework;
using ServerStatics;
using Zemvora2.WorldMap;
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryPrompts;
using EMakeType = Zemvora2.PopupCandyFactoryMake.EMakeType;

namespace Zemvora2;

/// <summary>The factory floor, with the ranking and one big button that does whatever is next.</summary>
public sealed partial class PopupCandyFactoryMain : KzmPopup
{
    public enum EMakeState
    {
        /// <summary>
        /// The field's value until the first SetMakeState; OnClickMake logs an error if it meets
        /// it.
        /// </summary>
        NONE,
        MAKE,
        PACK,
        CLEAN,
        MAKE_RUBY,
        /// <summary>
        /// Stands both for a contest that is over and for a player with neither juice nor purchases
        /// left.
        /// </summary>
        NOTHING,
    }

    const int TalkCount = 6;
    const double TalkSeconds = 3,
        LocateDelay = 0.2;

    EMakeState _makeState;

    /// <summary>A make, the packing or the end of a cleaning: one at a time.</summary>
    Step? _action;

    public bool IsBusy => _action is { IsDone: false };

    bool IsUncovered => PopupManager.Instance.HasNoLoadedPopup && PopupManager.Instance.topPopup == this;

    /// <summary>
    /// An empty row stands in when there is no event, so the readers need no null check of their
    /// own.
    /// </summary>
    static CandyFactoryEvent Settings => Current?.CandyFactoryEvent ?? new();
    static bool IsBoxFull => BoxCount == CandyBoard.TOTAL_COUNT;
    /// <summary>
    /// Without a machine the comparison is with null and gives false.
    /// </summary>
    static bool IsJuiceEnoughToMakeCandy => Current?.JuiceCount >= Settings.juice_need;
    static bool IsPossibleToMakeCandyWithRuby => Factory.juice_buy.ToInt() < Settings.buy_juice_count;
    static bool IsBatchWaiting => Current?.CheckMustShowMakePopup() == true;

    protected override void PrevOpen()
    {
        BTN_close.DisabledSprite = BTN_candyBox.DisabledSprite = null; // they keep their own pictures while they are grey
        // Everything below needs the event's row, so without one the popup closes before it draws
        // anything.
        if (Current is not { CandyFactoryEvent: not null } machine)
        {
            Zemvora2Debug.Log("[ PopupCandyMake ] PrevOpen() CandyFactoryEvent is null.");
            Close();
            return;
        }
        // Must come before the stage offer below, which reads _makeState and whether the advert
        // button is showing.
        Refresh();
        _status.Follow(EGameEventId.CANDY_FACTORY, whenOver: OnPlayOver);
        if (machine.IsContestPeriod)
            CheckAndShowConfirmPlayStagePopup();
        else
            machine.CheckAndShowRewardPopup();
        Run(Co_ShowDialogue());
    }

    /// <summary>What is under way comes to its own end first.</summary>
    void OnPlayOver()
    {
        if (!IsBusy)
            Conclude();
    }

    /// <summary>
    /// Called at once when the contest ends with nothing running, and otherwise by Co_RefreshAfter,
    /// so a reward popup doesn't break into a make.
    /// </summary>
    void Conclude()
    {
        Refresh();
        Current?.CheckAndShowRewardPopup();
    }

    // --- showing -------------------------------------------------------------

    public void Refresh()
    {
        // Goes first, because the button, the juice need, the advert and the animation below all
        // read _makeState.
        SetMakeState();
        SetMakeButtonTextByMakeState();
        SetText();
        SetRankList();
        SetMissionIcon();
        SetAds();
        PlayMainAnimation();
    }

    void SetMakeState()
    {
        // The first true line wins, so the order is the rule: a full box waits while cleaning
        // lasts, and is packed before another candy is made. With 10 juice of 30 needed and 2 of 3
        // purchases used the result is MAKE_RUBY; with 3 of 3 it is NOTHING.
        _makeState =
            !IsContestPeriod ? EMakeState.NOTHING
            : IsCleaning ? EMakeState.CLEAN
            : IsBoxFull ? EMakeState.PACK
            : IsJuiceEnoughToMakeCandy ? EMakeState.MAKE
            : IsPossibleToMakeCandyWithRuby ? EMakeState.MAKE_RUBY
            : EMakeState.NOTHING;
        SetCleanTimer(_makeState == EMakeState.CLEAN);
    }

    void SetMakeButtonTextByMakeState(bool isWorking = false)
    {
        // A make in progress greys the button without touching _makeState, so the former face
        // comes back when the work ends. The clean timer also calls this every second to bring the
        // ruby price down.
        var state = IsContestPeriod && !isWorking ? _makeState : EMakeState.NOTHING;
        // A ruby make priced at 0 shows the plain caption instead of a price.
        var costsRubies = state == EMakeState.MAKE_RUBY && Settings.juice_ruby >= 1;
        BTN_makeDisabled.SetActive(state == EMakeState.NOTHING);
        BTN_make.SetActive(state != EMakeState.NOTHING);
        OBJ_clean.SetActive(state == EMakeState.CLEAN);
        OBJ_rubyMake.SetActive(costsRubies);
        TXT_make.SetActive(state != EMakeState.CLEAN && !costsRubies);

        var caption = state == EMakeState.PACK ? "POPUP_CANDY_FACTORY_MAIN_PACK" : "POPUP_CANDY_FACTORY_MAIN_MAKE";
        TXT_make.Text = caption.Locale();
        TXT_rubyMake.Text = Settings.juice_ruby.ToCommaString();
        TXT_rubyClean.Text = GetNeedRubyForCleanInstantly().ToCommaString();
    }

    void SetText()
    {
        TXT_juice.Text = $"{Current?.JuiceCount}";
        TXT_juiceNeed.Text = $"{Settings.juice_need}";
        OBJ_juiceNeed.SetActive(_makeState == EMakeState.MAKE);
        TXT_candyBox.Text = $"{BoxCount}/{CandyBoard.TOTAL_COUNT}";
    }

    void SetRankList()
    {
        _rankListView.ResetListView();
        Run(Co_CentreMyRank());
    }

    IEnumerator Co_CentreMyRank()
    {
        yield return Wait.Seconds(LocateDelay);
        // Ranks count from 1 and cells from 0, so rank 7 centres cell 6. An unknown rank of -1
        // gives -2, which is raised to 0, the top of the list.
        _rankListView.LocateCell(Math.Max(0, (Current?.MyRank ?? 0) - 1), ERangeAnchor.CENTER, seconds: 0);
    }

    void SetMissionIcon() =>
        IMG_missionNoti.SetActive(PopupCandyFactoryMission.MissionInfo.All().Any(static line => line.isNeedReward));

    /// <summary>
    /// NOTHING still passes true, since an advert make needs no juice; a full box or a cleaning has
    /// no room for a candy.
    /// </summary>
    void SetAds() =>
        OfferAdvert(BTN_ads, CANDY_FACTORY_MAKE_CANDY, _makeState is not (EMakeState.PACK or EMakeState.CLEAN));

    void PlayMainAnimation() => SSP_main.PlayAnimation(_makeState == EMakeState.CLEAN ? "rest" : "idle", loop: true);

    IEnumerator Co_ShowDialogue()
    {
        string[] talks = [.. Enumerable.Range(1, TalkCount).Select(n => $"POPUP_CANDY_FACTORY_MAIN_TALK_{n}".Locale())];
        var talk = new Delay(TalkSeconds);
        // The balloon is shown and hidden by turns of 3 seconds, with a new line drawn at each
        // turn.
        for (var isShown = true; ; isShown = !isShown)
        {
            TXT_dialogue.Text = RandomHelper.Range(talks);
            IMG_balloon.SetActive(isShown);
            yield return talk.FromNow();
        }
    }

    // --- pressing ------------------------------------------------------------

    public override bool OnCloseBackButton() => !IsBusy && base.OnCloseBackButton();

    public override void OnButtonEvent(Button button)
    {
        // Read before the busy check, because the skip button is offered only during a make, when
        // the check below drops every press.
        if (button == BTN_skip)
            _isSkipped = true;
        if (IsBusy)
            return;

        // Order matters here. Closing, details, box and missions stay open to the player, but a
        // waiting batch comes before any new make or packing, and once the contest is over a press
        // on the remaining buttons only redraws.
        if (button == BTN_close)
            Exit();
        else if (button == BTN_detail)
            PopupManager.Instance.Show<PopupCandyFactoryDetail>();
        else if (button == BTN_candyBox)
            PopupCandyFactoryBox.Show(PopupCandyFactoryBox.EMode.IDENTIFY);
        else if (button == BTN_mission)
            PopupManager.Instance.Show<PopupCandyFactoryMission>(closedCallback: _ => AfterMissions());
        else if (IsBatchWaiting)
            Begin(Co_ShowWaitingBatch());
        else if (button == BTN_ads)
            TryMakeCandyByAds();
        else if (!IsContestPeriod)
            Refresh();
        else if (button == BTN_make)
            OnClickMake();
        else if (button == BTN_makeDisabled)
            OfferStage();
    }

    void AfterMissions()
    {
        // The mission popup may close after this one has gone.
        if (IsAlive)
            SetMissionIcon();
    }

    void Begin(IEnumerator action)
    {
        // Also reached from payment and advert callbacks, by when this popup may be closed or
        // busy; the action is then dropped. _action covers the wait and Conclude too, so IsBusy
        // holds until the floor is redrawn.
        if (IsAlive && !IsBusy)
            _action = Run(Co_RefreshAfter(action));
    }

    IEnumerator Co_RefreshAfter(IEnumerator action)
    {
        yield return action;
        yield return Wait.For(() => IsUncovered); // an alert is read before the final result comes
        Conclude();
    }

    void OnClickMake()
    {
        switch (_makeState)
        {
            case EMakeState.MAKE:
                TryMakeCandy(EMakeType.JUICE);
                break;
            case EMakeState.MAKE_RUBY:
                ConfirmMakeCandyByRuby(() => TryMakeCandy(EMakeType.RUBY));
                break;
            case EMakeState.PACK:
                Begin(Co_Pack());
                break;
            case EMakeState.CLEAN:
                ConfirmCleanInstantly();
                break;
            case EMakeState.NOTHING:
                CheckAndShowConfirmPlayStagePopup();
                break;
            default:
                Log.Error("[ PopupCandyFactoryMain ] [ OnClickMake ] _makeState is default.");
                break;
        }
    }

    static IEnumerator Co_Pack()
    {
        yield return PopupCandyFactoryTuto.Co_ShowOnce(PopupCandyFactoryTuto.EMode.PACK);
        yield return PopupCandyFactoryBox.Show(PopupCandyFactoryBox.EMode.PACK);
    }

    void CheckAndShowConfirmPlayStagePopup()
    {
        // The pattern binds before the &&: the state must be MAKE or NOTHING, and the advert
        // button must be hidden. With 10 juice of 30, no purchases left and no advert, a stage is
        // offered; with an advert showing, it isn't.
        var hasNoOtherWay = _makeState is EMakeState.MAKE or EMakeState.NOTHING && !BTN_ads.Object.ActiveSelf;
        if (hasNoOtherWay && !IsJuiceEnoughToMakeCandy)
            OfferStage();
    }

    static void OfferStage() =>
        Confirm(
            "POPUP_CANDY_FACTORY_MAIN_NOT_ENOUGH_JUICE",
            static () => WorldMapSceneMain.Instance?.ShowCurrentStageReadyPopup()
        );
}

/*
 * Opens the garden, takes its buttons and draws score, ranking, dice and gift from the record.
 * Pressing the roll button starts a charge, releasing it starts RollDice, and the flags bar other
 * input until the turn is over. PrevOpen lays out the board before it shows the figures, and then
 * resumes a finish that was left open. Answers and other popups can call back after this one has
 * closed, so their handlers test IsShown before they redraw.
 */
using KZMAds;
using KZMFramework;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

/// <summary>The garden: the board with the player's piece, the vase that holds the run's points, the dice and the ranking.</summary>
public sealed partial class PopupWonderlandMain : PopupGameEvent_Base
{
    const AdsManager.ERewardVideoPlacementId Placement = AdsManager.ERewardVideoPlacementId.WONDERLAND_DICE;

    /// <summary>Every third throw has two dice; the first faces of the roll button count towards it.</summary>
    const int ThrowsToADouble = 3;
    /// <summary>
    /// Frames 0 to 2 are the remainders that SetDice shows, so these two have to come after them.
    /// </summary>
    const int HeldFace = 3,
        DeadFace = 4;

    /// <summary>
    /// The first lasts from press to release; the other three cover stages of a turn and together
    /// make IsTurnUnderWay.
    /// </summary>
    bool _IS_CAHRGING,
        _IS_MOVING_PLAYER,
        _IS_ROLLING_DICE,
        _IS_PLAYING_EFFECT;

    /// <summary>
    /// The numbers are the keys of wonderland_card, and PopupWonderlandCard derives its frame from
    /// them, so they must not be reordered.
    /// </summary>
    public enum ECard_Type
    {
        MOVE_FRONT = 1,
        MOVE_BACK,
        GET_POINT,
        DECR_POINT,
        DOUBLE_DICE,
        ONE_MORE,
        FINISH,
        GET_DOUBLE,
        MULIT_SCORE,
    }

    static GameEventMachine_WONDER? Machine => Current;
    static bool IsOnFinish => Record.index.ToInt() == LAST_BOARD_INDEX;
    bool IsShown => IsAlive && !isClosed;
    bool IsTurnUnderWay => _IS_ROLLING_DICE || _IS_MOVING_PLAYER || _IS_PLAYING_EFFECT;

    public bool IsTouchable() => !_IS_CAHRGING && !IsTurnUnderWay;

    /// <summary>
    /// False without a machine, which is why OnButtonDown may use Machine without a null check.
    /// </summary>
    public bool CheckEnableRoll() => Machine is { IsContestPeriod: true } && !IsTurnUnderWay && !IsOnFinish;

    public override bool OnCloseBackButton() => IsTouchable() && base.OnCloseBackButton();

    /// <summary>A mission's gift may come after its popup was closed, so any popup that goes may have left dice behind.</summary>
    public override void OnOtherPopupDestorying()
    {
        // During a turn the closing popup may be the card itself; the turn does its own redrawing.
        if (!IsShown || !IsTouchable())
            return;
        ShowMissionReward();
        SetDice();
    }

    public override void OnButtonEvent(Button button)
    {
        if (!IsTouchable())
            return;
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnGift)
            PopupManager.Instance.Show<PopupWonderlandGift>();
        else if (button == BTN_btnDetail)
            PopupManager.Instance.Show<PopupWonderlandDetail>();
        else if (button == BTN_ads)
            RewardVideo.Play(this, BTN_ads, Placement, OnRewardVideoShown);
    }

    public void OnButtonDown()
    {
        if (!CheckEnableRoll())
            return;
        // Without a throw left, the press offers dice for sale and starts no charge.
        if (!Machine!.HasThrow)
        {
            OfferDice();
            return;
        }
        _IS_CAHRGING = true;
        ABC_abcRoll.GotoAndStop(HeldFace);
        SDB_rollEffect.PlayAnimation("play");
        Sound("guage_charging");
    }

    public void OnButtonUp()
    {
        // A release counts only if its press began a charge; one that was refused or led to the
        // offer ends here.
        if (!_IS_CAHRGING)
            return;
        _IS_CAHRGING = false;
        SDB_rollEffect.StopAnimation("play");
        // Puts the button back from the held face to the one for the current count.
        SetDice();
        SoundManager.Instance.StopClipAtGroup("guage_charging@ui");
        Sound("roll_buttonUp");
        Run(RollDice());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        BTN_Roll.PressBegan += OnButtonDown;
        BTN_Roll.Pushed += isDown =>
        {
            if (!isDown && IsShown)
                OnButtonUp();
        };
    }

    protected override void PrevOpen()
    {
        HideDice();
        SDB_move_highlight.SetActive(false);
        // Leaves before anything is subscribed or drawn, since all of it needs the event.
        if (Machine is not { } machine)
        {
            Close();
            return;
        }

        _status.Follow(EGameEventId.WONDER, whenOver: () => Run(Co_ClaimReward()));
        SubscribeOnChangeEventState(EGameEventId.WONDER, _ => OnEventChanged());
        machine.CheckAndShowRewardPopup();
        InitMap();
        SetMain();
        // No roses are made when the reward is already due.
        if (!machine.RewardComponent.IsItTimeToGetReward)
            SetEffect();
        ShowMissionReward();
        SetAdReward();
        // The popup was closed before the finish was done; it resumes without the points effect,
        // as the score is already shown.
        if (IsOnFinish)
            Run(SetFinish(needScoreEffect: false));
    }

    static void Sound(string clip) => SoundManager.Instance.Play(clip, ESoundGroup.SFX_UI);

    // --- what the screen shows -----------------------------------------------

    void SetMain()
    {
        if (!IsShown)
            return;
        // A count still running would overwrite the score set next.
        _countUp?.Stop();
        TXT_txtScore.Text = Record.score.ToInt().ToCommaString();
        _rankingList.ResetListItem();
        Run(Co_CentreRanking());
        SetDice();
    }

    IEnumerator Co_CentreRanking()
    {
        yield return Wait.Seconds(0.2);
        // Rank 1 is cell 0; without a rank, -1 is raised to 0 and the list shows its top.
        _rankingList.LocateCell(Math.Max(0, (Machine?.MyRank ?? 0) - 1), ERangeAnchor.CENTER, 0);
    }

    void SetDice()
    {
        TXT_txtDiceCount.Text = $"{Machine?.DiceCount ?? 0}";
        var canThrow = Machine is { HasThrow: true, IsContestPeriod: true };
        // With a throw left, a count of 4 gives frame 1 and a count of 5 gives frame 2, the throw
        // with two dice.
        ABC_abcRoll.GotoAndStop(canThrow ? Record.dice_count.ToInt() % ThrowsToADouble : DeadFace);
    }

    void ShowMissionReward() => SDB_gift.SetActive(Machine?.IsExistMissionReward() == true);

    void SetAdReward()
    {
        RewardVideo.Offer(BTN_ads, Placement, isWanted: Machine?.CheckAdsEnable() == true);
        // Follows the button, whose visibility Offer has just decided, so the order matters.
        SDB_adReward.SetActive(BTN_ads.Object.ActiveSelf);
    }

    void OnEventChanged()
    {
        if (!IsShown)
            return;
        SetDice();
        SetAdReward();
    }

    /// <summary>A throw that is under way comes to its own end first.</summary>
    IEnumerator Co_ClaimReward()
    {
        yield return Wait.For(IsTouchable);
        Machine?.CheckAndShowRewardPopup();
    }

    // --- more dice -----------------------------------------------------------

    void OnRewardVideoShown(bool success)
    {
        // What was received decides here, not the success flag, and it is shown even if the garden
        // has closed meanwhile.
        if (RewardVideo.TakeRewards(Placement, out var items))
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
        if (!IsShown)
            return;
        SetMain();
        SetAdReward();
    }

    void OfferDice()
    {
        if (Machine?.WonderlandEvent is not { } settings)
            return;
        var question = "WONDERLAND_BUY_DICE"
            .Locale()
            .Replace("[cost]", $"{settings.dice_ruby}")
            .Replace("[count]", $"{settings.buy_dice_count}");
        WonderlandPrompts.OfferForRubies(settings.dice_ruby, question, BuyDice);
    }

    /// <summary>The question may have stood open beyond the end of play.</summary>
    void BuyDice()
    {
        if (Machine is { IsContestPeriod: true } machine)
            machine.TryBuyDice(ShowPurchase);
        else
            WonderlandPrompts.Alert("FINISH_CONTEST_PERIOD_MESSAGE");
    }

    void ShowPurchase(bool isSuccess)
    {
        // A purchase that reports success but brings no reward is told as a failure. Otherwise
        // SetMain redraws once the reward popup closes.
        if (!isSuccess || ServerModel.Instance.reward_list.Count == 0)
            WonderlandPrompts.Alert("TITLE_BUY_FAIL");
        else
            WonderlandPrompts.ShowReward(RewardReason.GAMEEVENT_WONDER_BUY_DICE, SetMain);
    }
}

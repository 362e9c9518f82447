/*
 * Lets the player spend coins on capsules and watch each one open. PrevOpen draws the screen from
 * the coins already known and Co_FetchCoins draws it again once the server has answered. A press
 * on BTN_btnGetOne runs Spin, which locks the buttons, has Co_Pick ask the server for a draw and
 * _Spin play it, and then restores the screen. A timer ticks each second to show the time left and
 * to shut the draw button at the end. All coin figures come from GameEventMachine_GACHA.Coins.
 */
using R3;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>The capsule machine on its terrace, where each coin from the race draws a prize.</summary>
public sealed partial class PopupGachaEventCapsule : KzmPopup
{
    /// <summary>
    /// How long the spin clip gets before the capsule appears; like the Seconds of each Capsule, it
    /// is a plain wait and must fit the animation.
    /// </summary>
    const double SpinSeconds = 4;

    sealed record Capsule(string Animation, double Seconds, string Sound);

    static readonly Capsule Common = new("capsule_blue", 1.8, "blueball"),
        Rare = new("capsule_red", 2.7, "redball");

    /// <summary>From the press until the prize has been seen; buttons and the back key are dead meanwhile.</summary>
    bool _spinning;
    IDisposable? _timer;

    /// <summary>Below zero once the machine is closed for good.</summary>
    static TimeSpan TimeLeft =>
        (GameEventMachine_GACHA.Current?.gameEvent?.EndAt ?? KZMCommon.Time1970) - TimeManager.localServerTime;

    /// <summary>
    /// The last instant, with zero time left, still counts as open, as it does in SetTimer.
    /// </summary>
    bool CanDraw => HasNosCoin() && TimeLeft >= TimeSpan.Zero;

    /// <summary>
    /// With no record Coins is null, and comparing null with 0 gives false.
    /// </summary>
    public bool HasNosCoin() => GameEventMachine_GACHA.Coins > 0;

    public override bool OnCloseBackButton() => !_spinning && base.OnCloseBackButton();

    public override void OnButtonEvent(Button button)
    {
        if (_spinning)
            return;
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_btnGetOne)
            Run(Spin());
        else if (button == BTN_btnShowCapsule)
            Run(Co_ShowWinners());
    }

    protected override void PrevOpen()
    {
        Reset();
        Run(Co_FetchCoins());
    }

    /// <summary>
    /// Stops the ticks, which would otherwise go on writing to the labels of a destroyed popup.
    /// </summary>
    protected override void OnDestroy() => _timer?.Dispose();

    IEnumerator Co_FetchCoins()
    {
        var fetched = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.contest_item(fetched.Take, GameEventMachine_GACHA.EventIds);
            yield return fetched;
        }
        if (fetched.IsSuccess)
            Reset();
        else
            Exit();
    }

    static IEnumerator Co_ShowWinners()
    {
        // An empty list in the answer would leave that of an earlier season standing.
        ServerModel.Instance.gacharace_history_list.ClearFromServer();
        var fetched = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.gacharace(fetched.Take);
            yield return fetched;
        }
        if (fetched.IsSuccess)
            PopupManager.Instance.Show<PopupGachaEventResult>();
    }

    // --- what is shown ---------------------------------------------------------

    void Reset()
    {
        DB_dbMachine.GotoAndPlay("idle");
        UpdateGoods();
        UpdateTimer();
        UpdateGachaButton();
    }

    void UpdateGoods() => TXT_txtCoinCount.Text = (GameEventMachine_GACHA.Coins ?? 0).ToString("N0");

    void UpdateGachaButton() => SetGachaButton(CanDraw);

    void SetGachaButton(bool enable)
    {
        // The end of the event takes precedence over the lack of coins. The text lies ready even
        // while the draw button is enabled.
        TXT_noDraw.Text = (TimeLeft < TimeSpan.Zero ? "CONTEST_STATUS_ENDED" : "POPUP_GACHA_NO_COINS").Locale();
        BTN_btnGetOne.SetActive(enable);
        IMG_abOne.SetActive(!enable);
    }

    void SetEnableUI(bool enable)
    {
        Behaviour[] frame = [IMG_abTitle, IMG_abTimerBack, IMG_abCoinBack, BTN_btnClose, BTN_btnShowCapsule];
        foreach (var part in frame)
            part.SetActive(enable);
        // The draw button and its disabled picture are never shown together: both go when the
        // screen is locked, and CanDraw picks one when it is unlocked.
        BTN_btnGetOne.SetActive(enable && CanDraw);
        IMG_abOne.SetActive(enable && !CanDraw);
    }

    void UpdateTimer()
    {
        // Reset runs after every spin too, so the earlier subscription must go first or the ticks
        // would pile up.
        _timer?.Dispose();
        // The first tick comes only after a second, so SetTimer is also called directly below.
        _timer = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => SetTimer());
        SetTimer();
    }

    void SetTimer()
    {
        if (TimeLeft is var left && left >= TimeSpan.Zero)
        {
            GameEventBanner.ShowTimeLeft(TXT_txtTimer, left);
            return;
        }
        _timer?.Dispose();
        TXT_txtTimer.Text = "CONTEST_STATUS_ENDED".Locale();
        // During a spin both pictures of the draw button are hidden and this would bring one back;
        // Spin itself refreshes them when it ends.
        if (!_spinning)
            UpdateGachaButton();
    }

    // --- a draw ----------------------------------------------------------------

    IEnumerator Spin()
    {
        // Set before the first yield, so that a second press cannot start another draw, and
        // cleared only after the screen has been restored.
        _spinning = true;
        SetEnableUI(false);
        // Only a missing record is caught here; a count of 0 already hides the draw button through
        // CanDraw.
        if (GameEventMachine_GACHA.Coins is null)
            SimplePopup.Confirm<PopupManager>("POPUP_COMMON_BT_OK".Locale(), "POPUP_GACHA_COINS_SHORT".Locale());
        else
            yield return Co_Pick();
        SetEnableUI(true);
        Reset();
        _spinning = false;
    }

    IEnumerator Co_Pick()
    {
        var picked = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.gacharace_pick(picked.Take, 1);
            yield return picked;
        }
        // A failed pick just returns, and Spin then unlocks the screen.
        if (!picked.IsSuccess)
            yield break;
        // _Spin shows the prize itself, so the pending reward for the same draw is dropped. The
        // coin count is redrawn at once, before the machine turns.
        RewardManager.Instance.RemoveRewards(RewardReason.GAMEEVENT_GACHA_PICK);
        UpdateGoods();
        yield return _Spin();
    }

    IEnumerator _Spin()
    {
        // Without a known prize there is nothing to animate; Spin still restores the screen.
        if (MyLastPrize() is not { } prize)
        {
            Zemvora2Debug.LogWarning("[PpoupGAchaEventCapsule.Spin] not found reward data.");
            yield break;
        }

        DB_dbMachine.GotoAndPlay("spin");
        SoundManager.Instance.Play("slot_Draw", ESoundGroup.SFX_UI);
        yield return Wait.Seconds(SpinSeconds);

        var capsule = prize.rareness > 1 ? Rare : Common;
        DB_dbMachine.GotoAndPlay(capsule.Animation);
        yield return Wait.Seconds(capsule.Seconds);

        SoundManager.Instance.Play(capsule.Sound, ESoundGroup.SFX_UI);
        // Waits for the prize popup to close, which keeps the machine locked behind it.
        yield return PopupManager.Instance.ShowUntilClosed<PopupGachaSecondReward>(popup =>
            popup.SetData(prize.item_id)
        );
    }

    /// <summary>
    /// Searches from the back for the player's own draw, so it relies on the history holding the
    /// new draw as the player's last entry. No entry, or an id that is not a number or not in the
    /// table, gives null.
    /// </summary>
    static GachaReward? MyLastPrize()
    {
        var mine = ServerModel.Instance.gacharace_history_list.FindLast(draw => draw.user_id == Me.Instance.UserId);
        return int.TryParse(mine?.static_id, out var id) ? Statics.Instance.gacha_reward.GetValueOrDefault(id) : null;
    }
}

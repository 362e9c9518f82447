/*
 * Holds the popup's state outside a spin. PrevOpen looks up the panels and the bone, starts the
 * countdown and draws; TrySpin hands over to PlayRoullet. SetDisplay draws the resting state from
 * the current server values and also ends a spin by clearing _isPlay. The countdown runs beside
 * all this, asks the server for data when the day changes, and leaves the display alone while a
 * spin is under way.
 */
using static KZMGameEventMachine.GameEventMachine_SPIN;

namespace Zemvora2;

/// <summary>The fairground: the prize wheel, the lucky coins and today's missions.</summary>
public sealed partial class PopupSpinBoardMain : KzmPopup
{
    SpinBoardMissionInfo[] _missionInfo = [];

    /// <summary>From the press until the wheel is ready again; buttons and the back key are dead meanwhile.</summary>
    bool _isPlay;

    public bool IsSpinning => _isPlay;

    /// <summary>
    /// Runs 4, 3, 2, 1, 0 and starts over: no spins made gives 4, four made give 0, five give 4
    /// again. At 0 the next spin is the double one.
    /// </summary>
    static int SpinsBeforeDouble => TERM_DOUBLE - 1 - SpinsMade % TERM_DOUBLE;

    public bool CheckDoubleChance() => SpinsBeforeDouble == 0;

    public bool CheckEnableRoullet() => LuckyCoins >= COST_ROULETTE;

    public override bool OnCloseBackButton() => !_isPlay && base.OnCloseBackButton();

    public override void OnButtonEvent(Button button)
    {
        if (_isPlay)
            return;
        if (button == BTN_close)
            Exit();
        else if (button == BTN_roullet || button == BTN_roullet_double)
            TrySpin();
    }

    protected override void PrevOpen()
    {
        // Must be read before a spin sets _applyScale, since from then on OnLateFrame overwrites
        // the scale with a product of this value.
        _faceScale = IMG_spin_inner.Object.Scale;
        _spin_bone = SPN_roullet.Skeleton.Slot("roulette_board");
        _missionInfo =
        [
            OBJ_mission_first.Get<SpinBoardMissionInfo>()!,
            OBJ_mission_second.Get<SpinBoardMissionInfo>()!,
        ];
        Run(Co_CountDown());
        SetDisplay();
    }

    void TrySpin()
    {
        if (!CheckEnableRoullet())
            PopupManager.Instance.Show<PopupSpinBoardCoin>(null, _ => SetDisplay());
        else if (Current is { IsUsable: true } machine)
        {
            // Set before the coroutine starts, so that a second press during the request can't
            // start another spin.
            _isPlay = true;
            Run(PlayRoullet(machine));
        }
    }

    IEnumerator Co_CountDown()
    {
        var second = new Delay(1);
        var day = Current?.GetCurrDay();
        while (UpdateTimer())
        {
            // Without a machine there is no day to compare, and the last known one stays.
            if (Current?.GetCurrDay() is { } today && today != day)
            {
                // Noted before the answer comes, or the next second would send the same request
                // again.
                day = today;
                Server.Instance.spinboard(_ => ShowChange());
            }
            yield return second.FromNow();
        }
        // The time is over: one last redraw swaps the spin buttons for the ended picture.
        ShowChange();
    }

    /// <summary>A new day's missions, or the end. A spin under way shows it when it is done.</summary>
    void ShowChange()
    {
        if (!_isPlay)
            SetDisplay();
    }

    /// <summary>False once the time is over.</summary>
    bool UpdateTimer()
    {
        // A missing machine counts as time run out.
        var left = Current?.TimeLeft ?? TimeSpan.Zero;
        if (left <= TimeSpan.Zero)
        {
            TXT_day.SetActive(false);
            TXT_time.Text = "CONTEST_STATUS_ENDED".Locale();
            return false;
        }
        // Days and hours are parts of one span, not totals: 49 hours and 5 minutes give 2 days and
        // 01:05:00.
        TXT_day.ShowNumber(left.Days, static days => $"{days}{"TIME_SUFFIX_DAY".Locale()}");
        TXT_time.Text = $"{left.Hours:00}:{left.Minutes:00}:{left.Seconds:00}";
        return true;
    }

    void SetDisplay()
    {
        // Server answers and popup callbacks can arrive after this popup is gone.
        if (!IsAlive)
            return;
        _applyScale = false;
        _isPlay = false;
        SetDoule(CheckDoubleChance());
        SetMission();
        TXT_coin.Text = $"{LuckyCoins}";
    }

    /// <summary>
    /// While the event is open exactly one of the two spin buttons shows; afterwards neither does.
    /// </summary>
    void SetDoule(bool isDouble)
    {
        var isOpen = Current is { IsUsable: true };
        IMG_double.SetActive(isDouble);
        BTN_roullet_double.SetActive(isOpen && isDouble);
        BTN_roullet.SetActive(isOpen && !isDouble);
        IMG_ended.SetActive(!isOpen);
        TXT_double_remain.SetActive(isOpen && !isDouble);
        TXT_double_remain.Text = "SPIN_EVENT_REMAIN_DOUBLE".Locale(SpinsBeforeDouble);
        SSP_uve.PlayAnimation("uve_idle", loop: true);
        SSP_spin_main.PlayAnimation(isDouble ? "double_idle" : "idle", loop: true);
        SetBacklight(isDouble ? "double_idle__backlight" : null);
    }

    /// <summary>Without an animation it is off.</summary>
    void SetBacklight(string? animation, bool loop = true)
    {
        SSP_backlight.SetActive(animation is not null);
        if (animation is not null)
            SSP_backlight.PlayAnimation(animation, loop);
    }

    void SetMission()
    {
        // Without a machine, or with a number of missions other than MISSION_MAX, the panels keep
        // what they showed before.
        if (Current is not { } machine || machine.GetCurrMission() is not { Count: MISSION_MAX } missions)
            return;
        foreach (var (panel, mission) in _missionInfo.Zip(missions))
            panel.Show(machine, mission);
    }
}

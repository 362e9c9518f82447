/*
 * Times the cleaning rest and sells its early end for rubies. SetMakeState turns the timer on or
 * off through SetCleanTimer, and the timer redraws the clock and price each second until the rest
 * or the contest is over. A paid clean goes through Begin, so it can't run beside a make or a
 * packing.
 */
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryPrompts;

namespace Zemvora2;

// The rest that the factory takes after each box.
public sealed partial class PopupCandyFactoryMain
{
    Step? _cleanTimer;

    static bool IsCleaning => GetCleanRemainTime() > TimeSpan.Zero;

    static TimeSpan GetCleanRemainTime() =>
        TimeManager.GetTimeZoneDate(Factory.clean_end, isMilliSeconds: false) - TimeManager.GetNow();

    static int GetNeedRubyForCleanInstantly()
    {
        // Whole-number division: 3600 seconds at a maximum of 10 gives 360 seconds a ruby, so 725
        // seconds left cost 725 / 360 + 1 = 3. The + 1 keeps the price at 1 or more.
        var secondsPerRuby = Settings.clean_ruby_max == 0 ? 0 : Settings.clean_time / Settings.clean_ruby_max;
        var secondsLeft = (int)Math.Max(0, GetCleanRemainTime().TotalSeconds);
        return (secondsPerRuby == 0 ? 0 : secondsLeft / secondsPerRuby) + 1;
    }

    void SetCleanTimer(bool isOn)
    {
        _cleanTimer?.Stop();
        OBJ_cleanTime.SetActive(isOn);
        _cleanTimer = isOn ? Run(Co_DisplayCleanRemainTime()) : null;
    }

    IEnumerator Co_DisplayCleanRemainTime()
    {
        do
        {
            TXT_cleanTime.Text = TimeManager.GetHHMMSS(GetCleanRemainTime());
            yield return Wait.Seconds(1);
            SetMakeButtonTextByMakeState();
        } while (IsCleaning && IsContestPeriod);
        // Cleared before Refresh, whose SetCleanTimer would otherwise call Stop on the very step
        // that is running here.
        _cleanTimer = null;
        Refresh();
    }

    void ConfirmCleanInstantly()
    {
        var price = GetNeedRubyForCleanInstantly();
        ConfirmPayment("POPUP_CANDY_FACTORY_MAIN_BUY_CLEAN".Locale(price), () => Begin(TryCleanInstantly(price)));
    }

    static IEnumerator TryCleanInstantly(int price)
    {
        if (CheckEnoughRubyOrGotoCashShop(price))
            yield return CandyFactoryCalls.Request(static done => Server.Instance.candyfactory_clean(done));
    }
}

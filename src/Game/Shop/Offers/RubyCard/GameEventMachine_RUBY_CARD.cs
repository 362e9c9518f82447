using ServerStatics;
using Zemvora2;
using Zemvora2.WorldMap;

namespace KZMGameEventMachine;

/// <summary>A card that is bought once in a season and then pays rubies once a day, on the map.</summary>
[GameEventKind(EGameEventId.RUBY_CARD, Banner = typeof(WorldMapBanner_RUBY_CARD))]
public sealed class GameEventMachine_RUBY_CARD : BaseGameEventMachine, IArrivalStep
{
    const int DaysValid = 7;

    public static OfferRecords Records => new(EGameEventId.RUBY_CARD);

    public RubyCard? Card => Statics.Instance.ruby_card.GetValueOrDefault(gameEvent?.GetConnDataId() ?? 0);
    public bool IsBought => Records.IsBoughtIn(gameEvent?.season);
    public bool HasRunOut => Records.DaysSincePurchase >= DaysValid;

    /// <summary>Whether the card can pay tomorrow: not on its last day, and not on that of the event.</summary>
    public bool HasNextDay =>
        Records.DaysSincePurchase + 1 < DaysValid && gameEvent?.EndAt.Date > TimeManager.localServerTime.Date;

    /// <summary>The sale ends early enough for the last card to pay all its days.</summary>
    public TimeSpan SaleTimeLeft =>
        gameEvent is { } row
            ? row.EndAt.AddDays(-row.ETCJson["expire_day"].AsInt) - TimeManager.localServerTime
            : TimeSpan.MinValue;

    /// <summary>The step that can be taken today, if any.</summary>
    public int? DueStep
    {
        get
        {
            var isValid = IsUsable && IsBought && !HasRunOut;
            var next = Records.LastStep + 1;
            return isValid && Records.DaysSinceLastStep != 0 && next <= Card?.max_step ? next : null;
        }
    }

    public IEnumerator OnArrival(WorldMapSceneMain.OpenParam from)
    {
        if (DueStep is { } step)
            yield return Co_PayDay(step, static () => GameEventScheduler.Instance.Reset());
    }

    /// <summary>Turns the card of a day and fetches its reward. When that fails the game starts anew, and reads the player again.</summary>
    public static IEnumerator Co_PayDay(int step, Action? paid = null)
    {
        yield return PopupManager.Instance.ShowUntilClosed<PopupRubyCardReward>(popup => popup.SetInfo(step));
        var reply = new Reply();
        using (SimpleLoading.Wait())
        {
            Records.RequestStep(reply.Take, step);
            yield return reply;
        }
        if (!reply.IsSuccess)
        {
            AppManager.GotoTitleScene(isLogout: false);
            yield break;
        }
        if (Records.TakeReward(step) is [_, ..] items)
            yield return PopupManager.Instance.ShowUntilClosed<PopupReward>(popup => popup.SetInfo(items));
        paid?.Invoke();
    }
}

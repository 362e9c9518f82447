/*
 * Keeps the player's balances as numbers and several other counters as texts, with helpers that
 * turn the heart time into a date and pick a balance by item type. ServerModel reads cash, coin
 * and heart from here for its analytics when user_attr is updated.
 */
using Zemvora2;

namespace ServerDatas;

/// <summary>The player's money, hearts and counters.</summary>
public sealed class UserAttr : KzmServerModelDataBase
{
    public long coin { get; set => Set(ref field, value); }
    public long cash { get; set => Set(ref field, value); } // rubies
    public long heart { get; set => Set(ref field, value); }
    public double heart_last_changed { get; set => Set(ref field, value); } // unix milliseconds; 0: they don't recharge
    public string level { get; set => Set(ref field, value); } = "";
    public string exp { get; set => Set(ref field, value); } = "";
    public string win { get; set => Set(ref field, value); } = "";
    public string lose { get; set => Set(ref field, value); } = "";
    public int tie { get; set => Set(ref field, value); }
    public string pay_count { get; set => Set(ref field, value); } = "";
    public string pay_total { get; set => Set(ref field, value); } = "";
    public string last_paid { get; set => Set(ref field, value); } = ""; // unix milliseconds
    public string updated { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// ServerModel.UpdateAddtionalGoodsActionLog changes this with a log entry and refuses a result
    /// below 0: 5 stars and a difference of -6 leave it at 5.
    /// </summary>
    public long star { get; set => Set(ref field, value); }
    public string tz { get; set => Set(ref field, value); } = "";

    /// <summary>In local server time; 1970 when they never changed.</summary>
    public DateTime HeartLastChangedDate
    {
        // Zero is a mark and not a time, so it is answered before any conversion to local time.
        get => heart_last_changed == 0 ? KZMCommon.Time1970 : ToLocalDate(heart_last_changed);
        set => Quietly(() => heart_last_changed = ToStamp(value));
    }

    /// <summary>
    /// Hearts may exceed the maximum: with a maximum of 5, both 5 and 7 are full.
    /// </summary>
    public bool IsHeartFull => heart >= IslandStageAllClearAssistant.GetHeartMaxCount();

    /// <summary>Takes stars away without telling anybody.</summary>
    public void ImmediatelyDecStar(int count) => Quietly(() => star -= count);

    /// <summary>Rubies, coins or hearts.</summary>
    public long GetMoney(EItemType kind)
    {
        switch (kind)
        {
            case EItemType.RUBY:
                return cash;
            case EItemType.COIN:
                return coin;
            case EItemType.HEART:
                return heart;
            default:
                // Another kind also gives 0, so a caller can't tell it from an empty balance
                // except by the log.
                Log.Warning("[UserAttr.GetMoney] Invalid MoneyType. You can use to CASH or COIN or HEART only");
                return 0;
        }
    }
}

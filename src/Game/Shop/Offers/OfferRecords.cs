using ServerDatas;

namespace Zemvora2;

/// <summary>What the server keeps of a kind of offer: its last purchase, and the steps of it that were paid out.</summary>
public readonly struct OfferRecords(EGameEventId kind)
{
    public string Key => kind.ConvertToStrId();

    public EventInfo? Purchase => ServerModel.Instance.event_info_set.GetValueOrDefault(Key);

    /// <summary>By step number; none when the server has sent no set.</summary>
    public IDictionary<string, EventRewardStep>? Steps =>
        ServerModel.Instance.event_reward_step_set_set.GetValueOrDefault(Key);

    public IEnumerable<int> StepNumbers => Steps?.Where(IsOfLastPurchase).Select(static step => step.Key.ToInt()) ?? [];

    /// <summary>0 before the first.</summary>
    public int LastStep => StepNumbers.DefaultIfEmpty().Max();

    /// <summary>Days since the last step was taken; none before the first.</summary>
    public int? DaysSinceLastStep =>
        Steps is { } steps && steps.TryGetValue($"{LastStep}", out var step) ? DaysSince(step.created) : null;

    public int DaysSincePurchase => DaysSince(Purchase?.created ?? "0");

    public bool IsBoughtIn(int? season) => Purchase is { } purchase && purchase.season.ToInt() == season;

    /// <summary>A new purchase starts without steps, and answers only ever add to the model.</summary>
    public void ForgetSteps() => ServerModel.Instance.event_reward_step_set_set.Remove(Key);

    public JsonNode RequestStep(Callback? callback, int step, bool isBatch = false) =>
        Server.Instance.zvevent_offer_reward_step(callback, [Key], [$"{step}"], isBatch);

    /// <summary>What the server gave for a step and nobody has shown yet. It counts as shown from now on.</summary>
    public ItemIdsData[] TakeReward(int step)
    {
        var reason = $"evt/{Key}/rwd/{step}";
        RewardManager.Instance.GetRewards(reason, out var items);
        RewardManager.Instance.RemoveRewards(reason);
        return items;
    }

    /// <summary>After a purchase that was delivered late, the model still holds the steps of the one before.</summary>
    bool IsOfLastPurchase(KeyValuePair<string, EventRewardStep> step)
    {
        var takenAt = step.Value.created.ToDouble();
        return takenAt == 0 || takenAt >= (Purchase?.created.ToDouble() ?? 0);
    }

    static int DaysSince(string unixSeconds) =>
        (TimeManager.localServerTime.Date - TimeManager.GetTimeZoneDate(unixSeconds, isMilliSeconds: false).Date).Days;
}

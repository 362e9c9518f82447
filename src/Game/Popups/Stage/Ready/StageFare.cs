namespace Zemvora2.Popup.StageReady;

/// <summary>
/// Pays for a start: first the boosters, then the heart. What was paid for a start that failed is remembered, also over a restart,
/// until a stage has taken it along.
/// </summary>
public static class StageFare
{
    const string PrepaidKey = "PREPAID_BOOSTERS";

    /// <summary>Stands among the boosters for the heart.</summary>
    const int HeartId = 0;

    public static bool IsHeartPrepaid => PrepaidItemIds.Contains(HeartId);

    public static IEnumerable<int> PrepaidItemIds
    {
        get =>
            from id in PlayerPrefsHelper.GetString(PrepaidKey).Split(',', StringSplitOptions.RemoveEmptyEntries)
            select id.ToInt();
        private set => PlayerPrefsHelper.SetString(PrepaidKey, string.Join(',', value));
    }

    public static void PayItems(int seasonId, int stageId, List<UsingItemInfo> items, Action<bool> done)
    {
        var due = CostlyIds(items).Except(PrepaidItemIds).ToList();
        if (due.Count == 0)
        {
            done(true);
            return;
        }
        var counts = JsonNode.Object();
        foreach (var id in due)
            counts[$"{id}"] = 1;
        Server.Instance.item_use(Remember(due, done), stageId, seasonId, counts);
    }

    public static void PayHeart(Action<bool> done)
    {
        if (IsHeartPrepaid)
        {
            done(true);
            return;
        }
        var isFull = ServerModel.Instance.HeartSimulator.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount();
        Server.Instance.userAttr_heart_decr(Remember([HeartId], done), 1, change_heart_last: isFull);
    }

    /// <summary>The stage begins with these boosters, and with a heart unless hearts are free.</summary>
    public static void TakeAlong(List<UsingItemInfo> items, bool withHeart)
    {
        var taken = CostlyIds(items);
        PrepaidItemIds = PrepaidItemIds.Except(withHeart ? taken.Append(HeartId) : taken);
    }

    /// <summary>From before the request on, as the program may end before the answer, until it is sure that nothing was paid.</summary>
    static Callback Remember(List<int> ids, Action<bool> done)
    {
        PrepaidItemIds = PrepaidItemIds.Union(ids);
        return isSuccess =>
        {
            if (!isSuccess && !ServerRequestManager.Instance.CountOnLostRequest())
                PrepaidItemIds = PrepaidItemIds.Except(ids);
            done(isSuccess);
        };
    }

    static IEnumerable<int> CostlyIds(List<UsingItemInfo> items) =>
        from item in items
        where !item.IsFree
        select item.ItemId;
}

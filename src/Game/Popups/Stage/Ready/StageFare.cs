using System.Globalization;

namespace Zemvora2.Popup.StageReady;

/// <summary>
/// Pays for a start: first the boosters, then the heart. Boosters that were paid for a start that failed are remembered, also over
/// a restart, until a stage has taken them along.
/// </summary>
public static class StageFare
{
    const string PrepaidKey = "PREPAID_BOOSTERS";

    /// <summary>The answer to the last payment of a heart was lost; making it again takes no second one.</summary>
    public static bool IsHeartPrepaid =>
        ServerRequestManager.Instance.IsInDoubt(Server.Instance.userAttr_heart_decr(null, 1, false, isBatch: true));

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
            counts[id.ToString(CultureInfo.InvariantCulture)] = 1;
        Server.Instance.item_use(OnAnswer, stageId, seasonId, counts);

        void OnAnswer(bool isSuccess)
        {
            // A use whose answer was lost is a debt, which goes to the server again with the next stage's result.
            var use = Server.Instance.item_use(null, stageId, seasonId, counts, isBatch: true);
            var isOwed = !isSuccess && ServerRequestManager.Instance.IsInDoubt(use);
            if (isOwed)
                InGameSyncHelper.Instance.AddActiveItemInfo(use);
            if (isSuccess || isOwed)
                PrepaidItemIds = PrepaidItemIds.Concat(due);
            done(isSuccess);
        }
    }

    public static void PayHeart(Action<bool> done)
    {
        var isFull = ServerModel.Instance.HeartSimulator.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount();
        Server.Instance.userAttr_heart_decr(isSuccess => done(isSuccess), 1, change_heart_last: isFull);
    }

    /// <summary>The stage begins with these boosters.</summary>
    public static void TakeAlong(List<UsingItemInfo> items) => PrepaidItemIds = PrepaidItemIds.Except(CostlyIds(items));

    static IEnumerable<int> CostlyIds(List<UsingItemInfo> items) =>
        from item in items
        where !item.IsFree
        select item.ItemId;
}

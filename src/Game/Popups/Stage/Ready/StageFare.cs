using System.Globalization;

namespace Zemvora2.Popup.StageReady;

/// <summary>
/// Pays for a start. Boosters and heart go together or not at all, so that a refused start costs nothing. When the answer is lost
/// they may be gone; the next start, of whichever stage, then repeats that payment and takes along what it was for.
/// </summary>
public static class StageFare
{
    sealed record Use(int SeasonId, int StageId, int ItemId);

    static List<Use> _unconfirmed = [];

    static StageFare() => App.Resetting += static () => _unconfirmed = [];

    public static bool IsHeartPrepaid => ServerRequestManager.Instance.IsInDoubt(HeartCall());

    /// <summary>The boosters of a start whose answer was lost.</summary>
    public static IEnumerable<int> PrepaidItemIds => Prepaid.Select(static use => use.ItemId);

    static List<Use> Prepaid =>
        _unconfirmed.FindAll(static use => ServerRequestManager.Instance.IsInDoubt(UseCall([use])));

    public static void Pay(int seasonId, int stageId, List<UsingItemInfo> items, bool takesHeart, Callback done)
    {
        var prepaid = Prepaid;
        _unconfirmed =
        [
            .. from item in items
            where !item.IsFree
            select prepaid.Find(use => use.ItemId == item.ItemId) ?? new Use(seasonId, stageId, item.ItemId),
        ];
        var batch = _unconfirmed
            .GroupBy(static use => (use.SeasonId, use.StageId))
            .Select(uses => UseCall([.. uses]))
            .ToList();
        if (takesHeart)
            batch.Add(HeartCall());

        if (batch.Count == 0)
            done(true);
        else
            Server.Instance.batch(done, batch);
    }

    /// <summary>The uses are of one stage.</summary>
    static JsonNode UseCall(List<Use> uses)
    {
        var counts = JsonNode.Object();
        foreach (var use in uses)
            counts[use.ItemId.ToString(CultureInfo.InvariantCulture)] = 1;
        return Server.Instance.item_use(null, uses[0].StageId, uses[0].SeasonId, counts, isBatch: true);
    }

    static JsonNode HeartCall()
    {
        var isFull = ServerModel.Instance.HeartSimulator.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount();
        return Server.Instance.userAttr_heart_decr(null, 1, change_heart_last: isFull, isBatch: true);
    }
}

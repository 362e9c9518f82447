namespace Zemvora2;

/// <summary>What the steps of a card or a mine pay.</summary>
static class StepGoods
{
    /// <summary>All steps of a group of rewards together.</summary>
    public static IEnumerable<ItemIdsData> Total(int groupId) =>
        Statics
            .Instance.GetGameEventRewardList(groupId)
            .SelectMany(step => ItemIdsData.ParseItemIDs(step.item_ids))
            .GroupBy(item => (item.item_type, item.item_subId))
            .Select(kind => kind.First() with { item_count = kind.Sum(item => item.item_count) });
}

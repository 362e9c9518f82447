using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap;

/// <summary>What a running ruby mine gives for each of the stages after the one at which it was bought.</summary>
public sealed class Helper_RubyMine : WorldMapGameEventHelper.Helper<GameEventMachine_RUBY_MINE>
{
    public RubyMineOffer? LastOffer { get; private set; }

    /// <summary>By stage, for the world that is shown.</summary>
    public Dictionary<int, ItemIdsData[]> Rewards { get; } = [];

    protected override void _Init() => _Refresh();

    protected override void _Release() => LastOffer = null;

    protected override void _Refresh()
    {
        LastOffer = Machine?.GetLastOffer();
        Rewards.Clear();
        if (LastOffer is not { State: RubyMineOffer.EState.Running } offer)
            return;
        if (offer.SeasonId != Season.WorldTypeToSeason(WorldMapSceneMain.WorldType))
            return;

        var steps = Statics.Instance.GetGameEventRewardList(offer.RewardGroupId).OrderBy(row => row.grade).ToList();
        if (steps is [{ grade: 0 }, ..])
            steps.RemoveAt(0); // given at the purchase
        foreach (var (place, step) in steps.Index())
            Rewards[offer.StageId + place + 1] = ItemIdsData.ParseItemIDs(step.item_ids);
    }
}

using ServerStatics;

namespace Zemvora2;

/// <summary>The player's group, best first, with what each place would win.</summary>
[Control("PopupCandyFactoryMain_RankListView", With = "Scroll")]
public sealed class PopupCandyFactoryMain_RankListView : KZMVerticalTableView<PopupCandyFactoryMain_RankListItemView>
{
    public sealed record RankData(GameEventGroupComponent.MemberData? MemberData, ItemIdsData[]? Rewards);

    const int LastCentredRank = 8;

    List<RankData> _ranks = [];

    /// <summary>-1 until the player was found.</summary>
    public int MyRank { get; private set; } = -1;

    public void ResetListView()
    {
        _ranks = ReadRanks();
        MyRank = _ranks.Find(static rank => rank.MemberData!.IsMyData)?.MemberData!.Rank ?? MyRank;
        SetTotalCellCount(_ranks.Count);
        Refresh();
    }

    static List<RankData> ReadRanks()
    {
        if (GameEventMachine_CANDY_FACTORY.Current is not { GroupComponent.Members: { } members } machine)
            return [];
        var rewards = Statics.Instance.GetGameEventRewardList(machine.RewardComponent.RewardGroupId);
        return [.. members.Select((member, place) => new RankData(member, RewardsAt(place)))];

        ItemIdsData[]? RewardsAt(int place) =>
            place < rewards.Count ? ItemIdsData.ParseItemIDs(rewards[place].item_ids) : null;
    }

    /// <summary>Pins the list where the player's line is seen.</summary>
    public void LockAutoLocate()
    {
        if (MyRank == -1)
            return;
        if (MyRank <= 1)
            this.LockLocate(0, ERangeAnchor.FRONT);
        else if (MyRank <= LastCentredRank)
            this.LockLocate(MyRank - 1, ERangeAnchor.CENTER);
        else
            this.LockLocate(_ranks.Count - 1, ERangeAnchor.BACK);
    }

    public override void ResetCell(
        int lineIndex,
        int cellIndexInLine,
        ref PopupCandyFactoryMain_RankListItemView cell
    ) => cell.SetView(_ranks.ElementAtOrDefault(lineIndex));
}

/*
 * Joins the members of a contest group to their rewards and lists them by line. A subclass
 * supplies the Machine and can read its lines through RankAt. ResetListView has to run before
 * LockAutoLocate, which works from the stored ranks and pins nothing until the player has been
 * found.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The player's group in a contest, best first, with what each place would win.</summary>
public abstract class RewardedRankListView<TCell> : KZMVerticalTableView<TCell>
    where TCell : KZMVerticalTableViewCell
{
    const int LastCentredRank = 8;

    List<RankData> _ranks = [];

    public sealed record RankData(GameEventGroupComponent.MemberData MemberData, ItemIdsData[]? Rewards);

    /// <summary>As last found; -1 before that.</summary>
    public int MyRank { get; private set; } = -1;

    protected abstract ContestGameEventMachineBase? Machine { get; }

    public void ResetListView()
    {
        _ranks = ReadRanks();
        // If the player is missing from the new list, the last known rank stays.
        MyRank = _ranks.Find(static rank => rank.MemberData.IsMyData)?.MemberData.Rank ?? MyRank;
        SetTotalCellCount(_ranks.Count);
        Refresh();
    }

    /// <summary>Pins the list where the player's line is seen.</summary>
    public void LockAutoLocate()
    {
        // Rank 9 or worse pins the end of the list, ranks 2 to 8 centre index rank - 1, and rank 1
        // pins the front.
        if (MyRank > LastCentredRank)
            this.LockLocate(_ranks.Count - 1, ERangeAnchor.BACK);
        else if (MyRank > 1)
            this.LockLocate(MyRank - 1, ERangeAnchor.CENTER);
        else if (MyRank != -1)
            this.LockLocate(0, ERangeAnchor.FRONT);
    }

    protected RankData? RankAt(int line) => _ranks.ElementAtOrDefault(line);

    List<RankData> ReadRanks()
    {
        if (Machine is not { GroupComponent.Members: { } members } machine)
            return [];
        var rewards = Statics.Instance.GetGameEventRewardList(machine.RewardComponent.RewardGroupId);
        return [.. members.Select((member, place) => new RankData(member, RewardsAt(place)))];

        // Rewards are matched by place, not by grade, so both lists must run best first. With 3
        // rows, the fourth member onwards gets null.
        ItemIdsData[]? RewardsAt(int place) =>
            place < rewards.Count ? ItemIdsData.ParseItemIDs(rewards[place].item_ids) : null;
    }
}

namespace GameServer;

partial class Player
{
    /// <summary>When each friend was last invited, by platform id.</summary>
    public Dictionary<string, long> Invited { get; set; } = [];

    /// <summary>The rows of the table "invite_reward" that were paid.</summary>
    public SortedSet<int> InviteRewards { get; set; } = [];
}

namespace GameServer;

partial class Player
{
    /// <summary>The last return after a long absence, if there was one.</summary>
    public Return? Return { get; set; }
}

sealed class Return
{
    public long Start { get; set; }

    /// <summary>The "type" in the table "sleep_reward".</summary>
    public int Type { get; set; }

    /// <summary>When a day's gift was last taken; 0 before the first.</summary>
    public long Rewarded { get; set; }
}

namespace GameServer;

/// <summary>
/// What an answer shows. The handlers name the player's records instead of copying them: the records are written once, at
/// the end, in the state that they then have, and again in their present state when the same form comes back.
/// </summary>
sealed class Answer
{
    /// <summary>Whose records are shown; a login finds out.</summary>
    public long PlayerId { get; set; }

    public SortedSet<string> Records { get; set; } = [];

    /// <summary>The stages shown, all of one season: a client keeps them by number alone.</summary>
    public int StageSeason { get; set; }
    public SortedSet<int> Stages { get; set; } = [];

    /// <summary>The episodes shown, by season.</summary>
    public SortedDictionary<int, SortedSet<int>> Episodes { get; set; } = [];

    /// <summary>The friends shown, by platform id.</summary>
    public SortedSet<string> Friends { get; set; } = [];

    /// <summary>The players whose profiles were asked for, found or not.</summary>
    public HashSet<string> Profiles { get; set; } = [];

    public SortedSet<string> Tables { get; set; } = [];

    /// <summary>What exists in this answer only, such as a reward to be shown or another player's score.</summary>
    public JsonObject Results { get; set; } = [];

    public void Show(params ReadOnlySpan<string> records)
    {
        foreach (var record in records)
            Records.Add(record);
    }

    public void ShowStages(int season, IEnumerable<int> stages)
    {
        if (StageSeason != season)
            Stages.Clear();
        StageSeason = season;
        Stages.UnionWith(stages);
    }

    public void ShowEpisodes(int season, IEnumerable<int> episodes)
    {
        if (!Episodes.TryGetValue(season, out var shown))
            Episodes[season] = shown = [];
        shown.UnionWith(episodes);
    }

    /// <summary>The client collects rewards by their reasons. An empty list would show it the old ones again, so there is none without a reward.</summary>
    public void AddReward(string itemIds, string reason)
    {
        if (Results["reward_list"] is not JsonArray rewards)
            Results["reward_list"] = rewards = [];
        rewards.Add((JsonNode)new JsonObject { ["item_ids"] = itemIds, ["reason"] = reason });
    }
}

/*
 * Holds one world's place, results and taken rewards, together with the arithmetic that ties
 * stages to episodes.
 */
namespace GameServer;

/// <summary>Progress in one world.</summary>
sealed class Season
{
    public const int Island = 1,
        Space = 2,
        StagesPerEpisode = 20;

    public int CurrentStage { get; set; } = 1;
    public int CurrentEpisode { get; set; } = 1;
    public SortedDictionary<int, StageResult> Stages { get; set; } = [];

    /// <summary>When the star reward of an episode was taken.</summary>
    public Dictionary<int, long> EpisodeRewards { get; set; } = [];

    /// <summary>
    /// Stages count from 1: 1 to 20 give episode 1, and 21 gives 2.
    /// </summary>
    public static int EpisodeOf(int stage) => (stage - 1) / StagesPerEpisode + 1;

    /// <summary>
    /// A star on the stage before is enough, since reporting a clear does not move CurrentStage.
    /// </summary>
    public bool IsOpen(int stage) => stage <= CurrentStage || Stages.GetValueOrDefault(stage - 1)?.Stars > 0;

    public IEnumerable<KeyValuePair<int, StageResult>> StagesOf(int episode) =>
        Stages.Where(stage => EpisodeOf(stage.Key) == episode);
}

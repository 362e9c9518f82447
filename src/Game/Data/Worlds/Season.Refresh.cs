using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

// The server tells the stars of each episode; only where they have changed are its stages asked for.
public sealed partial class Season
{
    /// <summary>Episodes so near to each other are fetched together.</summary>
    const int NearEpisodes = 2;

    Step? _refresh;

    /// <summary>Brings the world up to date at the start of the game.</summary>
    public IEnumerator UpdateFromServer()
    {
        using var byHand = StageManager.Instance.PauseAutoParse();
        var reply = new Reply();
        Server.Instance.episodeext_all(reply.Take, SeasonId, 1, CurrentEpisodeId);
        yield return reply;
        MarkChangedEpisodes();
        yield return Co_RequestUpdateEpisode();
    }

    void SetEpisodes()
    {
        MarkChangedEpisodes();
        if (_refresh is null or { IsDone: true })
            _refresh = StepRunner.Start(Co_RequestUpdateEpisode());
    }

    void MarkChangedEpisodes()
    {
        foreach (var episode in _episodes)
            episode.IsOutdated |= SetEpisode(episode);
    }

    /// <summary>What can't be fetched stays outdated and is asked for again the next time.</summary>
    IEnumerator Co_RequestUpdateEpisode()
    {
        var asked = new HashSet<Episode>();
        while (
            _episodes
                .Where(episode => episode.IsOutdated && asked.Add(episode))
                .Select(episode => episode.EpisodeId)
                .ToList()
                is { Count: > 0 } outdated
        )
            foreach (var (first, last) in GroupEpisodes(outdated))
            {
                var reply = new Reply();
                Server.Instance.stageExt_all(
                    reply.Take,
                    SeasonId,
                    GetEpisode(first)!.BeginStageId,
                    GetEpisode(last)!.EndStageId
                );
                yield return reply;
                if (!reply.IsSuccess)
                    continue;
                SetStages();
                foreach (var episode in _episodes[(first - 1)..last])
                {
                    episode.IsOutdated = false;
                    SaveEpisodeLocalCache(episode);
                }
            }
    }

    /// <summary>Cuts ascending numbers into few ranges. A last one by itself is not worth a request of its own.</summary>
    internal static List<(int First, int Last)> GroupEpisodes(IReadOnlyList<int> episodes)
    {
        List<(int First, int Last)> groups = [];
        foreach (var id in episodes)
            if (groups.Count > 0 && (id - groups[^1].Last <= NearEpisodes || id == episodes[^1]))
                groups[^1] = (groups[^1].First, id);
            else
                groups.Add((id, id));
        return groups;
    }
}

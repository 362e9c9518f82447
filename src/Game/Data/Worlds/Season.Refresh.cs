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
        int asked;
        do
        {
            asked = CurrentEpisodeId;
            var reply = new Reply();
            Server.Instance.episodeext_all(reply.Take, SeasonId, 1, asked);
            yield return reply;
            SetStageInfo(ModelsStageInfo); // an answer that was lost before may have come only now
        } while (CurrentEpisodeId > asked);
        var refreshed = new Reply();
        SetEpisodes(_ => refreshed.Take());
        yield return refreshed;
    }

    /// <summary>Takes the model's episodes and fetches the stages of those that have changed; done learns how many those were.</summary>
    public void SetEpisodes(Action<int>? done = null)
    {
        foreach (var episode in _episodes.Skip(1))
            episode.IsOutdated |= SetEpisode(episode);
        var changed = _episodes.Count(static episode => episode.IsOutdated);
        if (changed == 0)
            done?.Invoke(0);
        else
            _refresh = StepRunner.Start(Co_RequestUpdateEpisode(_refresh, () => done?.Invoke(changed)));
    }

    /// <summary>What can't be fetched stays outdated and is asked for again the next time.</summary>
    IEnumerator Co_RequestUpdateEpisode(Step? earlier, Action done)
    {
        if (earlier is { IsDone: false })
            yield return earlier.Settled;
        var outdated = _episodes
            .Where(static episode => episode.IsOutdated)
            .Select(static episode => episode.EpisodeId);
        foreach (var (first, last) in GroupEpisodes([.. outdated]))
        {
            _log.Verbose($"Update Episode : {first} ~ {last}");
            var reply = new Reply();
            Server.Instance.stageExt_all(
                reply.Take,
                SeasonId,
                _episodes[first].BeginStageId,
                _episodes[last].EndStageId
            );
            yield return reply;
            if (!reply.IsSuccess)
                continue;
            SetStages();
            foreach (var episode in _episodes[first..(last + 1)].Where(static episode => episode.IsOutdated))
            {
                episode.IsOutdated = false;
                SaveEpisodeLocalCache(episode.EpisodeId);
            }
        }
        done();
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

using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>Twenty stages of a world that open together.</summary>
public sealed class Episode(Season season, int episodeId)
{
    /// <summary>So many episodes of each world have pictures and a name of their own; later ones begin again with the first.</summary>
    const int Lands = 4;

    ServerDatas.Episode? _serverData;

    /// <summary>Stars or rewards may have changed.</summary>
    public event Action? OnValueChanged;

    public enum State
    {
        None,
        Lock,
        Unlock,
    }

    public Season Season => season;
    public int SeasonId => season.SeasonId;
    public int EpisodeId => episodeId;
    public int BeginStageId => EndStageId - Stage.StageCountByEpisode + 1;
    public int EndStageId => episodeId * Stage.StageCountByEpisode;
    public State EpisodeState { get; private set; }

    public int CurStarCount => _serverData?.star_cnt.ToInt() ?? 0;
    public int TotalStarCount => Stage.StageCountByEpisode * 3;
    public bool HasServerData => _serverData is not null;
    public bool IsCompleted => _serverData?.complete.BoolValue() == true;

    /// <summary>The reward for three stars on every stage was taken.</summary>
    public bool RewardedStar3 => _serverData is { } record && !record.star_rewarded.IsNullOrEmpty();

    /// <summary>That reward is earned and waits; only space has one.</summary>
    public bool HasStarReward =>
        Season.WorldType == EWorldType.SPACE && !RewardedStar3 && CurStarCount >= TotalStarCount;

    /// <summary>For three stars on every stage; nothing when there is none.</summary>
    public ItemIdsData StarReward { get; private set; }

    /// <summary>For clearing the last stage; nothing when there is none.</summary>
    public ItemIdsData ClearReward => new(season.Configs.FirstOrDefault()?.unlock_reward);

    /// <summary>The server has results on stages of this episode that are not here yet.</summary>
    internal bool IsOutdated { get; set; }

    /// <summary>Its record has changed since its cache was written.</summary>
    public bool HasLocalDirty { get; internal set; }

    /// <summary>Which land an episode shows, on the map and behind the board.</summary>
    public static int LandOf(int episodeId) => (episodeId - 1) % Lands + 1;

    public void SetReward(string itemIds) => StarReward = new(itemIds);

    public void ResetState(int currentEpisodeId) =>
        EpisodeState = episodeId > currentEpisodeId ? State.Lock : State.Unlock;

    /// <summary>Takes the server's record. True when it says something new.</summary>
    public bool Set(ServerDatas.Episode record)
    {
        var before = (HasServerData, CurStarCount, RewardedStar3);
        _serverData = record;
        var isNew = before != (HasServerData, CurStarCount, RewardedStar3);
        HasLocalDirty |= isNew;
        OnValueChanged?.Invoke();
        return isNew;
    }

    /// <summary>Asks for the reward for three stars on every stage; done learns whether it came.</summary>
    public void TryGetRewardOf3Star(Action<bool>? done)
    {
        if (CurStarCount < TotalStarCount || RewardedStar3)
        {
            done?.Invoke(false);
            return;
        }
        var (wait, byHand) = (SimpleLoading.Wait(), StageManager.Instance.PauseAutoParse());
        Server.Instance.episodeext_star_mission(
            isSuccess =>
            {
                // The call names no world: each that has earned the reward gets it.
                if (isSuccess)
                    foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
                        StageManager.Instance.GetSeason(world).UpdateFromServerDataWithEpisode(episodeId);
                byHand.Dispose();
                wait.Dispose();
                done?.Invoke(isSuccess);
            },
            episodeId
        );
    }

    /// <summary>False while the server has told nothing.</summary>
    public bool Serialize(JsonNode cached) => CachedRecord.Write(cached, episodeId, _serverData);

    public bool Deserialize(JsonNode? cached)
    {
        if (cached is null)
            return false;
        if (!CachedRecord.IsWhole(cached))
        {
            Log.Warning("[ClientDatas.Episode.Deserialize] Invalid json.");
            return false;
        }
        _serverData = CachedRecord.Read<ServerDatas.Episode>(cached);
        return true;
    }
}

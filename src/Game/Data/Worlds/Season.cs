using System.Globalization;
using KzmGameService;
using R3;
using ServerStatics;
using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>A world as the player has it: its episodes, its stages, how far the player has come and where the friends stand.</summary>
public sealed partial class Season(int seasonId) : IDisposable
{
    /// <summary>Three-star rewards are offered for stages up to so many beyond the current one.</summary>
    const int StagesAhead = 2;

    readonly List<Episode> _episodes = [];
    readonly List<Stage?> _stages = [null]; // stages count from 1
    readonly Dictionary<string, int> _friendStageCache = [];
    IDisposable? _serverModelDispatchListener;

    /// <summary>1 island, 2 space.</summary>
    public int SeasonId => seasonId;
    public EWorldType WorldType => SeasonToWorldType(SeasonId);

    /// <summary>The next stage to play; one past the last when all are cleared.</summary>
    public int CurrentStageId { get; private set; } = 1;
    public int CurrentEpisodeId { get; private set; } = 1;
    public int MaxEpisodeId { get; private set; } = 1;
    public int MaxStageId { get; private set; } = 1;
    public bool IsAllStageCleared => CurrentStageId == MaxStageId + 1;

    public int CollectStarCount { get; private set; }
    public int TotalStarCount => (_stages.Count - 1) * 3;

    /// <summary>By stage number; the place 0 is empty.</summary>
    public IReadOnlyList<Stage?> Stages => _stages;
    public IEnumerable<Episode> EpisodesEnumerator => _episodes;

    // Three stars not reached yet, reached, and rewarded: in the order of the stages.
    public IEnumerable<Stage> StagesStar3Challenging => WithStar3(Stage.EStar3State.Challenging);
    public IEnumerable<Stage> StagesStar3Completed => WithStar3(Stage.EStar3State.Completed);
    public IEnumerable<Stage> StagesStar3Rewarded => WithStar3(Stage.EStar3State.Rewarded);

    string Key => SeasonId.ToString(CultureInfo.InvariantCulture);

    public static int WorldTypeToSeason(EWorldType world)
    {
        if (world is EWorldType.ISLAND or EWorldType.SPACE)
            return (int)world;
        Log.Warning($"[ClientDatas.Season.WorldTypeToSeason] Invalid WorldType. WorldType:{world}");
        return (int)EWorldType.ISLAND;
    }

    public static EWorldType SeasonToWorldType(int season)
    {
        if (season is (int)EWorldType.ISLAND or (int)EWorldType.SPACE)
            return (EWorldType)season;
        Log.Warning($"[ClientDatas.Season.SeasonToWorldType] Invalid season. season:{season}");
        return EWorldType.SPACE;
    }

    // --- lookups -------------------------------------------------------------

    public Stage? GetStage(int stageId) =>
        stageId >= 1 && stageId <= MaxStageId && stageId < _stages.Count ? _stages[stageId] : null;

    public Episode? GetEpisode(int episodeId) =>
        episodeId >= 1 && episodeId <= _episodes.Count ? _episodes[episodeId - 1] : null;

    public Episode? GetEpisodeWithStageId(int stageId) => GetEpisode(GetEpisodeId(stageId));

    public static int GetEpisodeId(int stageId) => (stageId - 1) / Stage.StageCountByEpisode + 1;

    IEnumerable<Stage> WithStar3(Stage.EStar3State state) =>
        _stages.Take(CurrentStageId + StagesAhead + 1).OfType<Stage>().Where(stage => stage.Star3State == state);

    // --- building ------------------------------------------------------------

    internal void Init()
    {
        var config = Config;
        if (config is null)
            Log.Warning($"[ClientData.Season.Init] Do not found episode-config. season:{SeasonId}");
        else
            MaxEpisodeId = config.max_episode;

        for (var id = 1; id <= MaxEpisodeId; id++)
            _episodes.Add(new(this, id));
        foreach (var row in Statics.Instance.episode_reward.Values.Where(row => row.season == SeasonId))
            if (GetEpisode(row.episode_id) is { } episode)
                episode.StarReward = new(row.star_reward);

        var rows = Statics.Instance.GetStageList(SeasonId);
        if (rows.Count == 0)
        {
            Log.Warning($"[ClientData.Season.Init] Do not found stages. season:{SeasonId}");
            return;
        }
        _stages.AddRange(
            rows.OrderBy(row => row.StageId).Select(row => new Stage(GetEpisodeWithStageId(row.StageId), row))
        );
        MaxStageId = Math.Min(_stages[^1]!.StageId, MaxEpisodeId * Stage.StageCountByEpisode);
        foreach (var episode in _episodes)
            LoadEpisodeLocalCache(episode);
        _serverModelDispatchListener = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(OnChangeServerModel);
    }

    /// <summary>How many episodes are open in this store and version, and what each gives.</summary>
    internal EpisodeConfig? Config =>
        Statics.Instance.episode_config.Values.FirstOrDefault(row =>
            row.season == SeasonId
            && MarketChecker.CheckEnableMarket(row, KZMCommon.market)
            && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION)
        );

    public void Dispose()
    {
        _serverModelDispatchListener?.Dispose();
        _refresh?.Stop();
    }

    // --- the server's answers --------------------------------------------------

    void OnChangeServerModel(KzmServerModel.EServerModelUpdateEventKey key)
    {
        if (!StageManager.Instance.EnableAutoParse)
            return;
        switch (key)
        {
            case KzmServerModel.EServerModelUpdateEventKey.stage_info_set:
                SetStageInfo();
                break;
            case KzmServerModel.EServerModelUpdateEventKey.stage_set:
                SetStages();
                break;
            case KzmServerModel.EServerModelUpdateEventKey.episode_set_set:
                SetEpisodes();
                break;
            case KzmServerModel.EServerModelUpdateEventKey.friend_stage_set_set:
                SetStageFriends();
                break;
        }
    }

    void SetStageInfo()
    {
        if (!ServerModel.Instance.stage_info_set.TryGetValue(Key, out var info))
            return;
        (CurrentStageId, CurrentEpisodeId) = (info.current_stage, info.current_episode);
        string[] clearedWith = [info.star1_cnt, info.star2_cnt, info.star3_cnt, info.star4_cnt, info.star5_cnt];
        CollectStarCount = clearedWith.Select((count, i) => count.ToInt() * (i + 1)).Sum();
    }

    void SetStages()
    {
        var changed = new HashSet<Episode>();
        foreach (var record in ServerModel.Instance.stage_set.Values.Where(record => record.season.ToInt() == SeasonId))
            if (GetStage(record.stage_num.ToInt()) is { } stage && stage.Set(record) && stage.Episode is { } episode)
                changed.Add(episode);
        foreach (var episode in changed)
            SaveEpisodeLocalCache(episode);
    }

    void SetStageFriends()
    {
        foreach (var (friend, worlds) in ServerModel.Instance.friend_stage_set_set)
        {
            if (!worlds.TryGetValue(Key, out var record) || GetStage(record.current_stage) is not { } stage)
                continue;
            if (_friendStageCache.TryGetValue(friend, out var before) && before != stage.StageId)
                GetStage(before)?.RemoveFriend(friend);
            _friendStageCache[friend] = stage.StageId;
            stage.UpdateFriend(friend, record);
        }
    }

    /// <summary>Takes over what the answer to a result says of the stages, the stage's episode and the world, while the world doesn't follow by itself.</summary>
    public void UpdateFromServerDataWithStage(int stageId)
    {
        SetStageInfo();
        if (GetEpisodeWithStageId(stageId) is { } episode)
            SetEpisode(episode);
        SetStages();
    }

    internal void UpdateFromServerDataWithEpisode(int episodeId)
    {
        if (GetEpisode(episodeId) is { } episode && SetEpisode(episode))
            SaveEpisodeLocalCache(episode);
    }

    /// <summary>True when the server's record says something new.</summary>
    bool SetEpisode(Episode episode) =>
        ServerModel.Instance.episode_set_set.TryGetValue(Key, out var records)
        && records.TryGetValue(episode.EpisodeId.ToString(CultureInfo.InvariantCulture), out var record)
        && episode.Set(record);
}

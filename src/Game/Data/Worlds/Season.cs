/*
 * Holds one world's progress and keeps it in step with the server's model. Init builds the
 * episodes, then the stages from the table, fills both from the local caches and only then listens
 * for model updates. Each update copies its part of the model into the episodes and stages, which
 * report whether anything is new, and that decides whether a cache is written. While automatic
 * parsing is paused, whoever paused it must call the Set and Update methods itself. Before Init
 * the lookups find nothing.
 */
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

    static readonly ColorLog _log = new("Season", "ff8833");

    readonly List<Episode> _episodes = []; // the first is a placeholder without stages
    readonly List<Stage?> _stages = [null]; // stages count from 1
    /// <summary>
    /// The stage number where each friend was last placed, by platform id, so that a friend who
    /// moves on can be taken off the old stage.
    /// </summary>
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

    public int StageCountByEpisode => Stage.StageCountByEpisode;

    /// <summary>With the empty place 0.</summary>
    public int StageTotalCount => _stages.Count;

    public int CollectStarCount { get; private set; }
    public int TotalStarCount => (_stages.Count - 1) * 3;

    /// <summary>By stage number; the place 0 is empty.</summary>
    public IReadOnlyList<Stage?> Stages => _stages;

    /// <summary>From the placeholder episode 0 on.</summary>
    public IEnumerable<Episode> EpisodesEnumerator => _episodes;

    // Three stars not reached yet, reached, and rewarded: in the order of the stages.
    public List<Stage> StagesStar3Challenging => WithStar3(Stage.EStar3State.Challenging);
    public List<Stage> StagesStar3Completed => WithStar3(Stage.EStar3State.Completed);
    public List<Stage> StagesStar3Rewarded => WithStar3(Stage.EStar3State.Rewarded);

    /// <summary>
    /// The server's model files its worlds under the season number as text.
    /// </summary>
    string Key => $"{SeasonId}";

    public static int WorldTypeToSeason(EWorldType world)
    {
        // The enum's values are the season numbers themselves, so a cast is enough; another world
        // is logged and counts as the island.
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
        // Unlike the other direction, an unknown number falls back to space.
        return EWorldType.SPACE;
    }

    public static EWorldType SeasonToWorldType(string season) => SeasonToWorldType(season.ToInt());

    // --- lookups -------------------------------------------------------------

    public Stage? GetStage(int stageId) =>
        stageId >= 1 && stageId <= MaxStageId && stageId < _stages.Count ? _stages[stageId] : null;

    /// <summary>
    /// An episode's number is its place in the list. Number 0 gives the placeholder, one out of
    /// range null.
    /// </summary>
    public Episode? GetEpisode(int episodeId) => _episodes.ElementAtOrDefault(episodeId);

    public Episode? GetEpisodeWithStageId(int stageId) => GetEpisode(GetEpisodeId(stageId));

    /// <summary>
    /// Whole-number division: stages 1 to 20 give episode 1, stage 21 gives (21 - 1) / 20 + 1 = 2.
    /// </summary>
    public static int GetEpisodeId(int stageId) => (stageId - 1) / Stage.StageCountByEpisode + 1;

    /// <summary>
    /// The extra 1 makes up for the empty place 0: at current stage 10, thirteen places are taken,
    /// 0 to 12, and OfType drops the null.
    /// </summary>
    List<Stage> WithStar3(Stage.EStar3State state) =>
        [.. _stages.Take(CurrentStageId + StagesAhead + 1).OfType<Stage>().Where(stage => stage.Star3State == state)];

    // --- building ------------------------------------------------------------

    public void Init()
    {
        // Ends an earlier subscription and refresh, so that a repeated Init doesn't handle each
        // update twice.
        Dispose();
        // Must come before the stages, since each of them is handed its episode when it is made.
        InitEpisodes();
        var rows = Statics.Instance.GetStageList(SeasonId);
        if (rows.Count == 0)
        {
            Log.Warning($"[ClientData.Season.Init] Do not found stages. season:{SeasonId}");
            return;
        }
        // Keeps the empty place 0. GetStage uses the stage number as the index, so the table's
        // numbers must run from 1 without gaps.
        _stages.RemoveRange(1, _stages.Count - 1);
        _stages.AddRange(
            rows.OrderBy(row => row.StageId).Select(row => new Stage(GetEpisodeWithStageId(row.StageId), row))
        );
        // The lower of the table's end and the open episodes' end: 500 rows with 20 open episodes
        // give 400. Later stages stay in the list, but GetStage doesn't hand them out.
        MaxStageId = Math.Min(_stages[^1]!.StageId, MaxEpisodeId * Stage.StageCountByEpisode);
        // Needs MaxStageId, because loading finds its stages through GetStage. The placeholder 0
        // is turned away by the loader.
        foreach (var episode in _episodes)
            LoadEpisodeLocalCache(episode.EpisodeId);
        _log.Verbose(
            $"[Init] season:{SeasonId}, MaxEpisodeId:{MaxEpisodeId}, stages.Count:{_stages.Count} MaxStageId:{MaxStageId}"
        );
        _serverModelDispatchListener = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(OnChangeServerModel);
    }

    void InitEpisodes()
    {
        var configs = Configs.ToList();
        if (configs.Count > 1)
            Log.Warning($"[ClientData.Season.Init] Found {configs.Count} same episode-configs. season:{SeasonId}");
        // MaxEpisodeId then keeps its value, which is 1 on a first Init.
        if (configs.Count == 0)
            Log.Error($"[ClientData.Season.Init] Do not found episode-config. season:{SeasonId}");
        else
            MaxEpisodeId = configs[0].max_episode;

        _episodes.Clear();
        for (var id = 0; id <= MaxEpisodeId; id++)
            _episodes.Add(new(this, id));
        // Rewards of episodes that aren't open find no episode and are dropped.
        foreach (var row in Statics.Instance.episode_reward.Values.Where(row => row.season == SeasonId))
            GetEpisode(row.episode_id)?.SetReward(row.star_reward);
    }

    /// <summary>How many episodes are open in this store and version, and what each gives.</summary>
    internal IEnumerable<EpisodeConfig> Configs =>
        Statics.Instance.episode_config.Values.Where(row =>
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
                SetStageInfo(ModelsStageInfo);
                break;
            case KzmServerModel.EServerModelUpdateEventKey.stage_set:
                SetStages();
                break;
            // Unlike the other cases this may ask the server again, for the stages of episodes
            // whose record has changed.
            case KzmServerModel.EServerModelUpdateEventKey.episode_set_set:
                SetEpisodes();
                break;
            case KzmServerModel.EServerModelUpdateEventKey.friend_stage_set_set:
                SetStageFriends();
                break;
        }
    }

    ServerDatas.StageInfo? ModelsStageInfo => ServerModel.Instance.stage_info_set.GetValueOrDefault(Key);

    public void SetStageInfo(ServerDatas.StageInfo? info)
    {
        // Without a record for this world the progress stays as it was.
        if (info is null || info.season.ToInt() != SeasonId)
            return;
        (CurrentStageId, CurrentEpisodeId) = (info.current_stage, info.current_episode);
        // Each number counts the stages cleared with that many stars, so it is weighted by them:
        // 3, 2 and 5 stages with one, two and three stars make 3 + 4 + 15 = 22.
        string[] clearedWith = [info.star1_cnt, info.star2_cnt, info.star3_cnt, info.star4_cnt, info.star5_cnt];
        CollectStarCount = clearedWith.Select((count, i) => count.ToInt() * (i + 1)).Sum();
        foreach (var episode in _episodes)
            episode.ResetState(CurrentEpisodeId);
        _log.Verbose(
            $"[Set with ServerDats.StageInfo] season:{SeasonId}, CurStage:{CurrentStageId}, CurEpisode:{CurrentEpisodeId}"
        );
    }

    public void SetStages()
    {
        var hasChanged = false;
        foreach (var record in ServerModel.Instance.stage_set.Values.Where(record => record.season.ToInt() == SeasonId))
        {
            var number = record.stage_num.ToInt();
            if (number > MaxStageId)
                Log.Warning(
                    $"[ClientDatas.Episode.Set] ServerData.stage_num is greater than MaxStageNum. stage_num:{number}, maxStageNum:{MaxStageId}"
                );
            // The right side of |= runs even when hasChanged is already true, so no record is
            // skipped; a stage number out of range is passed over.
            hasChanged |= GetStage(number)?.Set(record) == true;
        }
        if (hasChanged)
            SaveLocalCache();
    }

    public void SetStageFriends()
    {
        foreach (var (friend, worlds) in ServerModel.Instance.friend_stage_set_set)
        {
            // A friend without a record here, or on a stage that can't be found, stays where last
            // placed.
            if (!worlds.TryGetValue(Key, out var record) || GetStage(record.current_stage) is not { } stage)
                continue;
            // A friend who goes from stage 12 to 15 is taken off 12 first, and so stands on one
            // stage only.
            if (_friendStageCache.TryGetValue(friend, out var before) && before != stage.StageId)
                GetStage(before)?.RemoveFriend(friend);
            _friendStageCache[friend] = stage.StageId;
            stage.UpdateFriend(friend, record);
        }
    }

    /// <summary>Takes over what the answer to a result says of the stages, the stage's episode and the world, while the world doesn't follow by itself.</summary>
    public void UpdateFromServerDataWithStage(int stageId, Action? done = null)
    {
        if (GetStage(stageId)?.Episode is { } episode)
        {
            SetStageInfo(ModelsStageInfo);
            // Comes before SetStages, whose save compares the stages' star sum with the episode's
            // count and writes nothing while they differ.
            SetEpisode(episode);
            SetStages();
            // A save clears this mark, so this catches what SetStages hasn't written, such as a
            // reward taken without any stage changing.
            if (episode.HasLocalDirty)
                SaveEpisodeLocalCache(episode.EpisodeId);
        }
        done?.Invoke();
    }

    public void UpdateFromServerDataWithEpisode(int episodeId, Action? done = null)
    {
        // The episode isn't marked outdated here, so its stages are not asked for.
        if (GetEpisode(episodeId) is { } episode && SetEpisode(episode))
            SaveEpisodeLocalCache(episodeId);
        done?.Invoke();
    }

    /// <summary>True when the server's record says something new.</summary>
    bool SetEpisode(Episode episode) =>
        ServerModel.Instance.episode_set_set.TryGetValue(Key, out var records)
        && records.TryGetValue($"{episode.EpisodeId}", out var record)
        && episode.Set(record);
}

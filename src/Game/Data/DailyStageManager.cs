using KZMFramework;
using KzmGameService;
using R3;
using Zemvora2.ClientDatas;
using static KzmGameService.KzmServerModel.EServerModelUpdateEventKey;

namespace Zemvora2.Managers;

/// <summary>The daily challenge, for those who have cleared all of space: a few stages to play again for a reward.</summary>
public sealed class DailyStageManager
{
    const string CacheKey = "daily_stage_manager",
        JSON_KEY_SHOWED_DETAIL_POPUP = "sdp";
    const bool UseEncode = true;

    IDisposable? _disposer;
    bool _showedDetailPopup;

    public static DailyStageManager Instance => SingletonController.Get<DailyStageManager>();

    static ServerModel Model => ServerModel.Instance;

    public bool IsUsable => StageManager.Instance.GetSeason(EWorldType.SPACE).IsAllStageCleared;
    public bool IsInited => InitedAt != KZMCommon.Time1970;

    /// <summary>When the server was last asked. This and the others in local server time; 1970 for never.</summary>
    public DateTime InitedAt { get; private set; } = KZMCommon.Time1970;
    public DateTime CreatedAt { get; private set; } = KZMCommon.Time1970;
    public DateTime ExpiredAt { get; private set; } = KZMCommon.Time1970;

    /// <summary>In the order of their numbers.</summary>
    public IReadOnlyList<DailyStage> Stages { get; private set; } = [];
    public bool HasReward => Stages.Any(stage => stage.Status == DailyStage.EStatus.Clear);

    /// <summary>The player has read how it goes.</summary>
    public bool ShowedDetailPopup
    {
        get => _showedDetailPopup;
        set
        {
            _showedDetailPopup = value;
            var cache = JsonNode.Object();
            cache[JSON_KEY_SHOWED_DETAIL_POPUP] = value;
            LocalCacheHelper.Save(CacheKey, cache, UseEncode);
        }
    }

    public void Init()
    {
        Release();
        _showedDetailPopup = LocalCacheHelper.Load(CacheKey, UseEncode)?[JSON_KEY_SHOWED_DETAIL_POPUP].AsBool == true;
        _disposer = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(key =>
            {
                if (key == user_daily_stage)
                    ResetSession();
                else if (key == daily_stage_info_set)
                    ResetStages();
            });
        UpdateFromServer();
    }

    /// <summary>Forgets the times, so that the next player gets stages of their own.</summary>
    public void Release()
    {
        _disposer?.Dispose();
        InitedAt = CreatedAt = ExpiredAt = KZMCommon.Time1970;
    }

    /// <summary>Asks for new stages when those in hand have expired, at most once a day.</summary>
    public void UpdateFromServer(Action? done = null)
    {
        var now = TimeManager.localServerTime;
        if (!IsUsable || InitedAt.IsItSameDay(now) || now < ExpiredAt)
        {
            done?.Invoke();
            return;
        }
        // An answer only adds stages; those of an earlier day must go, unless no new ones come.
        var earlier = Model.daily_stage_info_set.ToList();
        Model.daily_stage_info_set.Clear();
        var wait = SimpleLoading.Wait();
        Server.Instance.dailystage(isSuccess =>
        {
            if (!isSuccess)
                earlier.ForEach(entry => Model.daily_stage_info_set.TryAdd(entry.Key, entry.Value));
            InitedAt = TimeManager.localServerTime;
            ResetSession();
            ResetStages();
            wait.Dispose();
            done?.Invoke();
        });
    }

    /// <summary>The rewards themselves come to the <see cref="RewardManager"/>.</summary>
    public void TryGetRewards(Action<bool>? done = null)
    {
        if (!HasReward)
        {
            done?.Invoke(false);
            return;
        }
        var wait = SimpleLoading.Wait();
        Server.Instance.dailystage_reward(isSuccess =>
        {
            wait.Dispose();
            done?.Invoke(isSuccess);
        });
    }

    void ResetSession()
    {
        CreatedAt = TimeManager.GetTimeZoneDate(Model.user_daily_stage.created, isMilliSeconds: false);
        ExpiredAt = TimeManager.GetTimeZoneDate(Model.user_daily_stage.expired, isMilliSeconds: false);
    }

    void ResetStages()
    {
        Stages =
        [
            .. Model
                .daily_stage_info_set.Select(entry => new DailyStage(entry.Key.ToInt(), entry.Value))
                .OrderBy(stage => stage.StageId),
        ];
    }
}

using KZMFramework;
using R3;
using static KzmGameService.KzmServerModel;

namespace Zemvora2.WorldMap;

/// <summary>Keeps what the events mean for the stages of the map, and tells the map when that has changed.</summary>
public sealed class WorldMapGameEventHelper
{
    /// <summary>What one event keeps for the map.</summary>
    public interface IHelper
    {
        void Init();
        void Release();
        void Refresh();
    }

    public abstract class Helper<T> : IHelper
        where T : BaseGameEventMachine
    {
        protected T? Machine { get; private set; }

        public virtual void Init()
        {
            FindMachine();
            _Init();
        }

        public virtual void Release()
        {
            _Release();
            Machine = null;
        }

        public virtual void Refresh()
        {
            FindMachine(); // the scheduler may have made a new one
            _Refresh();
        }

        protected abstract void _Init();
        protected abstract void _Release();
        protected abstract void _Refresh();

        void FindMachine() => Machine = GameEventScheduler.Instance.GetGameEventMachine<T>();
    }

    readonly Dictionary<EGameEventId, IHelper> _helperSet = new() { [EGameEventId.RUBY_MINE] = new Helper_RubyMine() };

    /// <summary>Those at work: all of them while there is a map.</summary>
    List<IHelper> _helpers = [];
    IDisposable? _subscriptions;
    Step? _refreshCo;

    /// <summary>At most once in a frame.</summary>
    public event Action? OnRefresh;

    public static WorldMapGameEventHelper Instance => SingletonController.Get<WorldMapGameEventHelper>();

    public void Init()
    {
        _subscriptions?.Dispose();
        _subscriptions = Disposable.Combine(
            Broker.Receive<GameEventScheduler.Message>().Subscribe(_ => OnRefreshFlag()),
            Broker.Receive<EServerModelUpdateEventKey>().Where(IsOfOffers).Subscribe(_ => OnRefreshFlag()),
            // The first clear of a day brings more, so the promises change when a day begins.
            TimeManager.NewDays(TimeManager.GetUtcNow).Subscribe(_ => OnRefreshFlag())
        );
        _helpers = [.. _helperSet.Values];
        _helpers.ForEach(helper => helper.Init());
    }

    public void Release()
    {
        _helpers.ForEach(helper => helper.Release());
        _helpers = [];
        _subscriptions?.Dispose();
        OnRefresh = null;
    }

    /// <summary>What the ruby mine gives for a stage of the world that is shown; none for most.</summary>
    public ItemIdsData[]? GetStageRewardItem(int stageId) =>
        (_helperSet[EGameEventId.RUBY_MINE] as Helper_RubyMine)?.Rewards.GetValueOrDefault(stageId);

    static bool IsOfOffers(EServerModelUpdateEventKey key) =>
        key is EServerModelUpdateEventKey.event_info_set or EServerModelUpdateEventKey.event_reward_step_set_set;

    void OnRefreshFlag() => _refreshCo ??= SingletonController.Get<CoroutineManager>().Run(Co_Refresh());

    IEnumerator Co_Refresh()
    {
        yield return null;
        _refreshCo = null;
        _helpers.ForEach(helper => helper.Refresh());
        OnRefresh?.Invoke();
    }
}

using System.Reflection;
using KZMComponent;
using KZMFramework;
using R3;
using ServerStatics;
using Zemvora2.WorldMap;
using Zemvora2.WorldMapBanner;
using Banner = Zemvora2.WorldMapBanner.WorldMapBanner;

namespace Zemvora2;

/// <summary>The banners at both sides of the map, one for each event that is on. It has no schedule: it follows the scheduler's messages.</summary>
public sealed partial class WorldMapBannerUI : KzmUI
{
    public readonly record struct MessageDestroyAllBanners;

    public readonly record struct MessageDestroyEventBanner(EGameEventId gameEventId);

    /// <summary>Asks for the <see cref="EventBanner"/> whose class is "WorldMapBanner_" and this name.</summary>
    public readonly record struct MessageCreateEventBanner(string bannerClassName);

    const int BannerSpace = 4;
    const int FirstOrderAtRight = 100;

    /// <summary>An order of just 100 stands at the right side but is stacked with the left one; calendars leave it out.</summary>
    const int LastOrderOfFirstStack = 100;

    readonly List<Banner> _banners = [];
    IDisposable? _subscriptions;

    /// <summary>In the order in which they were made.</summary>
    public IReadOnlyList<Banner> Banners => _banners;

    protected override void OnCreate() =>
        _subscriptions = Disposable.Combine(
            Broker.Receive<GameEventScheduler.Message>().Subscribe(OnSchedulerMessage),
            Broker.Receive<MessageDestroyAllBanners>().Subscribe(_ => DestroyAllBanners()),
            Broker.Receive<MessageDestroyEventBanner>().Subscribe(message => DestroyBanner(message.gameEventId)),
            Broker.Receive<MessageCreateEventBanner>().Subscribe(CreateBanner)
        );

    protected override void OnDestroy() => _subscriptions?.Dispose();

    void OnSchedulerMessage(GameEventScheduler.Message message)
    {
        if (Statics.Instance.game_event.TryGetValue(message.id, out var row) && IsOfShownWorld(row))
            ChangeState(BaseGameEventMachine.ConvertTo(row.event_id), message.state);
    }

    static bool IsOfShownWorld(GameEvent row)
    {
        var world = (EWorldType)row.event_world;
        return world is not (EWorldType.ISLAND or EWorldType.SPACE) || world == WorldMapSceneMain.WorldType;
    }

    void ChangeState(EGameEventId kind, GameEventScheduler.EState state)
    {
        if (state == GameEventScheduler.EState.AT_END)
            DestroyBanner(kind);
        else if (state != GameEventScheduler.EState.NONE)
        {
            CreateBanner(kind);
            ChangeBanner(kind, state);
        }
    }

    void ChangeBanner(EGameEventId kind, GameEventScheduler.EState state)
    {
        foreach (var banner in BannersOf(kind).OfType<GameEventBanner>())
            banner.ChangeBanner(state);
    }

    /// <summary>A copy, since a banner may ask for its removal while it hears of a change.</summary>
    List<Banner> BannersOf(EGameEventId kind) =>
        _banners.FindAll(banner => ((banner as GameEventBanner)?.gameEventId ?? EGameEventId.UNKNOWN) == kind);

    // --- making --------------------------------------------------------------

    void CreateBanner(EGameEventId kind)
    {
        if (BannersOf(kind).Count > 0 || GameEventScheduler.Instance.GetEventMachine(kind) is not { } machine)
            return;

        // A row that begins now is told before its machine is bound to it. The reset binds it, and tells again.
        if (machine.gameEvent is not { IsLive: true } row)
        {
            GameEventScheduler.Instance.Reset();
            return;
        }

        if (row.banner_order < 1 || machine is ContestGameEventMachineBase { JoinComponent.IsJoined: false })
            return;
        if (GameEventKinds.Find(kind)?.Declared.Banner is { } bannerClass)
            AddBanner(bannerClass);
    }

    void CreateBanner(MessageCreateEventBanner message)
    {
        var className = "WorldMapBanner_" + message.bannerClassName;
        if (message.bannerClassName.IsNullOrEmpty() || _banners.OfType<EventBanner>().Any(old => old.id == className))
            return;

        var classes = typeof(EventBanner).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(EventBanner)));
        if (classes.FirstOrDefault(type => type.Name == className) is { } bannerClass)
            AddBanner(bannerClass);
    }

    /// <summary>A banner that can't be made is left out; the map does without it.</summary>
    void AddBanner(Type bannerClass)
    {
        try
        {
            var banner = (Banner)Layout.Create(bannerClass, OBJ_LeftSide);
            if (bannerClass.GetCustomAttribute<WorldMapBannerAttribute>() is { } attribute)
                banner.Name = Path.GetFileName(attribute.address);
            if (banner.bannerOrder >= FirstOrderAtRight)
                banner.Object.SetParent(OBJ_RightSide, keepWorld: false);
            banner.Object.Rect!.Anchored = Vector2.Zero;
            _banners.Add(banner);
            SortBanners();
        }
        catch (Exception error)
        {
            Zemvora2Debug.LogWarning($"The banner {bannerClass.Name} can't be made: {error.Message}");
        }
    }

    // --- removing ------------------------------------------------------------

    void DestroyBanner(EGameEventId kind)
    {
        var leaving = BannersOf(kind);
        leaving.ForEach(Remove);
        if (leaving.Count > 0)
            SortBanners();
    }

    void DestroyAllBanners() => _banners.ToList().ForEach(Remove);

    void Remove(Banner banner)
    {
        banner.Dispose();
        _banners.Remove(banner);
        banner.Object.Destroy();
    }

    // --- stacking ------------------------------------------------------------

    static void SortBanners()
    {
        var stacks = ComponentManager
            .instance.GetComponents<WorldMapBannerOrderComponent, WorldMapBannerGameObjectComponent>()
            .Select(banner => (Order: banner.Item1.bannerOrder, View: banner.Item2.gameObject))
            .Where(banner => banner.View is { IsDestroyed: false })
            .OrderBy(banner => banner.Order)
            .GroupBy(banner => banner.Order > LastOrderOfFirstStack, banner => banner.View!.Rect!);
        foreach (var stack in stacks)
            Stack(stack);
    }

    static void Stack(IEnumerable<Rect> banners)
    {
        var top = 0f;
        foreach (var banner in banners)
        {
            banner.SetAnchoredPosY(top - banner.Height / 2);
            top -= banner.Height + BannerSpace;
        }
    }
}

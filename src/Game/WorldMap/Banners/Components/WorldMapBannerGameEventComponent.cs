using ServerStatics;
using Zemvora2;
using Zemvora2.WorldMapBanner;

namespace KZMComponent;

/// <summary>The event that a banner stands for, and how the banner hears of its changes.</summary>
public sealed class WorldMapBannerGameEventComponent : Component
{
    bool _initialized;

    public EGameEventId gameEventId { get; private set; }
    public Func<GameEventScheduler.EState, WorldMapBanner>? ChangeBanner { get; private set; }
    public GameEvent? gameEvent => GameEventScheduler.Instance.GetEventMachine(gameEventId)?.gameEvent;

    /// <summary>Only the first call counts.</summary>
    public void Init(EGameEventId kind, Func<GameEventScheduler.EState, WorldMapBanner> changeBanner)
    {
        if (_initialized)
            return;
        _initialized = true;
        gameEventId = kind;
        ChangeBanner = changeBanner;
    }

    public override void Dispose()
    {
        base.Dispose();
        ChangeBanner = null;
    }
}

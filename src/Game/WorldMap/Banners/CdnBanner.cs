namespace Zemvora2.WorldMapBanner;

/// <summary>A banner whose pictures come with the downloaded archive "icon".</summary>
public abstract class CdnBanner : GameEventBanner
{
    public override EGameEventId gameEventId => EGameEventId.UNKNOWN;
}

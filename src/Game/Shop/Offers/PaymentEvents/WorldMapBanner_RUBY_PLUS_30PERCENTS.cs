using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the rubies of the cash shop while they come with a bonus.</summary>
[WorldMapBanner("WorldMapBannerRubyPlus30Percents")]
public sealed partial class WorldMapBanner_RUBY_PLUS_30PERCENTS : GameEventBanner
{
    public override EGameEventId gameEventId => EGameEventId.RUBY_PLUS_30PERCENTS;

    public override GameEventBanner ChangeBanner(GameEventScheduler.EState state)
    {
        SDB_Icon.PlayAnimation("play_ruby30", forced: true);
        return this;
    }

    public override void OnButtonEvent(Button button) => PopupCashShop.Open(EItemType.RUBY);
}

using Zemvora2.ClientDatas;
using Zemvora2.StandIns;
using Zemvora2.WorldMapBanner;

namespace Zemvora2.Tests;

/// <summary>For tests that buy as the player does, through the store's sheet. A new player has 100 rubies and 5,000 coins.</summary>
public abstract class ShopTest : GameTest
{
    protected ShopTest() => FixPrices();

    protected static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);
    protected static long Coins => Me.Instance.GetMoney(EItemType.COIN);

    protected static StoreSheet Sheet()
    {
        Until(static () => SceneManager.FindFirst<StoreSheet>() is not null);
        return SceneManager.FindFirst<StoreSheet>()!;
    }

    /// <summary>Until the next start this is a build for players: a development build skips the store.</summary>
    protected static void UseStore() => SendPlatformMessages();

    protected static void PayWith(string button)
    {
        UseStore();
        Press(button);
        var sheet = Sheet();
        var offer = TopPopup;
        Press(sheet.BTN_storeBuy);
        Until(() => TopPopup != offer && TopPopup is not PopupRubyMinePurchase && !SimpleLoading.IsActive());
    }

    protected static PopupCashShop OpenShop(EItemType page)
    {
        PopupCashShop.Open(page);
        return Opened<PopupCashShop>();
    }

    protected static GameEventBanner? BannerOf(EGameEventId kind) =>
        SceneManager
            .FindFirst<WorldMapBannerUI>()!
            .Banners.OfType<GameEventBanner>()
            .FirstOrDefault(banner => banner.gameEventId == kind);

    protected static void PressBanner(EGameEventId kind)
    {
        Until(() => BannerOf(kind) is not null);
        Press(BannerOf(kind)!.GetInChildren<Button>()!);
    }
}

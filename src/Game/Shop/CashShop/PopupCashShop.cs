namespace Zemvora2;

/// <summary>Sells rubies for money, coins and hearts for rubies.</summary>
public sealed class PopupCashShop : KzmPopup
{
    public enum EShopState { NONE = 0, RUBY = 1, COIN = 2, HEART = 3 }

    /// <summary>Chooses the page to open on; call it in the creation callback.</summary>
    public void SetInfo(EShopState page) { }
}

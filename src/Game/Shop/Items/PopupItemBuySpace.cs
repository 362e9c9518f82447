namespace Zemvora2;

/// <summary>The item popup as the bar below the board opens it.</summary>
public sealed class PopupItemBuySpace : PopupItemBuyBase
{
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupItemBuySpace>(popup =>
            popup.SetInfo(EInGameItemType.CLICK_BLIV, ERandomBoxItemType.UNKNOWN, null)
        );
}

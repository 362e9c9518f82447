/*
 * Lays out one shared popup as either of two pages, taking positions and frame from _pages by
 * mode. SetInfo also marks the page as seen in the event's local cache, which Co_ShowOnce reads
 * before it decides to open the popup.
 */
namespace Zemvora2;

/// <summary>One page on making candy, or on packing the box.</summary>
public sealed partial class PopupCandyFactoryTuto : KzmPopup
{
    public enum EMode
    {
        NONE,
        MAKE,
        PACK,
    }

    sealed record Page(float BackgroundY, int Frame, float Bottom, float ButtonY);

    static readonly Dictionary<EMode, Page> _pages = new()
    {
        [EMode.MAKE] = new(BackgroundY: 0, Frame: 0, Bottom: -225, ButtonY: -282),
        [EMode.PACK] = new(BackgroundY: 40, Frame: 1, Bottom: -360, ButtonY: -415),
    };

    static GameEventLocalCacheComponent? Cache => GameEventMachine_CANDY_FACTORY.Current?.LocalCacheComponent;

    public static IWait Show(EMode mode) =>
        PopupManager.Instance.ShowUntilClosed<PopupCandyFactoryTuto>(popup => popup.SetInfo(mode));

    /// <summary>Shows the page unless the player has seen it in this season.</summary>
    public static IEnumerator Co_ShowOnce(EMode mode)
    {
        // Without a current machine the result is null, not false, so nothing opens. With a
        // machine but no event row, Get returns the missing value false and the page opens each
        // time.
        if (Cache?.Get(mode.ToString(), missing: false) == false)
            yield return Show(mode);
    }

    public void SetInfo(EMode mode)
    {
        if (!_pages.TryGetValue(mode, out var page))
        {
            Zemvora2Debug.LogError("[ PopupCandyFactoryTuto.SetInfo ] mode error.");
            return;
        }
        IMG_bg.Object.Parent!.Rect!.SetAnchoredPositionY(page.BackgroundY);
        ABC_tuto.GotoAndStop(page.Frame);
        IMG_bg.Object.Rect!.SetOffsetBottom(page.Bottom);
        BTN_ok.Object.Rect!.SetAnchoredPositionY(page.ButtonY);
        TXT_desc.Text = $"POPUP_CANDY_FACTORY_TUTO_{mode}".Locale();
        // Marked when drawn, not when closed, so a page opened directly through Show counts as
        // seen too.
        Cache?.Set(mode.ToString(), true);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_ok)
            Exit();
    }

    [GallerySample]
    internal static void ShowSample() => Show(EMode.PACK);
}

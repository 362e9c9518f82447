namespace Zemvora2;

/// <summary>Stands above the ruby mine's offer while it is bought, so that nothing closes it.</summary>
public sealed partial class PopupRubyMinePurchaseWaiting : KzmPopup
{
    protected override void PrevOpen() => isBackButtonUsable = false;
}

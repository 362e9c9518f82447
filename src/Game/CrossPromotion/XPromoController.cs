namespace Zemvora2;

/// <summary>Tells players of the maker's other games. There are none on a desktop, so it has nothing to offer.</summary>
public sealed class XPromoController : BaseController
{
    public bool IsActivated => false;

    public override void InitializeController() { }

    public override void FinalizeController() { }
}

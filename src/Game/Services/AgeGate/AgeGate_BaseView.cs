using KzmAgeGate.Core;
using Zemvora2;

namespace KzmAgeGate.View;

public abstract class AgeGate_BaseView : KzmUI
{
    protected static AgeGateManager Gate => AgeGateManager.Instance;

    /// <summary>True when it took the key.</summary>
    public virtual bool OnBackButton() => false;
}

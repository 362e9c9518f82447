namespace Zemvora2;

/// <summary>The base of every view that is no popup: bars, cells, screens, banners. Its layout lies beside its class.</summary>
public abstract class KzmUI : Behaviour, IClickListener
{
    public virtual void OnButtonEvent(Button button) { }

    public virtual void OnToggleEvent(Toggle toggle) { }
}

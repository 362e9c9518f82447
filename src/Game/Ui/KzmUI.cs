namespace Zemvora2;

/// <summary>A view whose fields are filled from a layout.</summary>
public interface IAssignable;

/// <summary>The base of every view that is no popup: bars, cells, screens, banners. Its layout lies beside its class.</summary>
public abstract class KzmUI : Behaviour, IAssignable, IKzmClickEventable
{
    public virtual void OnButtonEvent(Button button) { }

    public virtual void OnToggleEvent(Toggle toggle) { }
}

namespace KzmPopupManager;

public enum EState
{
    UNKNOWN,
    OPENED,
    CLOSED,
}

/// <summary>Published when a popup has opened and when it has closed, with the popup's own table of parameters.</summary>
public sealed record Message(Type ClassType, Hashtable Param, EState State);

public interface IPopupEventListener
{
    void OnCreatePopup(Type popup);
    void OnDestroyPopup(Type popup);
}

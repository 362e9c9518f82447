namespace Zemvora2;

/// <summary>Something that lives beside all scenes and hears of what goes on in them.</summary>
public interface IController
{
    string controllerId { get; }
    void InitializeController();
    void FinalizeController();
}

/// <summary>Hears when the player comes to the world map and leaves it.</summary>
public interface ILobbyUpdatable
{
    void OnEnterLobby();
    void OnLeaveLobby();
}

/// <summary>Hears how the stages go.</summary>
public interface IGamePlay
{
    void OnStartGame();
    void OnFailedGame();
    void OnClearedGame(bool isFirstClear);
}

/// <summary>Hears when the window is minimised and restored.</summary>
public interface IFocusUpdatable
{
    /// <summary>With the seconds that the player was away.</summary>
    void OnEnterFocus(float inElapsedTime);
    void OnLeaveFocus();
}

public interface IUpdatablePerSecond
{
    void OnNewSecond();
}

/// <summary>Something that ends at a time it knows: it is told so every second until it says that it has expired.</summary>
public interface IExpirable
{
    bool IsExpired { get; }
    void OnExpired();
}

/// <summary>Hears of each new day or, when the month changes too, of the new month instead.</summary>
public interface IDailyUpdatable
{
    void OnNewDay();
    void OnNewMonth();
}

public abstract class BaseController : IController, ILobbyUpdatable
{
    public string controllerId => GetType().FullName!;

    public abstract void InitializeController();
    public abstract void FinalizeController();

    public virtual void OnEnterLobby() { }

    public virtual void OnLeaveLobby() { }
}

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

public abstract class BaseController : IController, ILobbyUpdatable
{
    public string controllerId => GetType().FullName!;

    public abstract void InitializeController();
    public abstract void FinalizeController();

    public virtual void OnEnterLobby() { }

    public virtual void OnLeaveLobby() { }
}

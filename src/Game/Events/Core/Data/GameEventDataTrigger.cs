namespace KZMGameEventMachine;

/// <summary>Acts when a value of a <see cref="GameEventData"/> was set.</summary>
public abstract class GameEventDataTrigger
{
    public abstract bool CheckTrigger(GameEventData data, string key);

    public abstract void DoAction(GameEventData data);

    public abstract void Refresh();
}

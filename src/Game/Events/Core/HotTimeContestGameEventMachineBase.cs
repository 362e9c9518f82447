namespace KZMGameEventMachine;

/// <summary>A time in which a contest gives more.</summary>
public abstract class HotTimeContestGameEventMachineBase : BaseGameEventMachine
{
    public float mulitple => gameEvent?.ETCJson.TryGet("multiple", out var times) == true ? times.AsFloat : 1;

    /// <summary>The contest that it belongs to.</summary>
    public Zemvora2.EGameEventId OwnerEventId => (Zemvora2.EGameEventId)(gameEvent?.ETCJson["owner"].AsInt ?? 0);
}

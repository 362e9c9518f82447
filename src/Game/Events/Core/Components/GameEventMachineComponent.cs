using KZMComponent;

namespace KZMGameEventMachine;

/// <summary>Leads from a machine's components back to the machine.</summary>
public sealed class GameEventMachineComponent : Component
{
    public BaseGameEventMachine? gameEventMachine { get; set; }

    public void SetGameEventMachine(BaseGameEventMachine machine) => gameEventMachine = machine;

    public override void Dispose()
    {
        base.Dispose();
        gameEventMachine = null;
    }
}

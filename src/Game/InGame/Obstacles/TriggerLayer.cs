namespace Zemvora2;

/// <summary>Owns the triggers of the played stage: warps, end points, protectors.</summary>
public sealed class TriggerLayer : Behaviour
{
    public bool IsTriggerRunnigOneMore => false;

    public void Init(GameEngine engine) { }
    public void CreateTriggers() { }
    public void ResetHandler() { }
    public void Clear() { }
    public bool CanBlockSideMove(int index) => true;
    public Trigger? FindTrigger(ETriggerType kind, int index) => null;
    public List<int>? GetTriggerIndexes(ETriggerType kind) => null;
}

/// <summary>The view of a trigger.</summary>
public class Trigger : TileObject
{
    public new TriggerData? Data { get => base.Data as TriggerData; set => base.Data = value; }
    public override void DrawItem() { }
}

namespace Zemvora2.InGame.Handlers.Triggers;

/// <summary>Through both ends of a warp blocks go straight. The rules of gravity carry them.</summary>
public sealed class WarpHandler : TriggerHandler
{
    public override EAttributeType AttributeType => EAttributeType.BlockCanNotMoveSide;

    public override bool IsExist() => true;

    public Trigger? FindTrigger(ETriggerType kind, int index) =>
        triggers.Find(trigger => trigger.Type == kind && trigger.Index == index);
}

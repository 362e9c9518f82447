namespace Zemvora2.InGame.Handlers.Triggers;

/// <summary>Knows the triggers of one kind, and what they mean for the blocks on their cells.</summary>
public abstract class TriggerHandler : Handler
{
    [Flags]
    public enum EAttributeType
    {
        None = 0,
        BlockCanNotMoveSide = 1,
    }

    protected readonly List<Trigger> triggers = [];

    public virtual EAttributeType AttributeType => EAttributeType.None;

    public bool HasAttribute(EAttributeType check) => (AttributeType & check) == check;

    public void SetTrigger(Trigger trigger) => triggers.Add(trigger);

    public Trigger? FindByIndex(int index) => triggers.Find(trigger => trigger.Index == index);

    public bool IsExist(int index) => FindByIndex(index) is not null;
}

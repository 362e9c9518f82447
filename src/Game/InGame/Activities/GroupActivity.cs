/*
 * Keeps the activities in one list; StartAction starts them in the order added, and the inherited
 * ActionComplete counts their ends up to TotalCount.
 */
namespace Zemvora2.InGame;

/// <summary>Activities that all start at once.</summary>
public sealed class GroupActivity : BaseGroupActivity
{
    readonly List<BaseActivity> _activities = [];

    protected override int TotalCount => _activities.Count;

    public override void AddActor(TileObject? actor, BaseActivity activity)
    {
        base.AddActor(actor, activity);
        _activities.Add(activity);
    }

    public override void StartAction()
    {
        // An empty group has nobody to report an end, so WaitForAction would never finish.
        isComplete |= _activities.Count == 0;
        foreach (var activity in _activities)
            activity.Start();
    }

    public override void Clear()
    {
        base.Clear();
        _activities.Clear();
    }
}

/*
 * Keeps a queue for each chain, found by GroupID. StartAction starts the head of each; an activity
 * that ends calls ActionComplete, which starts the next of its queue or, when that is empty, lets
 * the base class count and check for the end. With chains of two and three activities the group is
 * complete at the fifth end.
 */
namespace Zemvora2.InGame;

/// <summary>Chains of activities: those of one actor run one after another, the actors side by side.</summary>
public sealed class GroupChainActivity : BaseGroupActivity
{
    readonly List<TileObject?> _actors = [];
    readonly OrderedDictionary<int, Queue<BaseActivity>> _chains = [];
    int _totalCount;

    protected override int TotalCount => _totalCount;

    public int GetTotalActivityCount() => _totalCount;

    /// <summary>
    /// Searches by the cell the actors have now, not by the order of adding; null also when the
    /// first match is no T.
    /// </summary>
    public T? GetActor<T>(int index)
        where T : TileObject => _actors.Find(actor => actor?.Index == index) as T;

    public override void AddActor(TileObject? actor, BaseActivity activity) => AddActor(actor, [activity]);

    /// <summary>Each call makes a chain of its own, also for an actor that has one.</summary>
    public override void AddActor(TileObject? actor, BaseActivity?[] activities)
    {
        _actors.Add(actor);
        var chain = new Queue<BaseActivity>(activities.OfType<BaseActivity>());
        foreach (var activity in chain)
        {
            // Must be the base version: the override for one activity would call this method again
            // without end.
            base.AddActor(actor, activity);
            activity.GroupID = _actors.Count - 1;
        }
        _totalCount += chain.Count;
        if (chain.Count > 0)
            _chains[_actors.Count - 1] = chain;
    }

    public override void StartAction()
    {
        isComplete |= _chains.Count == 0;
        foreach (var chain in _chains.Values)
            if (chain.TryDequeue(out var first))
                first.Start();
    }

    protected override void ActionComplete(BaseActivity activity)
    {
        if (!_chains[activity.GroupID].TryDequeue(out var next))
        {
            base.ActionComplete(activity);
            return;
        }
        // Needs no check for the end, as next has yet to run.
        CompleteActionCount++;
        next.Start();
    }

    public override void Clear()
    {
        base.Clear();
        _chains.Clear();
        _totalCount = 0;
    }
}

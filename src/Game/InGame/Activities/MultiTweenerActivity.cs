/*
 * Acts as a single activity: SetObject hands the actor on to the parts, OnRunning starts them all,
 * and the last one to end calls NextState. Parts must be added before SetObject to get the actor
 * from it.
 */
namespace Zemvora2.InGame;

/// <summary>Several tweens of one actor side by side.</summary>
public sealed class MultiTweenerActivity(params TweenerActivity[] parts) : TweenerActivity
{
    readonly List<TweenerActivity> _parts = [.. parts];
    int _completeCount;

    public void AddActivity(TweenerActivity part)
    {
        if (!_parts.Contains(part))
            _parts.Add(part);
    }

    public override void SetObject(TileObject? actor)
    {
        base.SetObject(actor);
        foreach (var part in _parts)
            part.SetObject(actor);
    }

    protected override bool OnRunning()
    {
        foreach (var part in _parts)
        {
            // Set before Start, since a part may end within it; a callback that the part had is
            // replaced.
            part.OnComplete = CountPart;
            part.Start();
        }
        return _parts.Count == 0;
    }

    void CountPart(BaseActivity part)
    {
        _completeCount++;
        if (_completeCount == _parts.Count)
            NextState();
    }
}

/*
 * Plays states named by the snowman's present hit points, which are read from its obstacle at each
 * play. SetInfo gives that obstacle and must come first. The clip's marks tell the owner that a
 * move starts, or that the snowman goes, and then destroy the obstacle.
 */
namespace Zemvora2;

/// <summary>A snowman that wanders and melts with its hit points.</summary>
public sealed class SnowmanAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        _idle,
        _hit,
        _move,
    }

    const double ParticleSeconds = 2;

    Obstacle? _parent;

    /// <summary>
    /// A null view keeps the one before.
    /// </summary>
    public void SetInfo(Obstacle? parentView) => _parent = parentView ?? _parent;

    /// <summary>Without a view it only calls the owner of the play before.</summary>
    public void PlayAnimation(string? name, Action? callback = null)
    {
        if (!_parent.Exists())
            _callback?.Invoke();
        else
            Play($"LV{_parent.HpValue}{(name.IsNullOrEmpty() ? nameof(EAnimation._idle) : name)}", callback);
    }

    public void StartIdleAnimation()
    {
        // Checked here too, since PlayAnimation without a view would call the kept callback.
        if (_parent.Exists())
            PlayAnimation(nameof(EAnimation._idle));
    }

    public void DisplayMoveParticle()
    {
        if (Animator?.Slot("fx_move")?.Object is not { } particle)
            return;
        particle.SetActive(true);
        DelayedCall.Do(ParticleSeconds, () => particle.SetActive(false));
    }

    public void OnMoveStart() => _callback?.Invoke();

    public void OnRemoveObject()
    {
        // Called before Destroy, so the owner hears of it while the obstacle is still there.
        _callback?.Invoke();
        _parent?.Destroy();
    }

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(OnMoveStart) => OnMoveStart,
            nameof(OnRemoveObject) => OnRemoveObject,
            _ => null,
        };
}

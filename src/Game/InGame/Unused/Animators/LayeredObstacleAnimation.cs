/*
 * Plays an idle or removal state for the hit points left, with prefixes from the subclass. A
 * removal state also lowers the points, so the next idle shows one layer less. The clip's
 * RemoveObject mark destroys the obstacle.
 */
namespace Zemvora2;

/// <summary>An obstacle that loses a layer at each hit. Its states are a prefix and the hit points.</summary>
public abstract class LayeredObstacleAnimation : ObjectAnimation
{
    int _currentHp;
    Obstacle? _parent;

    protected abstract string IdlePrefix { get; }
    protected abstract string RemovalPrefix { get; }

    public void SetDefaultAnimation(int hp, Obstacle? parentView)
    {
        (_currentHp, _parent) = (hp, parentView);
        StartIdleAnimation();
    }

    public void PlayAnimation(string name, bool isRemove = false)
    {
        // A removal ignores the name and plays the last layer's state.
        var state = isRemove ? RemovalPrefix + 1 : name;
        // Jelly_explode_3 splits into Jelly, explode and 3, which leaves 2 points.
        if (Play(state) && state.Contains(RemovalPrefix))
            _currentHp = state.Split('_')[2].ToInt() - 1;
    }

    public void StartIdleAnimation() => PlayAnimation(IdlePrefix + _currentHp);

    public void RemoveObject() => _parent?.Destroy();

    protected override Action? OperationOf(string moment) => moment == nameof(RemoveObject) ? RemoveObject : null;
}

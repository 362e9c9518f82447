/*
 * Shows a bubble tile at rest, with or without its bubble, and plays other states by name.
 * SetDefaultAnimation starts it without one. When the clip marks RemoveObject, the tile given
 * there is released.
 */
namespace Zemvora2;

/// <summary>A tile that blows bubbles.</summary>
public sealed class BubbleCreatorAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        bubble_object_idle_small,
        bubble_object_idle_,
        bubble_object_create,
        bubble_object_explode,
    }

    Board? _parent;

    public int CurrentHp { get; private set; }

    public void SetDefaultAnimation(int hp, Board? parentTile)
    {
        (CurrentHp, _parent) = (hp, parentTile);
        StartBubbleOffIdleAnimation();
    }

    public void PlayAnimation(string name) => Play(name);

    /// <summary>
    /// The drawn number completes the state's name, as in bubble_object_idle_1, so that tiles at
    /// rest can differ.
    /// </summary>
    public void StartBubbleOnIdleAnimation() => Play(nameof(EAnimation.bubble_object_idle_) + Rand.Looks.Range(1, 3));

    public void StartBubbleOffIdleAnimation() => Play(nameof(EAnimation.bubble_object_idle_small));

    public void RemoveObject() => _parent?.Release();

    protected override Action? OperationOf(string moment) => moment == nameof(RemoveObject) ? RemoveObject : null;
}

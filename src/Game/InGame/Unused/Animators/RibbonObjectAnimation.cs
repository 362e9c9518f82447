/*
 * Shows a bow at rest or a piece of its road, depending on the shape, and plays other states by
 * their full names. A callback given to a play is called when the clip marks RemoveObject, just
 * before the parent is destroyed. PlayExplodeSound is the other mark it answers.
 */
namespace Zemvora2;

/// <summary>A bow and the ribbon on which it travels.</summary>
public sealed class RibbonObjectAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        ani_Ribbon_object_idle,
        ani_Ribbon_object_road_,
        ani_Ribbon_object_move,
        ani_Ribbon_object_explode,
        ani_Ribbon_object_change_1,
        ani_Ribbon_object_change_2,
        ani_Ribbon_object_remove,
    }

    SceneObject? _parent;
    int _currentShape;

    public void SetDefaultAnimation(SceneObject? parentObject, int shape)
    {
        (_parent, _currentShape) = (parentObject, shape);
        StartIdleAnimation();
    }

    public void PlayAnimation(string name, Action? callback = null) => Play(name, callback);

    /// <summary>
    /// Shape 0 gives the bow's idle state, and shape 2 gives ani_Ribbon_object_road_2.
    /// </summary>
    public void StartIdleAnimation() =>
        Play(
            _currentShape < 1
                ? nameof(EAnimation.ani_Ribbon_object_idle)
                : nameof(EAnimation.ani_Ribbon_object_road_) + _currentShape
        );

    /// <summary>
    /// Does nothing once the parent is gone; otherwise the owner is called while the parent still
    /// exists.
    /// </summary>
    public void RemoveObject() => Remove(_parent);

    public void PlayExplodeSound() => SoundManager.Instance.Play("SE_Dirt", Sounds);

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(RemoveObject) => RemoveObject,
            nameof(PlayExplodeSound) => PlayExplodeSound,
            _ => null,
        };
}

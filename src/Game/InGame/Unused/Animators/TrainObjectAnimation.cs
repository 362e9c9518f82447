/*
 * Plays the animations of one train part, whose state names are put together from a stored shape
 * and direction. SetDefaultAnimation has to come first, since it fills both and the parent that
 * RemoveObject later hands to Remove.
 */
namespace Zemvora2;

/// <summary>An engine or a wagon, seen from the front, the side or the back.</summary>
public sealed class TrainObjectAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        head_,
        f_,
        s_,
        b_,
        idle,
        dam,
        go,
        skill,
    }

    SceneObject? _parent;
    string _currentShape = "",
        _currentDir = "";

    public void SetDefaultAnimation(SceneObject? parentObject, string shape, string dir)
    {
        (_parent, _currentShape, _currentDir) = (parentObject, shape, dir);
        StartIdleAnimation();
    }

    /// <summary>
    /// The new direction shows only from the next PlayAnimation on. The flip multiplies the scale,
    /// so a second flip turns the picture back.
    /// </summary>
    public void SetStatus(string dir, bool isFlip)
    {
        _currentDir = dir;
        if (isFlip)
            Object.Scale *= new Vector2(-1, 1);
    }

    /// <summary>
    /// Shape "head_", direction "s_" and name "idle" give "ani_Train_head_s_idle".
    /// </summary>
    public void PlayAnimation(string name, Action? callback = null) =>
        Play($"ani_Train_{_currentShape}{_currentDir}{name}", callback);

    public void StartIdleAnimation() => PlayAnimation(nameof(EAnimation.idle));

    public void RemoveObject() => Remove(_parent);

    protected override Action? OperationOf(string moment) => moment == nameof(RemoveObject) ? RemoveObject : null;
}

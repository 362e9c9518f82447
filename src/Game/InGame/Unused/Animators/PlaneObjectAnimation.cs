namespace Zemvora2;

/// <summary>A paper plane, seen from the front or the side.</summary>
public sealed class PlaneObjectAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        f_,
        s_,
        idle,
        go,
    }

    public SceneObject? ParentObject { get; private set; }

    public void SetDefaultAnimation(SceneObject? parentObject)
    {
        ParentObject = parentObject;
        PlayAnimation($"{EAnimation.f_}{EAnimation.idle}");
    }

    /// <summary>A flip turns it round from where it looks now; without one it looks to the right.</summary>
    public void PlayAnimation(string name, bool isFlip = false, Action? callback = null)
    {
        if (Play("ani_Plane_" + name, callback))
            Object.Scale = Object.Scale with { X = isFlip ? -Object.Scale.X : Math.Abs(Object.Scale.X) };
    }
}

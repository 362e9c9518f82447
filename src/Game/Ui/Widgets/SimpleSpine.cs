namespace Zemvora2.Common;

/// <summary>Plays a figure once or for ever, with a callback at its end or hiding it then.</summary>
[Control("Track", Prefix = "SSP SPN", With = "Figure")]
public sealed class SimpleSpine : Behaviour
{
    Figure? _figure;

    public Figure Skeleton => _figure ??= Object.GetOrAdd<Figure>();

    /// <summary>The figure when it stands in a layout, and when it stands in the world.</summary>
    public Figure? SkeletonGraphic => RectTransform is null ? null : Skeleton;
    public Figure? SkeletonAnimation => RectTransform is null ? Skeleton : null;
    public Rect? RectTransform => Object.Rect;

    public void PlayAnimation(string animationName, bool loop)
    {
        if (IsOff() || animationName.Length == 0)
            return;
        Play(animationName, loop ? 0 : 1, null);
    }

    /// <summary>On an object that is off nothing plays, and nothing calls back: don't wait on it.</summary>
    public void PlayAnimation(string animationName, Action inCallback)
    {
        if (IsOff() || animationName.Length == 0)
            return;
        Play(animationName, 1, inCallback);
    }

    public void PlayAnimationAndHide(string animationName)
    {
        if (animationName.Length == 0)
            return;
        Object.SetActive(true);
        Play(animationName, 1, () => Object.SetActive(false));
    }

    /// <summary>A callback waits for the next end of a run, also when another animation has taken over.</summary>
    void Play(string animation, int plays, Action? done)
    {
        if (done is not null)
            Skeleton.Event += Listen;
        Skeleton.Play(animation, plays);

        void Listen(Figure figure, string name)
        {
            if (name != DBEvent.COMPLETE)
                return;
            figure.Event -= Listen;
            done();
        }
    }

    bool IsOff()
    {
        if (Object.IsActive)
            return false;
        Log.Warning($"[SimpleSpine.PlayAnimation] 오브젝트가 꺼진 상태에서는 동작하지 않습니다.\n{Name}");
        return true;
    }
}

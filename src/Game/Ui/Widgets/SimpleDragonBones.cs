namespace Zemvora2.Common;

/// <summary>Plays a figure in a view and reports by name which animation has ended.</summary>
[Control("SimpleFigure", Prefix = "SDB", With = "Figure")]
public sealed class SimpleDragonBones : Behaviour
{
    Figure? _figure;

    /// <summary>An animation has run all its plays; one that goes on for ever never comes here.</summary>
    public event Action<string>? OnAnimationComplete;

    public Figure Armature => _figure ??= Object.GetOrAdd<Figure>();
    public Rect RectTransform => Object.AddRect();
    public bool IsPlaying => Armature.IsPlaying;
    public string LastAnimationName => Armature.LastAnimation;

    protected override void OnCreate() =>
        Armature.Event += (figure, name) =>
        {
            if (name == "complete")
                OnAnimationComplete?.Invoke(figure.LastAnimation);
        };

    /// <summary>A running animation starts again only when forced.</summary>
    public void PlayAnimation(string animationName, bool forced = false)
    {
        if (forced || !IsPlaying || LastAnimationName != animationName)
            Armature.Play(animationName);
    }

    public void StopAnimation(string animationName) => Armature.Stop(animationName);
}

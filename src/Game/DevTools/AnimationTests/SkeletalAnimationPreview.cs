namespace Zemvora2.DevTools;

/// <summary>Holds a figure while it is previewed. It begins empty, whatever was put below it.</summary>
public sealed class SkeletalAnimationPreview : Behaviour
{
    public static SkeletalAnimationPreview CreatePreviewObject() =>
        new SceneObject("PREVIEW(DO_NOT_ADD_CHILD)").Add<SkeletalAnimationPreview>();

    protected override void OnCreate()
    {
        foreach (var child in Object.Children.ToArray())
            child.Destroy();
    }
}

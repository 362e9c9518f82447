namespace Zemvora2;

/// <summary>A part of a bar once more, below another parent: it lies exactly over its model and shows what that shows.</summary>
sealed class BarCopy(SceneObject original, SceneObject parent)
{
    public SceneObject Object { get; } = Layout.Copy(original, parent);

    public void Show()
    {
        Mirror(original, Object);
        Object.SetActive(true);
        Object.Scale = original.WorldScale / parent.WorldScale;
        Layout.Arrange(Object);
        Object.WorldPosition2 = original.WorldPosition2;
    }

    static void Mirror(SceneObject from, SceneObject to)
    {
        to.SetActive(from.ActiveSelf);
        if (from.Get<Label>() is { } label)
            to.Get<Label>()!.Text = label.Text;
        if (from.Get<AbcSprites>() is { } frames)
            to.Get<AbcSprites>()!.GotoAndStop(frames.currentLabel);
        if (from.Get<Figure>() is not null)
            return; // its children are its own parts
        foreach (var (child, twin) in from.Children.Zip(to.Children))
            Mirror(child, twin);
    }
}

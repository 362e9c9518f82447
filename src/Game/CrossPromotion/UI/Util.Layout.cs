namespace CrossPromotion;

// Finding and placing the parts of a screen.
public static partial class Util
{
    /// <summary>Puts an icon and a text side by side around a middle; either may be missing.</summary>
    public static void FitIconTextPositionX(Image? icon, Label? text, float centerX, float gap)
    {
        var iconWidth = icon is null ? 0 : icon.Object.Rect!.Width * icon.Object.Scale.X;
        var textWidth = text?.PreferredSize.X ?? 0;
        if (iconWidth == 0 || textWidth == 0)
        {
            SetX(iconWidth == 0 ? text : icon, centerX);
            return;
        }
        var left = centerX - (iconWidth + textWidth + gap) / 2;
        StartAt(icon!, left);
        StartAt(text!, left + iconWidth + gap);

        static void StartAt(Behaviour part, float x)
        {
            var y = part.Object.Position2.Y;
            part.Object.Rect!.Pivot = new(0, 0.5f);
            part.Object.Position2 = new(x, y);
        }
    }

    static void SetX(Behaviour? part, float x) => part?.Object.Position2 = part.Object.Position2 with { X = x };

    public static SceneObject? GetChildWith(Behaviour part, string name) => ShearchChildWith(part.Object, name);

    /// <summary>Depth first, beginning with the root itself.</summary>
    public static SceneObject? ShearchChildWith(SceneObject root, string name) =>
        root.Name == name
            ? root
            : root
                .Children.Select(child => ShearchChildWith(child, name))
                .FirstOrDefault(static found => found is not null);
}

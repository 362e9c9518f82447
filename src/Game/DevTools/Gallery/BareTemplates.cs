using System.Reflection;

namespace Zemvora2;

/// <summary>Some popups are a layout and no more, and nothing in the game fills them. For the gallery their blanks get stand-ins.</summary>
static class BareTemplates
{
    const string SamplePicture = "icon_gift";
    const float SampleScale = 2;

    /// <summary>By a part of the label's name; the first that fits.</summary>
    static readonly (string NamePart, string Text)[] _texts =
    [
        ("txtPre", ""),
        ("txtPost", ""),
        ("Error", ""),
        ("Other", ""),
        ("Title", "Title"),
        ("Name", "Sunny"),
        ("Time", "02:15:30"),
        ("Date", "12-24"),
        ("CouponNum", "1234-5678-9012"),
        ("Content", "The message stands here."),
        ("Desc", "The message stands here."),
        ("", "24"),
    ];

    /// <summary>It does nothing when it opens, and nothing when it is pressed.</summary>
    public static bool IsBare(Type popup) =>
        popup.BaseType == typeof(KzmPopup)
        && popup
            .GetMethods(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
            )
            .All(static method => method.GetBaseDefinition().DeclaringType != typeof(KzmPopup));

    public static void Fill(KzmPopup popup)
    {
        foreach (var node in popup.Object.Tree().ToList())
        {
            if (node.Get<Label>() is { Text: "" or "..." } label && node.Get<Button>() is null)
                label.Text = Array.Find(_texts, sample => node.Name.Contains(sample.NamePart)).Text;
            if (IsEmptyContainer(node))
                ShowPictureIn(node);
        }
    }

    static bool IsEmptyContainer(SceneObject node) =>
        node.Name.StartsWith("OBJ_") && node.Name.EndsWith("Container") && node.Children.Count == 0;

    static void ShowPictureIn(SceneObject container)
    {
        var picture = new SceneObject("Sample", container).Add<Image>();
        picture.Sprite = Assets.Sprite(SamplePicture);
        picture.SetNativeSize();
        picture.Object.SetScale(SampleScale);
    }
}

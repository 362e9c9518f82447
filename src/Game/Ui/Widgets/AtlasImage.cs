namespace Zemvora2;

/// <summary>The ways in which a picture can be drawn.</summary>
public enum Material
{
    Default,
    Grey,
}

/// <summary>A picture chosen by name, with another one for names that the content lacks.</summary>
[Control("Atlas", Prefix = "AIMG", With = "Image")]
public sealed class AtlasImage : Behaviour
{
    Image? _image;

    public Image Image => _image ??= Object.GetOrAdd<Image>();

    public Material Material
    {
        get => Image.IsGrey ? Material.Grey : Material.Default;
        set => Image.IsGrey = value == Material.Grey;
    }

    public Sprite? GetSprite(string name) => Assets.FindSprite(name);

    /// <summary>maintainSize: the picture fits into the room there is; else it brings its own size.</summary>
    public void SetSprite(string spriteName, string defaultSprite = "", bool maintainSize = false)
    {
        Image.Sprite = GetSprite(spriteName) ?? GetSprite(defaultSprite) ?? Assets.Sprite(spriteName);
        if (!maintainSize)
            SetNativeSize();
    }

    public void SetNativeSize() => Image.SetNativeSize();
}

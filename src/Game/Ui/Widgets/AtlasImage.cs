namespace Zemvora2;

/// <summary>A picture chosen by name, with another one for names that the content lacks.</summary>
[Control("Atlas", Prefix = "AIMG", With = "Image")]
public sealed class AtlasImage : Behaviour
{
    Image? _image;

    public Image Image => _image ??= Object.GetOrAdd<Image>();

    /// <summary>maintainSize: the picture fits into the room there is; else it brings its own size.</summary>
    public void SetSprite(string spriteName, string defaultSprite = "", bool maintainSize = false)
    {
        Image.Sprite = Assets.FindSprite(spriteName) ?? Assets.FindSprite(defaultSprite) ?? Assets.Sprite(spriteName);
        if (!maintainSize)
            SetNativeSize();
    }

    public void SetNativeSize() => Image.SetNativeSize();
}

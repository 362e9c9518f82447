namespace Zemvora2;

/// <summary>A picture from the web in a layout. It can't be seen while it loads.</summary>
[Control("WebImage", Prefix = "UMG", With = "Image")]
public sealed class UrlImageUI : BaseUrlImage
{
    /// <summary>Lets each picture bring its own size.</summary>
    [Word("nativeSize")]
    public bool HasNativeSize { get; set; }

    Image Image => field ??= Object.GetOrAdd<Image>();

    protected override void Init() => _defaultSprite ??= Image.Sprite;

    protected override void ShowLoading() => Image.Color = Color.White.WithAlpha(0);

    protected override void LinkSprite(Sprite? sprite)
    {
        Image.Sprite = sprite;
        Image.Color = Color.White.WithAlpha(sprite is null ? 0 : 1);
        if (HasNativeSize)
            Image.SetNativeSize();
    }
}

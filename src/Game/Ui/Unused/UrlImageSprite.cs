namespace Zemvora2;

/// <summary>A picture from the web in the world, outside of layouts.</summary>
public sealed class UrlImageSprite : BaseUrlImage
{
    SpriteView View => field ??= Object.GetOrAdd<SpriteView>();

    protected override void Init() => _defaultSprite ??= View.Sprite;

    protected override void LinkSprite(Sprite? sprite) => View.Sprite = sprite;
}

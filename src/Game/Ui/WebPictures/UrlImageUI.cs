using KZMFramework;

namespace Zemvora2;

/// <summary>Shows a picture from the web; until it is here nothing, and without one the picture of its layout.</summary>
[Control("WebImage", Prefix = "UMG", With = "Image")]
public sealed class UrlImageUI : Behaviour
{
    Image _image = null!;
    Sprite? _default;
    string _url = "",
        _borrowed = "";

    /// <summary>Lets each picture bring its own size.</summary>
    [Word("nativeSize")]
    public bool HasNativeSize { get; set; }

    /// <summary>True when a picture came.</summary>
    public event Action<bool>? FinishedCallback;

    protected override void OnCreate()
    {
        _image = Get<Image>()!;
        _default ??= _image.Sprite;
    }

    protected override void OnDestroy() => GiveBack();

    /// <summary>The picture may have failed to come while the window was away.</summary>
    protected override void OnAway(bool away)
    {
        if (!away && _url.Length > 0 && _borrowed.Length == 0)
            SetImage(_url);
    }

    public void SetDefaultSprite(Sprite inSprite) => _default = inSprite;

    /// <summary>An address of the web, or the name of a picture of the game.</summary>
    public void SetImage(string? url)
    {
        GiveBack();
        _url = "";
        if (string.IsNullOrEmpty(url))
        {
            Show(_default);
            return;
        }
        if (!url.StartsWith("http", StringComparison.Ordinal))
        {
            Show(Assets.FindSprite(Path.GetFileNameWithoutExtension(url)) ?? _default);
            FinishedCallback?.Invoke(false);
            return;
        }
        _url = url;
        _image.Alpha = 0;
        UrlImageLoader.Instance.GetImage(url, this, Receive);
    }

    void Receive(string url, Sprite? picture)
    {
        if (url != _url || _borrowed == url)
        {
            if (picture is not null)
                UrlImageLoader.Instance.ReturnToPool(url);
        }
        else
        {
            if (picture is not null)
                _borrowed = url;
            Show(picture ?? _default);
        }
        FinishedCallback?.Invoke(picture is not null);
    }

    void Show(Sprite? sprite)
    {
        _image.Sprite = sprite;
        _image.Alpha = sprite is null ? 0 : 1;
        if (HasNativeSize)
            _image.SetNativeSize();
    }

    void GiveBack()
    {
        if (_borrowed.Length > 0)
            UrlImageLoader.Instance.ReturnToPool(_borrowed);
        _borrowed = "";
    }
}

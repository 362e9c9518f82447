using KZMFramework;

namespace Zemvora2;

/// <summary>Shows a picture from the web, cut to the shape of a mask if it has one, and a placeholder where there is none.</summary>
public abstract partial class BaseUrlImage : Behaviour
{
    protected Sprite? _defaultSprite;

    /// <summary>The address asked for last, and the one whose texture is borrowed.</summary>
    string _url = "",
        _borrowed = "";
    PixelTexture? _masked;
    bool _isPrepared;

    /// <summary>Its alpha gives pictures their shape.</summary>
    [Word("mask")]
    public Sprite? MaskingSprite { get; set; }

    /// <summary>True when a picture came from the web.</summary>
    public event Action<bool>? FinishedCallback;

    /// <summary>Finds what it draws on, whose picture is the placeholder unless one was set.</summary>
    protected abstract void Init();

    protected abstract void LinkSprite(Sprite? sprite);

    /// <summary>Shows the placeholder.</summary>
    public void Reset() => LinkSprite(Shaped(_defaultSprite));

    /// <summary>Gives back the picture that it shows.</summary>
    public void ClearTexture()
    {
        if (_borrowed.Length == 0)
            return;
        GiveBack();
        Reset();
    }

    protected override void OnCreate()
    {
        if (_isPrepared)
            return;
        Prepare();
        if (MaskingSprite is not null)
            Reset();
    }

    // A widget may get its picture before it is first switched on.
    void Prepare()
    {
        if (!_isPrepared)
            Init();
        _isPrepared = true;
    }

    protected override void OnDestroy() => GiveBack();

    /// <summary>The picture may have failed to come while the window was away.</summary>
    protected override void OnAway(bool away)
    {
        if (!away && _url.Length > 0)
            SetImage(_url);
    }

    public void SetDefaultSprite(Sprite inSprite) => _defaultSprite = inSprite;

    /// <summary>An address of the web, or the name of a picture of the game.</summary>
    public virtual void SetImage(string? url)
    {
        Prepare();
        ClearTexture();
        _url = "";
        if (string.IsNullOrEmpty(url))
            Reset();
        else if (url.StartsWith("http", StringComparison.Ordinal))
        {
            _url = url;
            ShowLoading();
            UrlImageLoader.Instance.GetImage(url, this, Receive);
        }
        else
        {
            LinkSprite(Shaped(Assets.FindSprite(Path.GetFileNameWithoutExtension(url)) ?? _defaultSprite));
            FinishedCallback?.Invoke(false);
        }
    }

    protected virtual void ShowLoading() { }

    void Receive(string url, PixelTexture? texture)
    {
        var isWanted = url == _url && _borrowed != url;
        if (texture is null && isWanted)
            Reset();
        else if (texture is not null && isWanted)
            Show(url, texture);
        else if (texture is not null)
            UrlImageLoader.Instance.ReturnToPool(url);
        FinishedCallback?.Invoke(texture is not null);
    }

    void Show(string url, PixelTexture texture)
    {
        _borrowed = url;
        var sprite = MaskingSprite is { Page: not null } mask ? CreateMaskedSprite(texture, mask) : texture.ToSprite();
        _masked = sprite.Page == texture ? null : (PixelTexture?)sprite.Page;
        LinkSprite(sprite);
    }

    void GiveBack()
    {
        if (_borrowed.Length > 0)
            UrlImageLoader.Instance.ReturnToPool(_borrowed);
        _borrowed = "";
        _masked?.Dispose();
        _masked = null;
    }
}

using CrossPromotion.UrlImage;
using FileHelper = KZMFramework.FileHelper;

namespace CrossPromotion;

/// <summary>
/// Lends the pictures of promotions by their address: from memory, from disk, or from the web, one at a time.
/// Whoever gets a texture gives it back with <see cref="ReturnToPool"/>. For a picture that doesn't come, nobody is called.
/// </summary>
public sealed class UrlImageLoader : Behaviour
{
    public delegate void CompleteCallback(string url, PixelTexture? texture);

    public const int MaxBytes = 4 << 20;
    const int TimeoutSeconds = 15;

    /// <summary>Narrower pictures are icons, and take the mask.</summary>
    const int BannerWidth = 200;

    readonly Dictionary<string, PixelTexture> _memoryCachePool = [];
    readonly Dictionary<string, int> _memoryCachePoolRefCnt = [];
    readonly Dictionary<string, List<CompleteCallback?>> _listenerList = [];

    /// <summary>The first is being fetched.</summary>
    readonly Queue<string> _urlRequestQueue = [];
    int _memoryCacheCapacity;
    DataBase? _db;
    string _relPath = "";
    Pixel[]? _mask;

    /// <summary>Milliseconds since 1970 at the start; one time stamp serves the whole run.</summary>
    double _timeNow;

    public static UrlImageLoader it => Zemvora2.NamedObject.FindOrCreate<UrlImageLoader>();

    /// <summary>For those who give pictures back as the program ends, when none should be made anew.</summary>
    internal static UrlImageLoader? Existing => SceneManager.Find(nameof(UrlImageLoader))?.Get<UrlImageLoader>();
    public PixelTexture? defaultTex { get; set; }
    public Sprite? defaultSp { get; set; }

    /// <summary>Takes effect once. Without a path the files lie in a folder of the cache, apart from the game's own pictures.</summary>
    public void Init(
        string? savePath,
        Pixel[]? mask,
        PixelTexture? defaultTexture,
        double expiryMilliseconds,
        int memoryCapacity,
        int indexCapacity
    )
    {
        if (_db is not null)
            return;
        _mask = mask;
        defaultTex = defaultTexture;
        defaultSp = defaultTexture?.ToSprite();
        _relPath = savePath ?? $"{Device.CacheFolder}/xpromo";
        _memoryCacheCapacity = memoryCapacity;
        _timeNow = Time.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        KZMFramework.DirectoryHelper.CreateDirectory(_relPath);
        _db = new(_relPath, expiryMilliseconds, indexCapacity);
        CleanResource(_db);
    }

    /// <summary>From the whole address, since two may end alike.</summary>
    public static string GetFileNameFromUrl(string url) => Util.MD5(url) + ".bytes";

    public string GetPathFromUrl(string url) => $"{_relPath}/{GetFileNameFromUrl(url)}";

    public void GetImage(string? url, CompleteCallback? callback, bool returnDefaultTex)
    {
        if (defaultTex is not null && returnDefaultTex)
            callback?.Invoke(url ?? "", defaultTex);
        if (string.IsNullOrEmpty(url) || _db is null)
            return;
        _listenerList.TryAdd(url, []);
        _listenerList[url].Add(callback);
        if ((FromPool(url) ?? FromDisk(url, _db)) is { } texture)
        {
            ReturnImagePath(url, texture);
            return;
        }
        if (_urlRequestQueue.Contains(url))
            return;
        _urlRequestQueue.Enqueue(url);
        if (_urlRequestQueue.Count == 1)
            Run(Co_NextDownload());
    }

    /// <summary>Beyond the room there is, only pictures that somebody holds stay in memory.</summary>
    public void ReturnToPool(string? url)
    {
        if (url is null || !_memoryCachePoolRefCnt.TryGetValue(url, out var count))
            return;
        _memoryCachePoolRefCnt[url] = Math.Max(0, count - 1);
        if (_memoryCachePool.Count <= _memoryCacheCapacity)
            return;
        foreach (var unused in _memoryCachePool.Keys.Where(key => _memoryCachePoolRefCnt[key] == 0).ToArray())
            Drop(unused);
    }

    PixelTexture? FromPool(string url)
    {
        if (_memoryCachePool.GetValueOrDefault(url) is { IsDisposed: true })
            Drop(url);
        return _memoryCachePool.GetValueOrDefault(url);
    }

    PixelTexture? FromDisk(string url, DataBase index)
    {
        var path = GetPathFromUrl(url);
        if (index.GetResourceFileName(url, _timeNow) is null || !File.Exists(path))
            return null;
        return FileHelper.TryReadAllBytes(path, out var file) ? PixelTexture.Decode(url, file) : null;
    }

    void Drop(string url)
    {
        _memoryCachePool.Remove(url, out var texture);
        _memoryCachePoolRefCnt.Remove(url);
        texture?.Dispose();
    }

    IEnumerator Co_NextDownload()
    {
        while (_urlRequestQueue.TryPeek(out var url))
        {
            var download = Web.Get(url, TimeoutSeconds);
            var timeout = Wait.RealSeconds(TimeoutSeconds);
            yield return Wait.For(() => download.IsCompleted || timeout.IsDone);
            if (download.IsCompletedSuccessfully && Store(url, download.Result) is { } texture)
                ReturnImagePath(url, texture);
            _urlRequestQueue.Dequeue();
        }
    }

    /// <summary>None for what is no picture, or one with too many bytes or pixels.</summary>
    PixelTexture? Store(string url, WebAnswer answer)
    {
        if (
            answer is not { IsSuccess: true, Body.Length: <= MaxBytes }
            || PixelTexture.Decode(url, answer.Body) is not { } texture
        )
        {
            Log.Warning($"There is no usable picture at {url}. {answer.Error}");
            return null;
        }
        if (texture.Width < BannerWidth)
            ApplyMask(texture);
        FileHelper.WriteAllBytes(GetPathFromUrl(url), texture.EncodeToPng());
        return texture;
    }

    void ApplyMask(PixelTexture texture)
    {
        if (_mask?.Length != texture.Pixels.Length)
            return;
        for (var i = 0; i < _mask.Length; i++)
            texture.Pixels[i] = texture.Pixels[i] with { A = _mask[i].A };
    }

    /// <summary>All references are taken before the first callback, which may give its own back at once.</summary>
    void ReturnImagePath(string url, PixelTexture texture)
    {
        _db!.RegistResource(url, GetFileNameFromUrl(url), _timeNow);
        _listenerList.Remove(url, out var waiting);
        var listeners = (waiting ?? []).OfType<CompleteCallback>().ToList();
        _memoryCachePool[url] = texture;
        _memoryCachePoolRefCnt[url] = _memoryCachePoolRefCnt.GetValueOrDefault(url) + listeners.Count;
        foreach (var listener in listeners)
            listener(url, texture);
    }

    void CleanResource(DataBase index)
    {
        var urls = index.GetWillDestroyList(_timeNow);
        foreach (var path in urls.Select(GetPathFromUrl).Where(File.Exists))
            FileHelper.Delete(path);
        index.DeleteResource(urls);
    }
}

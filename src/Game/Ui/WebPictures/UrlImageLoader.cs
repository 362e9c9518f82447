using System.Net.NetworkInformation;
using KZMFramework.KZM_UrlImageLoader;
using Zemvora2;

namespace KZMFramework;

/// <summary>
/// Lends pictures by their web address. One texture serves all who ask for it, and stays in memory and on disk while there is room.
/// An address at which the server has no picture is left alone for some time.
/// </summary>
public sealed class UrlImageLoader
{
    public delegate void CompleteCallback(string url, PixelTexture? texture);

    public sealed record CompleteCallbackSet(Behaviour target, CompleteCallback callback);

    sealed class Loan(PixelTexture texture)
    {
        public PixelTexture Texture { get; } = texture;
        public int Count { get; set; }
    }

    const int TimeoutSeconds = 15;

    readonly Dictionary<string, Loan> _memoryCachePool = [];
    readonly Dictionary<string, DateTimeOffset> _missingCachePool = [];

    /// <summary>Who waits for each address that is queued or being fetched.</summary>
    readonly Dictionary<string, List<CompleteCallbackSet>> _listenerList = [];
    UrlImageDataBase _db = null!;
    SemaphoreSlim _slots = null!;
    string _relPath = "";
    int _memoryCacheCapacity;

    /// <summary>Milliseconds since 1970 at the start; one time stamp serves the whole run.</summary>
    double _timeNow;

    public static UrlImageLoader Instance => Zemvora2.SingletonController.Get<UrlImageLoader>();
    public static bool hasInstance => Zemvora2.SingletonController.Has<UrlImageLoader>();
    public bool IsLoaderInited { get; private set; }
    public bool IsOnline => Web.InMemory is not null || NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Takes effect once. Both times are milliseconds.</summary>
    public void Init(
        string? localSavePath,
        double localCacheExpiredTime_sec,
        float missingCacheUpdateMilliSec,
        int memoryCacheCapacity,
        int imageCacheCapacity,
        int loadMultiImageAtOnce
    )
    {
        if (IsLoaderInited)
            return;
        IsLoaderInited = true;
        _relPath = localSavePath ?? Device.CacheFolder;
        _memoryCacheCapacity = memoryCacheCapacity;
        _slots = new(loadMultiImageAtOnce);
        _timeNow = (Time.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalMilliseconds;
        _db = new(_relPath, localCacheExpiredTime_sec, imageCacheCapacity);
        CleanResource();
        SingletonController
            .Get<CoroutineManager>()
            .Run(CheckMissingCachePool(TimeSpan.FromMilliseconds(missingCacheUpdateMilliSec)));
    }

    /// <summary>From the whole address, since two may end alike.</summary>
    public static string GetFileNameFromUrl(string url) => url.MD5() + ".bytes";

    public string GetPath(string fn) => $"{_relPath}/{fn}";

    public string GetPathFromUrl(string url) => GetPath(GetFileNameFromUrl(url));

    public void OnApplicationQuit() => _db?.Save();

    /// <summary>
    /// Answers at once or later, with none when there is no such picture. A texture is borrowed: whoever got one gives it back
    /// with <see cref="ReturnToPool"/>.
    /// </summary>
    public void GetImage(string? inUrl, Behaviour inTarget, CompleteCallback inCallback)
    {
        if (!IsLoaderInited || KZMExtension.IsNullOrEmpty(inUrl))
            return;
        var listener = new CompleteCallbackSet(inTarget, inCallback);
        if (!Web.IsAddress(inUrl, out var address) || _missingCachePool.ContainsKey(inUrl))
            inCallback(inUrl, null);
        else if (_listenerList.TryGetValue(inUrl, out var waiting))
            waiting.Add(listener);
        else if ((FromMemory(inUrl) ?? FromDisk(inUrl)) is { } texture)
            Deliver(inUrl, texture, [listener]);
        else if (!address.IsLoopback && !IsOnline)
            inCallback(inUrl, null);
        else
        {
            _listenerList[inUrl] = [listener];
            _ = Download(inUrl);
        }
    }

    public void ReturnToPool(string? inUrl)
    {
        if (!IsLoaderInited || KZMExtension.IsNullOrEmpty(inUrl))
            return;
        if (!_memoryCachePool.TryGetValue(inUrl, out var loan))
        {
            Log.Warning("[UrlImageLoader] not contained " + inUrl);
            return;
        }
        loan.Count = Math.Max(0, loan.Count - 1);
        Trim();
    }

    PixelTexture? FromMemory(string url)
    {
        if (_memoryCachePool.GetValueOrDefault(url) is { Texture.IsDisposed: false } loan)
            return loan.Texture;
        _memoryCachePool.Remove(url);
        return null;
    }

    PixelTexture? FromDisk(string url)
    {
        var path = GetPathFromUrl(url);
        if (_db.GetResourceFileName(url, _timeNow) is null || !File.Exists(path))
            return null;
        return FileHelper.TryReadAllBytes(path, out var file) ? PixelTexture.Decode(url, file) : null;
    }

    async Task Download(string url)
    {
        PixelTexture? texture = null;
        await _slots.WaitAsync();
        try
        {
            texture = Take(url, await Web.Get(url, TimeoutSeconds));
        }
        catch (Exception error)
        {
            LogFailure(error.ToString());
        }
        _slots.Release();
        _listenerList.Remove(url, out var listeners);
        Deliver(url, texture, listeners!);
        if (_listenerList.Count == 0)
            _db.Save();
    }

    /// <summary>Only an answer of the server bars an address: what failed for want of a network is tried at the next request.</summary>
    PixelTexture? Take(string url, WebAnswer answer)
    {
        if (answer.IsSuccess && PixelTexture.Decode(url, answer.Body) is { } texture)
        {
            if (DirectoryHelper.CreateDirectory(_relPath))
                FileHelper.WriteAllBytes(GetPathFromUrl(url), texture.EncodeToPng());
            return texture;
        }
        if (answer.Status != 0)
            _missingCachePool[url] = Time.Clock.GetUtcNow();
        if (answer.Error == WebAnswer.TimedOut)
            LogFailure(answer.Error);
        else
            Log.Warning($"There is no picture at {url}: {answer.Error}");
        return null;
    }

    static void LogFailure(string error) => Log.Error("[UrlImageLoader.Co_DownloadImage] exception.\n" + error);

    /// <summary>All references are taken before the first callback, which may give its own back at once.</summary>
    void Deliver(string url, PixelTexture? texture, List<CompleteCallbackSet> listeners)
    {
        listeners.RemoveAll(static listener => !listener.target.Exists());
        if (texture is not null)
        {
            _db.RegistResource(url, GetFileNameFromUrl(url), _timeNow);
            _memoryCachePool.TryAdd(url, new(texture));
            _memoryCachePool[url].Count += listeners.Count;
        }
        foreach (var listener in listeners)
            Answer(listener, url, texture);
        if (listeners.Count == 0)
            Trim();
    }

    static void Answer(CompleteCallbackSet listener, string url, PixelTexture? texture)
    {
        try
        {
            listener.callback(url, texture);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{listener.target.Name} failed to take the picture {url}");
        }
    }

    /// <summary>Beyond the room there is, only pictures that somebody shows stay.</summary>
    void Trim()
    {
        if (_memoryCachePool.Count <= _memoryCacheCapacity)
            return;
        foreach (var (url, loan) in _memoryCachePool.Where(static entry => entry.Value.Count == 0).ToArray())
        {
            loan.Texture.Dispose();
            _memoryCachePool.Remove(url);
        }
    }

    void CleanResource()
    {
        var urls = _db.GetWillDestroyList(_timeNow);
        foreach (var url in urls)
            FileHelper.Delete(GetPathFromUrl(url));
        _db.DeleteResource(urls);
    }

    IEnumerator CheckMissingCachePool(TimeSpan period)
    {
        for (; ; )
        {
            yield return Wait.RealSeconds(period.TotalSeconds);
            foreach (var (url, failed) in _missingCachePool.ToArray())
                if (failed + period < Time.Clock.GetUtcNow())
                    _missingCachePool.Remove(url);
        }
    }
}

using Zemvora2;

namespace KZMFramework;

/// <summary>
/// Lends pictures by their web address. One picture serves all who ask for it, stays in memory while it is wanted and a while longer,
/// and on disk for a week. An address that failed is left alone for some time.
/// </summary>
public sealed class UrlImageLoader
{
    public delegate void CompleteCallback(string url, Sprite? picture);

    sealed class Loan(Sprite picture)
    {
        public Sprite Picture { get; } = picture;
        public int Count { get; set; }
    }

    const int InMemory = 50,
        OnDisk = 300,
        AtOnce = 10;
    const double TimeoutSeconds = 15;
    static readonly TimeSpan _keptOnDisk = TimeSpan.FromDays(7),
        _leftAlone = TimeSpan.FromMinutes(100);

    readonly Dictionary<string, Loan> _memory = [];
    readonly Dictionary<string, DateTimeOffset> _failed = [];
    readonly Dictionary<string, List<(Behaviour Target, CompleteCallback Callback)>> _waiting = [];
    readonly SemaphoreSlim _slots = new(AtOnce);
    static string Folder => Device.CacheFolder + "/pictures";

    public static UrlImageLoader Instance => Zemvora2.SingletonController.Get<UrlImageLoader>();

    public UrlImageLoader()
    {
        // What is old, and what goes beyond the room there is, counted from the picture last used.
        var files = Directory
            .CreateDirectory(Folder)
            .GetFiles()
            .OrderByDescending(static file => file.LastWriteTimeUtc)
            .ToArray();
        foreach (var (number, file) in files.Index())
            if (number >= OnDisk || file.LastWriteTimeUtc < DateTime.UtcNow - _keptOnDisk)
                FileHelper.Delete(file.FullName);
    }

    static string PathOf(string url) => $"{Folder}/{url.MD5()}.bytes";

    /// <summary>
    /// Answers at once or later, with none when there is no such picture. A picture is borrowed: whoever got one gives it back
    /// with <see cref="ReturnToPool"/>.
    /// </summary>
    public void GetImage(string inUrl, Behaviour inTarget, CompleteCallback inCallback)
    {
        if (
            !Web.IsAddress(inUrl, out _)
            || (_failed.TryGetValue(inUrl, out var when) && Time.Clock.GetUtcNow() < when + _leftAlone)
        )
        {
            inCallback(inUrl, null);
            return;
        }
        if (_memory.TryGetValue(inUrl, out var loan))
        {
            loan.Count++;
            inCallback(inUrl, loan.Picture);
            return;
        }
        if (_waiting.TryGetValue(inUrl, out var others))
        {
            others.Add((inTarget, inCallback));
            return;
        }
        _waiting[inUrl] = [(inTarget, inCallback)];
        _ = Load(inUrl);
    }

    async Task Load(string url)
    {
        Sprite? picture = null;
        await _slots.WaitAsync();
        try
        {
            if (File.Exists(PathOf(url)) && FileHelper.TryReadAllBytes(PathOf(url), out var kept))
                picture = LoosePicture.Read(url, kept);
            if (picture is null)
            {
                var answer = await Web.Get(url, TimeoutSeconds);
                if (answer.IsSuccess)
                    picture = LoosePicture.Read(url, answer.Body);
                if (picture is not null)
                    Keep(url, answer.Body);
                else
                    Log.Warning($"There is no picture at {url}: {answer.Error}");
            }
            else
                File.SetLastWriteTimeUtc(PathOf(url), DateTime.UtcNow);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The picture at {url} could not be loaded");
        }
        finally
        {
            _slots.Release();
        }

        if (picture is null)
            _failed[url] = Time.Clock.GetUtcNow();
        else
            _memory[url] = new(picture);
        _waiting.Remove(url, out var listeners);
        foreach (var (target, callback) in listeners ?? [])
        {
            if (!target.Exists())
                continue;
            if (picture is not null)
                _memory[url].Count++;
            callback(url, picture);
        }
        Trim();
    }

    static void Keep(string url, byte[] file)
    {
        Directory.CreateDirectory(Folder);
        FileHelper.WriteAllBytes(PathOf(url), file);
    }

    public void ReturnToPool(string inUrl)
    {
        if (!_memory.TryGetValue(inUrl, out var loan))
            return;
        loan.Count = Math.Max(0, loan.Count - 1);
        Trim();
    }

    /// <summary>Beyond the room there is, only pictures that somebody shows stay.</summary>
    void Trim()
    {
        if (_memory.Count <= InMemory)
            return;
        foreach (var (url, loan) in _memory.Where(static entry => entry.Value.Count == 0).ToArray())
        {
            loan.Picture.Page?.Texture?.Dispose();
            _memory.Remove(url);
        }
    }
}

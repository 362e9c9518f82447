/*
 * Keeps two dictionaries by address: one says which file holds a picture and since when, the other
 * when the address was last asked for. The constructor loads both from one file, and changes stay
 * in memory until Save. The picture files themselves are the caller's concern: it takes the
 * addresses from GetWillDestroyList, deletes their files and hands the same list to
 * DeleteResource. Times also come from the caller, as no clock is read here.
 */
using Zemvora2;

namespace KZMFramework.KZM_UrlImageLoader;

/// <summary>A picture on disk. Times are milliseconds since 1970.</summary>
public sealed class UrlAssetModelResourceInfo
{
    /// <summary>
    /// JsonParser looks for public fields by name, so one that is renamed or made a property no
    /// longer matches the saved index.
    /// </summary>
    public string url = "",
        fileName = "",
        created = "";

    /// <summary>
    /// The limit itself still counts as fresh: created at 1000 with a limit of 500, a picture is
    /// good at 1500 and expired at 1501.
    /// </summary>
    public bool IsExpired(double today, double limitTime) => created.ToDouble() + limitTime < today;
}

/// <summary>When an address was last asked for.</summary>
public sealed class UrlAssetModelUrlCacheInfo
{
    public string url = "",
        accessTime = "";
}

/// <summary>The index of the pictures on disk: which there are, and which are too old or too many.</summary>
public sealed class UrlImageDataBase
{
    public const string URL_ASSET_DATAS = "URL_ASSET_DATAS";

    readonly double _expiredTime;
    /// <summary>
    /// Counts addresses asked for, with or without a picture. At 2, with A, B and C from latest to
    /// oldest, C is beyond the room, but is listed for removal only if it has a picture.
    /// </summary>
    readonly int _cacheCapacity;
    readonly Dictionary<string, UrlAssetModelUrlCacheInfo> _cacheDic = [];
    readonly Dictionary<string, UrlAssetModelResourceInfo> _resourceDic = [];

    public UrlImageDataBase(string inSavePath, double inExpiredTime, int inCacheCapacity)
    {
        SAVE_PATH = $"{inSavePath}/{URL_ASSET_DATAS.MD5()}";
        _expiredTime = inExpiredTime;
        _cacheCapacity = inCacheCapacity;
        Load();
    }

    public string SAVE_PATH { get; }

    /// <summary>
    /// Compares the stamps as text, which follows time only while they have equally many whole
    /// digits: "999" would come before "1000" here.
    /// </summary>
    IEnumerable<UrlAssetModelUrlCacheInfo> LatestFirst =>
        _cacheDic.Values.OrderByDescending(static entry => entry.accessTime, StringComparer.Ordinal);

    public void RegistResource(string url, string fileName, double timeStamp)
    {
        // Replaces an entry of the same address, so the picture's age starts again from this
        // stamp.
        _resourceDic[url] = new()
        {
            url = url,
            fileName = fileName,
            created = $"{timeStamp}",
        };
        NoteAccess(url, timeStamp);
    }

    /// <summary>None when the picture isn't there or is too old.</summary>
    public string? GetResourceFileName(string url, double today)
    {
        // Noted before the lookup, so an address without a picture gets an access entry too.
        NoteAccess(url, today);
        return _resourceDic.TryGetValue(url, out var file) && !file.IsExpired(today, _expiredTime)
            ? file.fileName
            : null;
    }

    /// <summary>The addresses whose pictures are too old, then those that go beyond the room there is.</summary>
    public List<string> GetWillDestroyList(double timeNow) =>
        [
            .. _resourceDic.Values.Where(file => file.IsExpired(timeNow, _expiredTime)).Select(static file => file.url),
            .. LatestFirst.Skip(_cacheCapacity).Select(static entry => entry.url).Where(_resourceDic.ContainsKey),
        ];

    /// <summary>
    /// An address both expired and beyond the capacity is listed twice; the second Remove finds
    /// nothing and does no harm.
    /// </summary>
    public void DeleteResource(IEnumerable<string> urls)
    {
        foreach (var url in urls)
        {
            _cacheDic.Remove(url);
            _resourceDic.Remove(url);
        }
    }

    public JsonNode ToJsonClass()
    {
        var index = JsonNode.Object();
        index["resourceDic"] = JsonNode.Array(_resourceDic.Values.Select(JsonParser.EncodeToJsonClass));
        index["cacheList"] = JsonNode.Array(LatestFirst.Select(JsonParser.EncodeToJsonClass));
        return index;
    }

    public void Save()
    {
        if (DirectoryHelper.CreateDirectory(Path.GetDirectoryName(SAVE_PATH)!))
            FileHelper.WriteAllBytes(SAVE_PATH, JsonBinary.Write(ToJsonClass()));
    }

    void Load()
    {
        // Without a readable file both dictionaries start empty.
        if (!File.Exists(SAVE_PATH) || !FileHelper.TryReadAllBytes(SAVE_PATH, out var bytes))
            return;
        if (!JsonBinary.TryRead(bytes, out var index) || !index.IsObject)
        {
            Log.Warning($"The index of pictures {SAVE_PATH} can't be read; they are fetched anew");
            return;
        }
        foreach (var file in Records<UrlAssetModelResourceInfo>(index["resourceDic"]))
            _resourceDic[file.url] = file;
        foreach (var entry in Records<UrlAssetModelUrlCacheInfo>(index["cacheList"]))
            _cacheDic[entry.url] = entry;
    }

    static IEnumerable<T> Records<T>(JsonNode list) =>
        list.Items.Select(static item => JsonParser.DecodeTo<T>(typeof(T), item));

    void NoteAccess(string url, double time) => _cacheDic[url] = new() { url = url, accessTime = $"{time}" };
}

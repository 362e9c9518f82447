/*
 * Keeps two tables by address, one of stored files with their creation times and one of last
 * accesses, and saves both as a single JSON document. The constructor reads that document, and
 * RegistResource and DeleteResource write it back. Picture files are never touched here:
 * UrlImageLoader takes the addresses from GetWillDestroyList, deletes the files and then calls
 * DeleteResource. The current time always comes from the caller.
 */
using FileHelper = KZMFramework.FileHelper;

namespace CrossPromotion.UrlImage;

/// <summary>A stored picture. Times are milliseconds since 1970.</summary>
public sealed class ResourceInfo
{
    public string url = "";
    public string fileName = "";
    public string created = "";

    /// <summary>
    /// With created at 1000 and a limit of 500, a picture is still good at 1500 and expired at
    /// 1501.
    /// </summary>
    public bool IsExpired(double now, double limit) => Util.DoubleValue(created) + limit < now;
}

/// <summary>When an address was last asked for.</summary>
public sealed class CacheInfo
{
    public string url = "";
    public string accessTime = "";
}

/// <summary>The index of the stored pictures of promotions. One that can't be read starts empty.</summary>
public sealed class DataBase
{
    const string URL_ASSET_DATAS = "URL_ASSET_DATAS";

    readonly double _expiredTime;
    readonly int _cacheCapacity;
    readonly OrderedDictionary<string, CacheInfo> _cacheDic = [];
    readonly OrderedDictionary<string, ResourceInfo> _resourceDic = [];

    public DataBase(string folder, double expiredTime, int cacheCapacity)
    {
        SAVE_PATH = $"{folder}/{Util.MD5(URL_ASSET_DATAS)}";
        _expiredTime = expiredTime;
        _cacheCapacity = cacheCapacity;
        if (Util.ReadDocument(SAVE_PATH) is not { } index)
            return;
        // Entries are set by key, so of two with the same address the later one wins.
        foreach (var file in index["resourceDic"].Items.Select(Util.Decode<ResourceInfo>))
            _resourceDic[file.url] = file;
        foreach (var access in index["cacheList"].Items.Select(Util.Decode<CacheInfo>))
            _cacheDic[access.url] = access;
    }

    public string SAVE_PATH { get; }

    /// <summary>The latest first.</summary>
    IEnumerable<CacheInfo> CacheList =>
        _cacheDic.Values.OrderByDescending(static access => Util.DoubleValue(access.accessTime));

    /// <summary>None when the picture isn't stored or is too old.</summary>
    public string? GetResourceFileName(string url, double now)
    {
        // Noted even when no picture is stored, so _cacheDic can hold addresses that _resourceDic
        // lacks. The note reaches the disk only with the next save.
        NoteAccess(url, now);
        return _resourceDic.GetValueOrDefault(url) is { } file && !file.IsExpired(now, _expiredTime)
            ? file.fileName
            : null;
    }

    public void RegistResource(string url, string fileName, double now)
    {
        // Registering an address again replaces its entry and renews its creation time, so the age
        // counts from the last registration.
        _resourceDic[url] = new()
        {
            url = url,
            fileName = fileName,
            created = NoteAccess(url, now).accessTime,
        };
        SaveAsFile();
    }

    /// <summary>The addresses whose pictures are too old, then those that go beyond the room there is.</summary>
    public List<string> GetWillDestroyList(double now)
    {
        var tooOld = _resourceDic.Keys.Where(url => _resourceDic[url].IsExpired(now, _expiredTime));
        // With room for two and accesses at 5, 9 and 7, the one at 5 goes. Addresses without a
        // stored picture take up room as well, but are filtered out below. An address that is also
        // too old appears twice, which DeleteResource tolerates.
        var tooMany = CacheList.Skip(_cacheCapacity).Select(static access => access.url);
        return [.. tooOld, .. tooMany.Where(_resourceDic.ContainsKey)];
    }

    public void DeleteResource(List<string> urls)
    {
        foreach (var url in urls)
        {
            _resourceDic.Remove(url);
            _cacheDic.Remove(url);
        }
        SaveAsFile();
    }

    public void SaveAsFile() => FileHelper.WriteAllBytes(SAVE_PATH, JsonBinary.Write(ToJSONClass()));

    public JsonNode ToJSONClass()
    {
        var index = JsonNode.Object();
        index["resourceDic"] = JsonNode.Array(_resourceDic.Values.Select(Util.EncodeToJSONClass));
        index["cacheList"] = JsonNode.Array(CacheList.Select(Util.EncodeToJSONClass));
        return index;
    }

    /// <summary>
    /// Fifteen digits hold today's thirteen-digit millisecond counts in full, without an exponent.
    /// </summary>
    CacheInfo NoteAccess(string url, double now) =>
        _cacheDic[url] = new() { url = url, accessTime = now.ToString("G15") };
}

using System.Text;
using KZMFramework;

namespace Zemvora2.Managers;

/// <summary>
/// Small JSON documents that spare the next start a question to the server. Every player has files of their own, and losing one costs
/// only that question.
/// </summary>
public static class LocalCacheHelper
{
    public static string GetFullPath(string key) =>
        $"{PathManager.localSavePath}/{$"{key}_{ServerModel.Instance.user_id}_{KzmBuildSettings.Deploy}".MD5()}";

    /// <summary>None when there is no such document; a damaged one is deleted.</summary>
    public static JsonNode? Load(string key, bool decoding)
    {
        var path = GetFullPath(key);
        if (string.IsNullOrEmpty(key) || !File.Exists(path) || !FileHelper.TryReadAllText(path, out var text))
            return null;
        try
        {
            var json = decoding ? Convert.FromBase64String(text) : Encoding.UTF8.GetBytes(text);
            return JsonNode.Parse(json) is { IsObject: true } document ? document : null;
        }
        catch (FormatException)
        {
            Log.Error("[LocalCacheHelper] can not load data. key : " + key);
            Remove(key);
            return null;
        }
    }

    /// <summary>encoding: as Base64, which <see cref="Load"/> must be told too.</summary>
    public static bool Save(string key, JsonNode? document, bool encoding)
    {
        if (string.IsNullOrEmpty(key))
            return Refuse("[LocalCacheManager.Save] key is null or empty.");
        if (document is null)
            return Refuse("[LocalCacheManager.Save] json is null");
        var text = document.ToString();
        return FileHelper.WriteAllText(
            GetFullPath(key),
            encoding ? Convert.ToBase64String(Encoding.UTF8.GetBytes(text)) : text
        );
    }

    public static bool Remove(string key)
    {
        if (string.IsNullOrEmpty(key))
            return Refuse("[LocalCacheManager.Remove] key is null or empty.");
        FileHelper.Delete(GetFullPath(key));
        return true;
    }

    static bool Refuse(string reason)
    {
        Log.Error(reason);
        return false;
    }
}

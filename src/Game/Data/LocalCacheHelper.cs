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
    public static JsonNode? Load(string key)
    {
        var path = GetFullPath(key);
        if (!File.Exists(path) || !FileHelper.TryReadAllText(path, out var text))
            return null;
        try
        {
            return JsonNode.Parse(Convert.FromBase64String(text)) is { IsObject: true } document ? document : null;
        }
        catch (FormatException)
        {
            Log.Error("[LocalCacheHelper] can not load data. key : " + key);
            Remove(key);
            return null;
        }
    }

    public static bool Save(string key, JsonNode document) =>
        FileHelper.WriteAllText(GetFullPath(key), Convert.ToBase64String(Encoding.UTF8.GetBytes(document.ToString())));

    public static bool Remove(string key) => FileHelper.Delete(GetFullPath(key));
}

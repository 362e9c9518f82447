using ServerStatics;

namespace Zemvora2;

/// <summary>Fetches and reads the file that tells whether the service is open.</summary>
public sealed class NoticeController
{
    /// <summary>The callback gets none when there is no such file, or it makes no sense. The download ends with its parent.</summary>
    public void Check(string url, Behaviour? parent, Action<NoticeData?> callback)
    {
        if (parent.Exists())
        {
            parent.Run(Co_Check(url, callback));
            return;
        }
        Log.Warning("[ NoticeController ] parent is null.");
        callback(null);
    }

    public static NoticeData? Parse(string text)
    {
        if (JsonNode.TryParse(text, out var file) && file.IsObject)
            return new(
                Text(file["status"]),
                Text(file["msg"]),
                Text(file["store_url"]),
                Text(file["customer_center_url"])
            );
        Log.Warning("[ NoticeController ] can not parse notice data. data is null.");
        return null;
    }

    public static string GetLocaleCode() => LocaleUrl.Language;

    static IEnumerator Co_Check(string url, Action<NoticeData?> callback)
    {
        var request = Web.Get(url);
        yield return request;
        var answer = request.Result;
        if (!answer.IsSuccess)
            Log.Warning($"[ NoticeController ] no answer from {url}: {answer.Error}");
        callback(answer.IsSuccess ? Parse(answer.Text) : null);
    }

    /// <summary>Each entry is a text, or has one for each store, and these again one for each language.</summary>
    static string Text(JsonNode node)
    {
        if (node.TryGet(KZMCommon.market.ToLowerInvariant(), out var ofStore))
            node = ofStore;
        if (node.TryGet(GetLocaleCode(), out var inLanguage))
            node = inLanguage;
        if (node.IsNull)
            return "";
        var text = node.IsObject || node.IsArray ? node.ToString() : node.Value;
        return text.Replace("\\n", "\n").Replace("\"", "");
    }
}

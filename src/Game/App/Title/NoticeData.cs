namespace Zemvora2;

/// <summary>Whether the service is open, as a small file beside the game server tells before anything else is asked.</summary>
public sealed record NoticeData(string status, string msg, string store_url, string customer_center_url)
{
    public bool IsOpen => status.Equals("yes", StringComparison.OrdinalIgnoreCase);

    /// <summary>None when there is no such file, or it makes no sense.</summary>
    public static async Task<NoticeData?> Fetch(string address)
    {
        var answer = await Web.Get(address);
        if (!answer.IsSuccess)
            Log.Warning($"[ NoticeController ] no answer from {address}: {answer.Error}");
        return answer.IsSuccess ? Parse(answer.Text) : null;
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

    /// <summary>Each entry is a text, or has one for each store, and these again one for each language.</summary>
    static string Text(JsonNode node)
    {
        if (node.TryGet(KZMCommon.market.ToLowerInvariant(), out var ofStore))
            node = ofStore;
        var language = UserConfig.Instance.GetKey<string>(UserConfig.KEY_LANGUAGE);
        if (node.TryGet(language is "en" or "ja" or "th" or "zh_trad" ? language : "ko", out var inLanguage))
            node = inLanguage;
        return node.IsNull ? "" : node.Value.Replace("\\n", "\n").Replace("\"", "");
    }
}

using KZMFramework;
using Zemvora2;

namespace ServerStatics;

/// <summary>The game's texts in the player's language. The server names a file for each language; what was fetched once is kept.</summary>
public sealed class LocaleUrl
{
    const string DefaultLanguage = "ko";

    JsonNode _addresses = JsonNode.Object();
    JsonNode _texts = JsonNode.Object();

    public static string Language =>
        UserConfig.Instance.GetKey<string>(UserConfig.KEY_LANGUAGE) is { Length: > 0 } chosen
            ? chosen
            : DefaultLanguage;

    /// <summary>Where the texts of the player's language are; empty when the server has none.</summary>
    public string GetUrl() =>
        _addresses[Language == "zh_trad" ? "zh" : Language] is { IsNull: false } address ? address.Value : "";

    /// <summary>The key's text; the key itself where the table lacks it.</summary>
    public string GetText(string? key)
    {
        if (key is null)
            return "";
        if (_texts.TryGet(key, out var text))
            return text.Value;
        if (LooksLikeKey(key) && _texts.Count > 0)
            Log.Error($"There is no text {key}");
        return key;
    }

    /// <summary>Finished texts are looked up too; only what is written LIKE_THIS must be in the table.</summary>
    static bool LooksLikeKey(string text) =>
        text.Contains('_') && text.All(static letter => letter is (>= 'A' and <= 'Z') or (>= '0' and <= '9') or '_');

    /// <summary>Every key that holds that part.</summary>
    public List<string> GetContainText(string part) =>
        [.. _texts.Keys.Where(key => key.Contains(part, StringComparison.Ordinal))];

    internal void DecodeFromJson(JsonNode addresses) => _addresses = addresses;

    /// <summary>Makes the texts usable that were fetched last, or those that came with the program.</summary>
    public void LoadFromLocal()
    {
        if (!ReadCache())
            _texts = ReadShipped();
    }

    /// <summary>False when the server has newer texts than this device.</summary>
    bool ReadCache()
    {
        var path = CachePath(GetUrl());
        if (File.Exists(path))
        {
            if (
                FileHelper.TryReadAllText(path, out var text)
                && JsonNode.TryParse(AES.Decrypt(text, Keys.Statics), out var texts)
                && texts.IsObject
            )
            {
                _texts = texts;
                return true;
            }
            Log.Warning("The stored texts are damaged and will be fetched again");
            FileHelper.Delete(path);
        }
        return false;
    }

    /// <summary>Fetches the texts unless the newest are here. When that fails the present ones stay.</summary>
    public async Task Update()
    {
        if (ReadCache() || GetUrl() is not { Length: > 0 } address)
            return;
        Log.Info($"[LOCALE] Downloading {address}");
        var answer = await Web.Get(address);
        if (!answer.IsSuccess || !SetLocale(address, answer.Text))
            Log.Warning($"The texts at {address} could not be used: {answer.Error}");
    }

    /// <summary>Takes {key: text} or [{"key", "data"}]; false for anything else.</summary>
    bool SetLocale(string address, string downloaded)
    {
        if (!JsonNode.TryParse(downloaded, out var texts) || texts.Count == 0)
            return false;
        if (texts.IsArray)
        {
            var entries = texts.Items.Where(entry => entry.Has("key"));
            texts = JsonNode.Object();
            foreach (var entry in entries)
                texts[entry["key"].Value] = entry["data"];
        }
        if (texts.Count == 0)
            return false;
        _texts = texts;
        FileHelper.WriteAllText(CachePath(address), AES.Encrypt(texts.ToString(), Keys.Statics));
        return true;
    }

    static JsonNode ReadShipped()
    {
        var file = Path.Combine(BuiltContent.Folder, "locale", Language + ".json");
        return JsonNode.Parse(
            File.ReadAllText(
                File.Exists(file) ? file : Path.Combine(BuiltContent.Folder, "locale", DefaultLanguage + ".json")
            )
        );
    }

    /// <summary>Named after the file alone: the server may have moved since.</summary>
    static string CachePath(string address) =>
        $"{Device.CacheFolder}/{address[(address.LastIndexOf('/') + 1)..].Replace('.', '_').MD5()}";
}

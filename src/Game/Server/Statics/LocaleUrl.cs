using System.Diagnostics.CodeAnalysis;
using KZMFramework;
using Zemvora2;

namespace ServerStatics;

/// <summary>The game's texts in the player's language. The server names a file for each language; what was fetched once is kept.</summary>
public sealed class LocaleUrl
{
    public const string __LANG__ = nameof(__LANG__),
        __VERSION__ = nameof(__VERSION__);

    const string Folder = "locale/";

    /// <summary>The languages that a device gets without having chosen.</summary>
    public static readonly IReadOnlyList<string> SUPPROTED_LANGUAGES = [LocaleCode.KO, LocaleCode.EN];

    /// <summary>The texts by key. They outlast the addresses, which each login may bring anew.</summary>
    static JsonNode s_locale = JsonNode.Object();

    static JsonNode? s_shipped;

    static LocaleUrl() => App.Resetting += static () => (s_locale, s_shipped) = (JsonNode.Object(), null);

    public string ko { get; private set; } = "";
    public string ja { get; private set; } = "";
    public string en { get; private set; } = "";
    public string zh { get; private set; } = "";
    public string th { get; private set; } = "";

    /// <summary>The <see cref="LocaleCode"/> of this device, whoever plays on it. One that has none gets the system's, for good.</summary>
    public static string Language
    {
        get =>
            Prefs.GetText(UserConfig.KEY_LANGUAGE) is { Length: > 0 } code
                ? code
                : Language = GetLocaleCode(Device.Language);
        set => Prefs.SetText(UserConfig.KEY_LANGUAGE, value);
    }

    /// <summary>The codes of the languages that came with the program.</summary>
    public static IEnumerable<string> ShippedLanguages =>
        Directory
            .EnumerateFiles(Path.Join(BuiltContent.Folder, Folder), "*.json")
            .Select(static file => Path.GetFileNameWithoutExtension(file));

    public static string GetLocaleCode(string systemLanguage)
    {
        var code = LocaleCode.Of(systemLanguage);
        return SUPPROTED_LANGUAGES.Contains(code) ? code : LocaleCode.EN;
    }

    /// <summary>The address without its server, which may have moved since: ".../locale/ko_12.json" gives "ko_12_json".</summary>
    public static string GetFileName(string? address)
    {
        if (address is null)
            return "";
        var start = address.LastIndexOf(Folder, StringComparison.Ordinal) + Folder.Length;
        return address[Math.Min(start, address.Length)..].Replace('.', '_');
    }

    /// <summary>The key's text; the key itself where the table lacks it.</summary>
    [return: NotNullIfNotNull(nameof(key))]
    public static string? GetText_Static(string? key)
    {
        if (key is null)
            return null;
        if (s_locale.TryGet(key, out var text))
            return text.Value;
        if (!LooksLikeKey(key) || s_locale.Count == 0)
            return key;
        if (Shipped.TryGet(key, out text))
            return text.Value;
        Log.Error($"There is no text {key}");
        return key;
    }

    /// <summary>Until the new texts are fetched, the stored ones lack what an update of the program has brought.</summary>
    static JsonNode Shipped => s_shipped ??= ReadShipped(Language) ?? JsonNode.Object();

    /// <inheritdoc cref="GetText_Static"/>
    [return: NotNullIfNotNull(nameof(key))]
    public string? GetText(string? key) => GetText_Static(key);

    /// <summary>Every key that holds that part, or the texts of those keys as JSON writes them. None without a part or a table.</summary>
    public List<string>? GetContainText(string? part, bool asValues = false)
    {
        if (part is null || s_locale.Count == 0)
            return null;
        var entries = s_locale.Members.Where(entry => entry.Key.Contains(part, StringComparison.Ordinal));
        return [.. entries.Select(entry => asValues ? entry.Value.ToString() : entry.Key)];
    }

    public void DecodeFromJson(JsonNode addresses) => JsonFields.Of(typeof(LocaleUrl)).Read(this, addresses);

    /// <summary>Where the texts of the player's language are; none when the server has none.</summary>
    public string? GetUrl()
    {
        var address = Language switch
        {
            LocaleCode.KO => ko,
            LocaleCode.JA => ja,
            LocaleCode.EN => en,
            LocaleCode.ZH_TRAD => zh,
            LocaleCode.TH => th,
            _ => null,
        };
        return address.IsNullOrEmpty() ? null : address;
    }

    /// <summary>False when the server has newer texts than this device.</summary>
    public bool IsLatestVersion() => File.Exists(CachePath(GetUrl()));

    /// <summary>True when the texts of that very address are here, stored or shipped; else the language's shipped ones are used.</summary>
    public bool LoadFromLocal(string? address)
    {
        var stored = ReadCache(address) ?? ReadShipped(GetFileName(address));
        s_shipped = null; // the language may be another
        s_locale = stored ?? ReadShipped(Language) ?? ReadShipped(LocaleCode.KO) ?? s_locale;
        return stored is not null;
    }

    /// <summary>Fetches the texts unless the newest are here. When that fails the present ones stay.</summary>
    public async Task Update()
    {
        var address = GetUrl();
        if (address is null || (IsLatestVersion() && LoadFromLocal(address)))
            return;
        Log.Info($"[LOCALE] Downloading {address}");
        var answer = await Web.Get(address);
        if (!answer.IsSuccess || !SetLocale(address, answer.Text))
            Log.Warning($"The texts at {address} could not be used: {answer.Error}");
    }

    /// <summary>Takes and stores {key: text} or [{"key", "data"}]; false for anything else.</summary>
    public bool SetLocale(string address, string downloaded)
    {
        if (!JsonNode.TryParse(downloaded, out var texts))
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
        s_locale = texts;
        SaveToLocal(address);
        return true;
    }

    public void SaveToLocal(string address) =>
        FileHelper.WriteAllText(CachePath(address), AES.Encrypt(s_locale.ToString(), Keys.Statics));

    /// <summary>Finished texts are looked up too; only what is written LIKE_THIS must be in the table.</summary>
    static bool LooksLikeKey(string text) =>
        text.Contains('_') && text.All(static letter => letter is (>= 'A' and <= 'Z') or (>= '0' and <= '9') or '_');

    static string CachePath(string? address) => $"{Device.CacheFolder}/{GetFileName(address).MD5()}";

    static JsonNode? ReadCache(string? address)
    {
        var path = CachePath(address);
        if (!File.Exists(path))
            return null;
        var isRead = FileHelper.TryReadAllText(path, out var text);
        if (isRead && JsonNode.TryParse(AES.Decrypt(text, Keys.Statics), out var texts) && texts.IsObject)
            return texts;
        Log.Warning("The stored texts are damaged and will be fetched again");
        FileHelper.Delete(path);
        return null;
    }

    static JsonNode? ReadShipped(string name)
    {
        var file = Path.Join(BuiltContent.Folder, Folder, name + ".json");
        return File.Exists(file) ? JsonNode.Parse(File.ReadAllText(file)) : null;
    }
}

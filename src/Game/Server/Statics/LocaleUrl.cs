namespace ServerStatics;

/// <summary>The addresses of the text tables, and the one that is loaded.</summary>
public sealed class LocaleUrl
{
    static JsonNode? s_locale;

    /// <summary>The key's text; the key itself where the table lacks it.</summary>
    public string GetText(string? key) => key is null ? "" : s_locale is not null && s_locale.TryGet(key, out var text) ? text.Value : key;

    internal static void Use(JsonNode texts) => s_locale = texts;
}

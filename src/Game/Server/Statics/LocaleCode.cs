namespace ServerStatics;

/// <summary>The languages as the settings name them.</summary>
public static class LocaleCode
{
    public const string KO = "ko",
        JA = "ja",
        EN = "en",
        ZH_TRAD = "zh_trad",
        TH = "th";

    /// <summary>The code of a language that the system names in English; English for any other.</summary>
    public static string Of(string systemLanguage) =>
        systemLanguage switch
        {
            "Chinese" => ZH_TRAD,
            "Japanese" => JA,
            "Korean" => KO,
            "Thai" => TH,
            _ => EN,
        };
}

namespace ServerStatics;

/// <summary>The languages as the settings name them.</summary>
public static class LocaleCode
{
    public const string KO = "ko",
        JA = "ja",
        EN = "en",
        ZH_TRAD = "zh_trad",
        TH = "th";
}

namespace KzmGameService;

/// <summary>The store that a request names in its form, by this one letter.</summary>
public enum EMarketKey
{
    a = 0,
    i = 1,
    o = 2,
}

namespace KzmGameService;

/// <summary>The countries by which a server is chosen.</summary>
public enum ECountry
{
    NONE = 0,
    KO = 1,
}

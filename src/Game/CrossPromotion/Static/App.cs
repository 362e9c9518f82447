/*
 * Holds one row of the app table and decides whether the app may be offered to a player of a given
 * age in a given country. The country test reads the set that PostParse builds, so that has to run
 * first.
 */
namespace CrossPromotion.Static;

/// <summary>An app that takes part, and where it is found.</summary>
public sealed class App : StaticBase
{
    public int id;
    public string name = "";
    public string default_msg = "";
    public string req_url = "";
    public string google_url = "";
    public string apple_url = "";
    public string onestore_url = "";

    /// <summary>Opens the installed app.</summary>
    public string exec_url = "";
    public string packageId = "";
    public string onestore_packageId = "";
    public string cash_img_url = "";
    public string heart_img_url = "";
    public int special_offer_enabled;
    public int enabled;
    public int min_age;
    public string country_codes = "";

    HashSet<string> _countryCodeSet = [];

    public override void PostParse() => _countryCodeSet = Util.WordSet(country_codes);

    public bool IsAvailable(int age, string? country) => enabled != 0 && age >= min_age && IsAvailableCountry(country);

    /// <summary>
    /// A null or empty country is refused, and an empty set admits no country.
    /// </summary>
    public bool IsAvailableCountry(string? country) =>
        !Util.IsNullOrEmpty(country) && _countryCodeSet.Contains(Util.Normalize(country));
}

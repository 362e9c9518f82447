/*
 * Builds the address and the body of a call to the service. GetURL joins the site, the call's name
 * and a version, while GetParamString turns the parameters into a query and Scramble wraps that
 * into the form to be posted. The body is made when a call is queued, but the address only when
 * its turn comes, so it follows the tables and the deployment of that moment. An address of null
 * makes CallNextAPI drop the call.
 */
using System.Text;
using RequestForm = KzmGameService.RequestForm;

namespace CrossPromotion.Server;

// Where a call goes, and the form in which it travels.
public sealed partial class Request
{
    /// <summary>A member's name is the call's name in its address.</summary>
    public enum API
    {
        /// <summary>
        /// Has no entry in _apiDatas, so GetURL answers null for it.
        /// </summary>
        none = 0,
        getStatics = 1,
        getUserPromos = 2,
        getAllUserPromo = 3,
        requestUserPromos = 4,
        requestCompleteUserPromos = 5,
        requestCancelUserPromos = 6,
        updateUserPromoVals = 7,
        updateUserPromoTypes = 8,
    }

    /// <summary>
    /// The names travel as the keys of the query, so renaming a member changes what is sent; the
    /// numbers are not sent.
    /// </summary>
    public enum Parameter
    {
        app_id = 0,
        static_versions = 1,
        user_promo_ids = 2,
        platform_id = 3,
        xpromo_ids = 4,
        app_ids = 5,
        types = 6,
        vals = 7,
        paths = 8,
        c_v = 9,
        tier = 10,
    }

    /// <summary>What a call's address is made of.</summary>
    public sealed record ApiData(string Url = "", string Version = "");

    const string URL_POSTFIX = ".json",
        FirstVersion = "1",
        SecondVersion = "2";

    /// <summary>
    /// Built from the enum, so a new member of API gets an address, in the first version, without
    /// an entry of its own.
    /// </summary>
    static readonly Dictionary<API, ApiData> _apiDatas = Enum.GetValues<API>()
        .Where(static api => api != API.none)
        .ToDictionary(static api => api, static api => new ApiData(api.ToString(), FirstVersion));

    public static string URL
    {
        get
        {
            var deploy = Manager.Deploy;
            if (!Enum.IsDefined(deploy))
            {
                Log.Warning($"[CrossPromotion.Request.URL] Invalid Deploy type. {deploy}");
                deploy = DEPLOY.DEV;
            }
            // The two paths differ in the case of one letter, "Entry" for SERVICE and "entry" for
            // the rest; keep both spellings.
            return ServiceSettings.SiteOf(deploy) + (deploy == DEPLOY.SERVICE ? "xpromo2Entry/" : "xpromo2entry/");
        }
    }

    public static string? GetURL(API api)
    {
        if (!_apiDatas.TryGetValue(api, out var data))
            return null;
        // For getAllUserPromo the version in _apiDatas is passed over. A system value of 1 gives
        // an address ending in "getAllUserPromo/v2.json", any other number one in "v1.json", and a
        // missing value no address at all.
        var version = api == API.getAllUserPromo ? VersionOfAllUserPromo() : data.Version;
        return version is null ? null : $"{URL}{data.Url}/v{version}{URL_POSTFIX}";
    }

    /// <summary>The service's tables choose it; none while they don't.</summary>
    static string? VersionOfAllUserPromo() =>
        Manager.GetSystemValue(CSystemID.enable_get_all_user_promo_v2)?.intValue switch
        {
            null => null,
            1 => SecondVersion,
            _ => FirstVersion,
        };

    string GetParamString(OrderedDictionary<Parameter, object?> parameters)
    {
        // Parameters that are null are left out of the query, while an empty text is still sent.
        var given = parameters
            .Where(static parameter => parameter.Value is not null)
            .Select(static parameter => (parameter.Key.ToString(), Convert.ToString(parameter.Value)!));
        // The time is taken when the call is queued, which can be well before it is sent if others
        // are ahead of it.
        return RequestForm.Query(given, TimeManager.GetUtcNow().Ticks, _device_id);
    }

    /// <summary>"_data" is the text, scrambled with a key drawn by lot; "_t" names the key and "_c" proves the text.</summary>
    static byte[] Scramble(string text)
    {
        var keyNumber = Rand.Looks.Range(0, ServiceSettings.KeyTable.Length);
        var scrambled = RequestForm.Xor(ServiceSettings.KeyTable[keyNumber], text);
        // The order matters to whoever reads it back: XOR, UTF-8, Base64, then escaping. The last
        // step is needed because Base64 uses "+", "/" and "=", and a form would read "+" as a
        // space.
        var data = Uri.EscapeDataString(Convert.ToBase64String(Encoding.UTF8.GetBytes(scrambled)));
        // The MD5 is taken over the text before scrambling, so it can be compared only after the
        // data has been unscrambled.
        return Encoding.ASCII.GetBytes(
            $"_data={data}&_t={RequestForm.GetKeyParam(keyNumber)}&_c={RequestForm.MD5(text)}"
        );
    }
}

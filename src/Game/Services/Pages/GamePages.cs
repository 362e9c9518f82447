using System.Text.Json;
using KzmGameService;

namespace Zemvora2;

/// <summary>Opens the service's pages. The table "systems" may name others than those of the game server.</summary>
public static class GamePages
{
    static string DEFAULT_BLOG_URL => OnServer("pages/news");
    static string DEFAULT_SERVICE_POLICY_URL => OnServer("policies");
    static string PRIVACY_USAGE_URL => OnServer("pages/privacy_usage");

    public static void ShowServicePolicy() => Show(Address("service_policy_url", DEFAULT_SERVICE_POLICY_URL));

    public static void ShowPrivacyPolicy() => Show(Address("private_policy_url", OnServer("privacy")));

    public static void ShowPrivacyUsage() => Show(Address("privacy_usage_url", PRIVACY_USAGE_URL));

    public static void ShowBlog() => Show(Address("blog_url", DEFAULT_BLOG_URL));

    /// <summary>The page's form is filled with who is asking. It has no contest data to offer: the server knows every score itself.</summary>
    public static void ShowSupport()
    {
        string[] statements =
        [
            SetField("cs_dom_id_for_user_id", Sns.Instance?.userInfo?.userId),
            SetField("cs_dom_id_for_device_model", Device.Model),
            SetField("cs_dom_id_for_device_client_version", KzmBuildSettings.CLIENT_VERSION),
        ];
        var script = $"function applyParam() {{ {string.Join(' ', statements)} }}";
        var address = Address("customer_url", OnServer("pages/help"));
        PopupManager.Instance.Show<PopupWebView>(popup => popup.SetInfo(false, address, script, "applyParam()"));
    }

    /// <summary>Both texts are escaped, so that neither can change the script.</summary>
    static string SetField(string idSetting, string? value)
    {
        var id = Statics.Instance.systems.Get(idSetting, "");
        return $"document.getElementById({JsonSerializer.Serialize(id)}).value = {JsonSerializer.Serialize(value ?? "")};";
    }

    static string Address(string setting, string builtIn) => Statics.Instance.systems.Get(setting, builtIn);

    static string OnServer(string path) => ApiSpec.ServerUrl + path;

    static void Show(string address) =>
        PopupManager.Instance.Show<PopupWebView>(popup => popup.SetInfo(false, address));
}

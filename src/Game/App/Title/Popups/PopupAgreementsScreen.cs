using KzmGameService;

namespace Zemvora2;

/// <summary>The terms of the service and of privacy. Closing it means that the player has agreed.</summary>
public sealed partial class PopupAgreementsScreen : KzmPopup
{
    /// <summary>Where the texts are: settings of the table "systems", or pages of the game's own.</summary>
    static readonly (string Setting, string Page)[] _texts = [("service_policy_url", "policies"), ("private_policy_url", "privacy")];

    protected override void PostOpen() => isBackButtonUsable = false;

    public override void OnToggleEvent(Toggle toggle)
    {
        if (TOG_agree_LIST.TrueForAll(static agreed => agreed.IsOn)) Close();
    }

    public override void OnButtonEvent(Button button)
    {
        if (BTN_btnDetail_LIST.IndexOf(button) is >= 0 and var text) Device.OpenAddress(Statics.Instance.systems.Get(_texts[text].Setting, ApiSpec.ServerUrl + _texts[text].Page));
        else foreach (var agreed in TOG_agree_LIST) agreed.IsOn = true;
    }
}

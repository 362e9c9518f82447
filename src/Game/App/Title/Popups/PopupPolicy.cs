namespace Zemvora2;

/// <summary>What the player agrees to: the game's own words, unless the table "systems" names a page on the web.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupPolicy))]
public sealed partial class PopupPolicy : KzmPopup
{
    public static void ShowService() => Show("service_policy_url", "POPUP_AGREEMENTS_SERVICE", "POLICY_SERVICE");

    public static void ShowPrivacy() => Show("private_policy_url", "POPUP_AGREEMENTS_PRIVACY", "POLICY_PRIVACY");

    static void Show(string setting, string title, string text)
    {
        if (Statics.Instance.systems.Get(setting, "") is { Length: > 0 } page && Device.OpenAddress(page))
            return;
        PopupManager.Instance.Show<PopupPolicy>(popup =>
            (popup.TXT_txtTitle.Text, popup.TXT_text.Text) = (title.Locale(), text.Locale())
        );
    }

    public override void OnButtonEvent(Button button) => Close();
}

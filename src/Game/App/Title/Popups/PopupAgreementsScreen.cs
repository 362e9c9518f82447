namespace Zemvora2;

/// <summary>The terms of the service and of privacy. Closing it means that the player has agreed.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupAgreementsScreen))]
public sealed partial class PopupAgreementsScreen : KzmPopup
{
    protected override void PostOpen() => isBackButtonUsable = false;

    public override void OnToggleEvent(Toggle toggle)
    {
        if (TOG_agree_LIST.TrueForAll(static agreed => agreed.IsOn))
            Close();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnDetail_LIST[0])
            GamePages.ShowServicePolicy();
        else if (button == BTN_btnDetail_LIST[1])
            GamePages.ShowPrivacyPolicy();
        else
            foreach (var agreed in TOG_agree_LIST)
                agreed.IsOn = true;
    }
}

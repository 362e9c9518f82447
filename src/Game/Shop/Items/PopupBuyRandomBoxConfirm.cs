using KZMFramework;

namespace Zemvora2;

/// <summary>Asks before a held booster is given up for another box. The answer is in parameter "p1".</summary>
public sealed partial class PopupBuyRandomBoxConfirm : KzmPopup
{
    public const string PARAM_KEY_RESULT = "p1";

    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_message.Text = "POPUP_RANDOMBOX_BUY_AGAIN".Locale(PopupBuyRandomBox.RebuyPrice.ToCommaString());
    }

    public override void OnButtonEvent(Button button)
    {
        _param[PARAM_KEY_RESULT] = button == BTN_yes;
        Close();
    }
}

using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Asks before a package is paid. The answer is in parameter "p2".</summary>
public sealed partial class PopupBuyItemConfirm : KzmPopup
{
    public const string PARAM_KEY_YES = "p2";

    public void SetInfo(ItemPackage package)
    {
        CommonRewardCell.Lay(package.Items, OBJ_items);
        _balance.Show(package.PriceType.ToItemType());
        TXT_message.Text = $"POPUP_BUY_ITEM_CONFIRM_{package.PriceType.ToItemType()}".Locale(
            PopupReward.Sentence(package.Items),
            package.PriceValue.ToCommaString()
        );
    }

    public override void OnButtonEvent(Button button)
    {
        _param[PARAM_KEY_YES] = button == BTN_yes;
        Exit();
    }
}

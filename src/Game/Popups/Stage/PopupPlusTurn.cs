using System.Globalization;
using ServerStatics;

namespace Zemvora2;

/// <summary>The last turn is over and the goal is not met: does the player go on?</summary>
public sealed partial class PopupPlusTurn : KzmPopup
{
    /// <summary>Among the parameters: the player has paid.</summary>
    public const string PARAM_BOUGHT = "bonus";

    /// <summary>None in the fake game scene, where there is no stage to go on with.</summary>
    ItemPackage? _package;

    public void SetInfo(ItemPackage package, bool isFirst)
    {
        _package = package;
        CommonRewardCell.Lay(package.Items, OBJ_items);
        TXT_price.Text = package.cash.ToString(CultureInfo.InvariantCulture);
        TXT_discount.Text = (package.cash + 1).ToString(CultureInfo.InvariantCulture);
        TXT_discount.SetActive(!isFirst);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_buy || _package is null)
        {
            Exit();
            return;
        }
        PackageBuying.Buy(
            _package,
            "/popup/plus_turn",
            isBought =>
            {
                if (!isBought)
                    return;
                _param[PARAM_BOUGHT] = true;
                Close();
            }
        );
    }
}

/*
 * Rolls the credits in a coroutine that PostOpen starts. Dragging is locked in PrevOpen and
 * allowed once the coroutine has set the player's name.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The credits, which roll by themselves and can be dragged.</summary>
public sealed partial class PopupCredit : KzmPopup
{
    /// <summary>Coupons are entered by way of the settings.</summary>
    public const bool IS_SHOW_COUPON = false;

    /// <summary>
    /// With a step every 0.025 seconds this makes at most 48 units a second.
    /// </summary>
    const float StepLength = 1.2f;
    const double StepSeconds = 0.025;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        SR_credit.CanScroll = false;
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        Run(Co_UpdateScroll());
    }

    IEnumerator Co_UpdateScroll()
    {
        TXT_txtName.Text = "POPUP_EPISODEREWARD_NICKNAME".Locale(Me.Instance.SpokenName);
        SR_credit.CanScroll = true;
        while (true)
        {
            // At the end the loop idles frame by frame instead of finishing, so the credits roll
            // on after the player drags them back.
            if (SR_credit.Location >= SR_credit.Range)
                yield return null;
            else
            {
                SR_credit.Location += StepLength;
                yield return Wait.Seconds(StepSeconds);
            }
        }
    }

    public override void OnButtonEvent(Button button) => Close();
}

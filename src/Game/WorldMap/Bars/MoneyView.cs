/*
 * Shows a balance, at once or counted up from the amount last shown. RefreshValue stops a running
 * count before it starts another, and _shown follows the label, so a count cut short goes on from
 * where it stood.
 */
using KZMFramework;
using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.TopUI;

/// <summary>A balance that can count up, and leads to more of its kind.</summary>
public sealed partial class MoneyView : KzmUI
{
    const int MostSteps = 5;
    const double StepSeconds = 0.2;

    Step? _updateValueCo;
    long _shown;

    [Word("money")]
    public EItemType MoneyType { get; set; }

    [Word("icon")]
    public Sprite? Icon { get; set; }

    protected override void OnCreate() => IMG_icon.Sprite = Icon;

    public void RefreshValue(bool withDirecting)
    {
        StopUpdateValueCo();
        if (withDirecting)
            _updateValueCo = Run(Co_UpdateValue());
        else
            Show(Me.Instance.GetMoney(MoneyType));
    }

    public void StopUpdateValueCo()
    {
        _updateValueCo?.Stop();
        _updateValueCo = null;
    }

    IEnumerator Co_UpdateValue()
    {
        var (start, target) = (_shown, Me.Instance.GetMoney(MoneyType));
        // From 100 to 1000 it shows 100, 280, 460, 640 and 820, then the target. A gain of 3 takes
        // 3 steps. A balance that is equal or lower gives no steps, so the division isn't reached
        // and the target shows at once.
        var steps = Math.Min(target - start, MostSteps);
        for (var i = 0; i < steps; i++)
        {
            Show(start + i * ((target - start) / steps));
            yield return Wait.Seconds(StepSeconds);
        }
        Show(target);
    }

    void Show(long amount)
    {
        _shown = amount;
        TXT_amount.Text = amount.ToCommaString();
    }

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/top/coin");
        PopupCashShop.Open(MoneyType);
    }
}

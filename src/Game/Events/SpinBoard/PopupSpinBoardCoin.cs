namespace Zemvora2;

/// <summary>Tells that the lucky coins don't suffice for a spin.</summary>
public sealed partial class PopupSpinBoardCoin : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_confirm)
            Exit();
    }

    protected override void PrevOpen() => TXT_required_coin.Text = $"{GameEventMachine_SPIN.LuckyCoins}";
}

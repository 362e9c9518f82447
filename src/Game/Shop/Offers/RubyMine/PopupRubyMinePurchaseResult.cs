namespace Zemvora2;

/// <summary>Tells that the ruby mine has opened.</summary>
public sealed partial class PopupRubyMinePurchaseResult : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>()?.GetLastOffer() is { } offer)
            UMG_Product.SetImage(offer.ResultImgUrl);
        else
            Close();
    }

    public override void OnButtonEvent(Button button) => Close();
}

/*
 * Shows the result picture of the offer just bought; any button closes it.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Tells that the ruby mine has opened.</summary>
public sealed partial class PopupRubyMinePurchaseResult : KzmPopup
{
    RubyMineOffer? _offer;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // An offer that is already set, as in the sample, is kept. Otherwise the machine's last
        // bought one is taken, whatever its state, and without one the popup closes.
        _offer ??= GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>()?.GetLastOffer();
        if (_offer is not null)
            UMG_Product.SetImage(_offer.ResultImgUrl);
        else
            Close();
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRubyMinePurchaseResult>(static popup =>
            popup._offer = new(Statics.Instance.ruby_mine.Values.First(), RubyMineOffer.EState.Running)
        );
}

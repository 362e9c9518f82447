/*
 * Shows a coin amount that the caller passes in the parameter table under INDICATOR_KEY; the
 * current spin machine, if there is one, supplies the timing.
 */
namespace Zemvora2;

/// <summary>Rises to tell of the lucky coins that missions have paid.</summary>
public sealed partial class PopupSpinBoardIndicator : PopupIndicator
{
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.ShowIndicator<PopupSpinBoardIndicator>(
            param: new() { [GameEventMachine_SPIN.INDICATOR_KEY] = 5 }
        );

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // A missing entry, or one that is no int, counts as 0.
        TXT_reward.Text = "SPIM_EVENT_GET_LUCKY_COIN".Locale(_param[GameEventMachine_SPIN.INDICATOR_KEY] as int? ?? 0);
    }

    protected override void SetExposureTime()
    {
        if (GameEventMachine_SPIN.Current is { } machine)
            SetExposureTIme(machine);
    }
}

/*
 * Shows the player's score above a list of desserts, which is held at its first cell while the
 * popup opens and let go once it is open.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The recipe book: what the player has baked in this season.</summary>
public sealed partial class PopupBakeryCollection : KzmPopup
{
    public void LocateList() => _collectListView.LocateCell(0, ERangeAnchor.FRONT, seconds: 0);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_BAKERY.Current is not { } machine)
        {
            Log.Warning("[PopupBakeryCollection.PrevOpen] The bakery has no machine.");
            Close();
            return;
        }
        TXT_Score.Text = machine.ScoreComponent.MyScore.ToCommaString();
        _collectListView.ResetListView();
        // Must come after the list is reset; PostOpen releases it.
        _collectListView.LockLocate(0, ERangeAnchor.FRONT);
    }

    protected override void PostOpen() => _collectListView.UnlockLocate();

    /// <summary>
    /// Releases the lock here as well, in case the popup closes before PostOpen has run.
    /// </summary>
    protected override void PostClose() => _collectListView.UnlockLocate();
}

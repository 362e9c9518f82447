/*
 * Fills the track before the popup opens and again once it is open. PrevOpen also starts the
 * status line; PostOpen leaves if the player is not in the contest, and otherwise frees the list
 * that ShowTrack has pinned.
 */
namespace Zemvora2;

/// <summary>The track by the sea, with a lane for each member of the player's group.</summary>
public sealed partial class PopupRunningMain : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_btnRewardInfo)
            PopupManager.Instance.Show<PopupRunningRewardInfo>();
        else if (button == BTN_btnDetail)
            PopupManager.Instance.Show<PopupRunningDetail>();
    }

    protected override void PrevOpen()
    {
        ShowTrack();
        _status.Follow(EGameEventId.RUNNING_END);
        if (GameEventMachine_RUNNING_END.Current?.GroupComponent.CurrentRank == 1)
            SDB_Host.PlayAnimation("cheer");
    }

    protected override void PostOpen()
    {
        if (GameEventMachine_RUNNING_END.Current is not { IsPlayerIn: true })
        {
            Exit();
            return;
        }
        ShowTrack();
        _tableView.UnlockLocate();
    }

    /// <summary>
    /// Also releases the pin from PrevOpen when PostOpen left early, before its own unlock.
    /// </summary>
    protected override void PostClose() => _tableView.UnlockLocate();

    void ShowTrack()
    {
        // The refresh must come first, since the pin is worked out from the members and the index
        // it stores.
        _tableView.RefreshFriendData();
        _tableView.LockAutoLocate();
    }
}

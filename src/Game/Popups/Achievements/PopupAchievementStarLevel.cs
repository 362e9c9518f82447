/*
 * Wraps the strip of star levels with two arrow buttons and the labels. The strip is held in place
 * while the popup opens, and set free and centred on the player's level once it is open.
 */
namespace Zemvora2;

/// <summary>All star levels in a strip.</summary>
public sealed partial class PopupAchievementStarLevel : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Subscribed before the strip is filled, so that the first selection already sets the
        // arrows.
        _tableView.Selected += ShowWays;
        _tableView.Init(TXT_Name, TXT_Level);
        _tableView.ResetListView();
        _tableView.LockAutoScroll = true;
        _tableView.LockLocate(_tableView.CurrentIndex, ERangeAnchor.CENTER);
    }

    void ShowWays()
    {
        BTN_ScrollToLeft.IsInteractable = _tableView.HasLower;
        BTN_ScrollToRight.IsInteractable = _tableView.HasHigher;
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        // The hold has to go before the strip can be located anew.
        _tableView.UnlockLocate();
        _tableView.LockAutoScroll = false;
        _tableView.LocateToCurrentLevel();
    }

    protected override void PostClose()
    {
        _tableView.UnlockLocate();
        _tableView.Release();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_X)
            Close();
        else if (button == BTN_ScrollToLeft)
            _tableView.MoveToLeft();
        else if (button == BTN_ScrollToRight)
            _tableView.MoveToRight();
    }
}

/*
 * Pages through the items of the running power-up event, with a name, a text and an icon for each.
 * PrevOpen takes the ids from the event machine and shows the first, or closes the popup when the
 * event isn't running or lists nothing. The arrow buttons then step through ShowItem, which relies
 * on that list not being empty.
 */
namespace Zemvora2;

/// <summary>The boosters that the running event makes stronger, one at a time.</summary>
public sealed partial class PopupItemPowerUpDetail : KzmPopup
{
    List<int> _ItemIds = [];
    int _shownIndex;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Prev)
            ShowItem(_shownIndex - 1);
        else if (button == BTN_Next)
            ShowItem(_shownIndex + 1);
        else if (button == BTN_Close)
            Close();
    }

    protected override void PrevOpen()
    {
        var machine = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_ITEM_POWER_UP>();
        if (machine is not { State: EGameEventState.Run })
        {
            Close();
            return;
        }

        _ItemIds = machine.PowerUp?.ItemIds ?? [];
        if (_ItemIds.Count == 0)
        {
            var reason = machine.PowerUp is null ? "Do not found static data." : "Invalid static data.";
            Zemvora2Debug.LogError($"[PopupItemPowerUpDetail.PrevOpen] {reason}");
            Close();
            return;
        }
        ShowItem(0);
    }

    /// <summary>After the last comes the first again.</summary>
    void ShowItem(int index)
    {
        // Adding the count keeps the remainder from going negative: of 3 items, index -1 gives 2 %
        // 3 = 2, the last.
        _shownIndex = (index + _ItemIds.Count) % _ItemIds.Count;
        var itemId = _ItemIds[_shownIndex];
        TXT_Name.Text = ItemIdsData.NameKey((int)EItemType.ITEM, itemId).Locale();
        TXT_Desc.Text = $"ITEM_POWERUP_DESC_{itemId}".Locale();
        AIMG_Icon.SetSprite($"item_3_{itemId}", "item_3_99", maintainSize: true);
    }
}

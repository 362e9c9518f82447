/*
 * Builds a list of the machine's prizes with the names of those who drew them. PostOpen turns the
 * rows of ConvertTo into GachaEventResultItem cells and keeps them in _cellList. Their heights
 * depend on the laid-out name tags, so OnLateFrame checks them each frame and SortCells stacks
 * them again when one has changed. The draws come from gacharace_history_list, which
 * PopupGachaEventCapsule fetches before it opens this popup.
 */
namespace Zemvora2;

/// <summary>Who drew what: each prize of the machine, with a tag for each of its copies.</summary>
public sealed partial class PopupGachaEventResult : KzmPopup
{
    /// <param name="nickNames">The winners, oldest draw first.</param>
    public sealed record UserRewardData(string itemId, string[] nickNames, int rareness, int totalNicknameCount);

    /// <summary>For one from outside the group, who must not keep the others off the list.</summary>
    const string UnknownWinner = "...";
    const float _topMargin = -4,
        _bottomMargin = -4;

    readonly List<GachaEventResultItem> _cellList = [];

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnX)
            Exit();
    }

    /// <summary>The rarest first.</summary>
    public UserRewardData[] ConvertTo()
    {
        // PostOpen makes the same check and exits first, so this throws only for a caller that has
        // not checked.
        if (GameEventMachine_GACHA.Current is not { IsUsable: true } machine)
            throw new InvalidOperationException("GACHA_EVENT_MACHINE is NULL");

        var members = machine.GroupComponent.Members ?? [];
        // Keyed by prize id as text, as static_id is. A prize that nobody drew yields an empty
        // sequence, not an error, and each of its tags then shows a dash.
        var draws = ServerModel.Instance.gacharace_history_list.ToLookup(
            draw => draw.static_id,
            draw => members.Find(member => $"{member.UserId}" == draw.user_id)?.Name ?? UnknownWinner
        );
        return
        [
            .. machine
                .Prizes.OrderByDescending(prize => prize.rareness)
                .ThenBy(prize => prize.total_count)
                .Select(prize => new UserRewardData(
                    prize.item_id,
                    [.. draws[$"{prize.id}"]],
                    prize.rareness,
                    prize.total_count
                )),
        ];
    }

    protected override void PostOpen()
    {
        if (GameEventMachine_GACHA.Current is not { IsUsable: true, GachaEvent: not null })
        {
            Exit();
            return;
        }
        foreach (var prize in ConvertTo())
        {
            var cell = Layout.Create<GachaEventResultItem>(RT_Content.Owner);
            var item = ItemIdsData.ParseItemIDs(prize.itemId)[0];
            cell.SetData(prize.totalNicknameCount, prize.nickNames, prize.rareness, item);
            _cellList.Add(cell);
        }
    }

    protected override void OnLateFrame()
    {
        var hasChanged = false;
        foreach (var cell in _cellList)
            hasChanged |= cell.CheckSizeDirty();
        if (hasChanged)
            SortCells();
    }

    void SortCells()
    {
        // Y falls from the top margin. Cells of 108 and 150 stand at -4 and -112, the next
        // position is -262, and the content becomes 262 + 4 = 266 high.
        var y = _topMargin;
        foreach (var cell in _cellList)
        {
            cell.SetPositionY(y);
            cell.VisibleUnderline(cell != _cellList[^1]);
            y = cell.GetNextPositionY();
        }
        RT_Content.Height = -y - _bottomMargin;
    }
}

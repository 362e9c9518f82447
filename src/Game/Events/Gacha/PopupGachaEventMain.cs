/*
 * Shows the group's ranking and opens the info popups of the race. PrevOpen pins the list at its
 * front and starts Co_Fetch, which asks for the group and the first-come list in one batch.
 * ConvertTo then joins the members with the first comers and the reward tables into rows, and
 * PinAt chooses where the list stands. ReleaseTable frees the list once both the fetch and the
 * opening are done, in either order.
 */
using ServerStatics;
using static Zemvora2.GachaEventMainTableView;

namespace Zemvora2;

/// <summary>The swan lake: the group's ranking, and what each member has won or would win.</summary>
public sealed partial class PopupGachaEventMain : KzmPopup
{
    /// <summary>
    /// Given for a grade without a reward row, so that the cell has a string to parse.
    /// </summary>
    const string NoItem = "0:0:0";

    /// <summary>The lines that are shown in the middle; before and behind them the list stands at its ends.</summary>
    const int FirstCentredLine = 2,
        LastCentredLine = 7;

    /// <summary>The list stays pinned until both the answer has come and the popup has opened; this tells that one has.</summary>
    bool _initedTable;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnX)
            Exit();
        else if (button == BTN_btnMachineInfo)
            PopupManager.Instance.Show<PopupGachaEventMachineInfo>();
        else if (button == BTN_btnRewardInfo)
            PopupManager.Instance.Show<PopupGachaEventRewardInfo>();
        else if (button == BTN_btnInfo)
            PopupManager.Instance.Show<PopupGachaEventInfo>();
    }

    public UserData[] ConvertTo()
    {
        if (GameEventMachine_GACHA.Current is not { GroupComponent.Members: { } members } machine)
            return [];

        // Its order gives the places: the entry at index 0 took place 1.
        var firstComers = ServerModel.Instance.gacharace_firstcome_list;
        var placesGiven = firstComers.Count;
        var canStillCome = machine.IsContestPeriod;
        List<UserData> rows = [];
        foreach (var member in members)
        {
            var takenPlace = firstComers.FindIndex(entry => entry.user_id == $"{member.UserId}") + 1;
            // Members without a place get the next free ones in the order of the member list. With
            // two places given, the first such member is shown the reward of place 3 and the next
            // that of place 4.
            var place = takenPlace > 0 ? takenPlace : ++placesGiven;
            rows.Add(
                new(
                    rank: member.Rank,
                    swanCount: member.Score,
                    thumbnailUrl: member.ProfileUrl,
                    nickname: member.Name,
                    firstComeItemId: canStillCome || takenPlace > 0 ? ItemsOf(machine.FirstComeRewards, place) : "",
                    gotFirstComeItem: takenPlace > 0,
                    resultItemId: ItemsOf(machine.ResultRewards, member.Rank),
                    isMe: member.IsMyData
                )
            );
        }
        return [.. rows];
    }

    protected override void PrevOpen()
    {
        _status.Follow(EGameEventId.GACHA, whenOver: ShowEnd);
        _tableView.LockLocate(0, ERangeAnchor.FRONT);
        Run(Co_Fetch());
    }

    /// <summary>
    /// PostOpen and the end of Co_Fetch may come in either order; the first call only sets the flag
    /// and the second unlocks the list.
    /// </summary>
    protected override void PostOpen() => ReleaseTable();

    protected override void PostClose() => ReleaseTable();

    IEnumerator Co_Fetch()
    {
        // An empty list in the answer would leave that of an earlier season standing.
        ServerModel.Instance.gacharace_firstcome_list.ClearFromServer();
        // Members and first comers come in one answer, since ConvertTo needs both to build a row.
        var calls = GameEventGroupComponent.GroupCalls(GameEventMachine_GACHA.EventIds);
        calls.Add(Server.Instance.gacharace(null, isBatch: true));
        var fetched = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.batch(fetched.Take, calls);
            yield return fetched;
        }
        if (!fetched.IsSuccess)
        {
            Exit();
            yield break;
        }

        var rows = ShowRows();
        // Must come before ReleaseTable, which may unlock the list at once. If the player is not
        // among the rows the index is -1, which PinAt treats as the front.
        PinAt(Array.FindIndex(rows, row => row.isMe), rows.Length);
        ReleaseTable();
    }

    /// <summary>Nobody comes first any more.</summary>
    void ShowEnd()
    {
        TXT_Goal.SetActive(false);
        ShowRows();
    }

    UserData[] ShowRows()
    {
        var rows = ConvertTo();
        _tableView.SetData(rows);
        _tableView.Refresh();
        return rows;
    }

    void PinAt(int myLine, int lines)
    {
        if (myLine < FirstCentredLine)
            _tableView.LockLocate(0, ERangeAnchor.FRONT);
        else if (myLine <= LastCentredLine)
            _tableView.LockLocate(myLine, ERangeAnchor.CENTER);
        else
            _tableView.LockLocate(lines - 1, ERangeAnchor.BACK);
    }

    void ReleaseTable()
    {
        if (_initedTable)
            _tableView.UnlockLocate();
        _initedTable = true;
    }

    static string ItemsOf(IEnumerable<EventReward> rewards, int grade) =>
        rewards.FirstOrDefault(reward => reward.grade == grade)?.item_ids ?? NoItem;
}

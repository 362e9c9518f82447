/*
 * Fills the mailbox lists from the message store and rebuilds them whenever something changes.
 * ResetScrollItems drops unusable messages, splits the rest by tab and hands each list
 * RefreshTableViews as its callback, so a row that is done with its message leads back here.
 * Server updates and the start of a new day take the same path. SelectTab only switches which list
 * is active; the index it stores also decides which list the empty notice looks at, so the lists
 * must be filled before a tab is chosen.
 */
using KZMAds;
using R3;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using ETabType = Zemvora2.ClientDatas.Message.ETabType;
using Message = Zemvora2.ClientDatas.Message;
using UpdateKey = KzmGameService.KzmServerModel.EServerModelUpdateEventKey;

namespace Zemvora2;

/// <summary>The mailbox, with a list of messages and one of gifts.</summary>
public sealed partial class PopupMessageBox : KzmPopup
{
    public const AdsManager.ERewardVideoPlacementId AdPlacement = AdsManager.ERewardVideoPlacementId.MESSAGE_BOX;

    /// <summary>So many rows stay in sight above the place of one that was taken.</summary>
    const int RowsAboveTaken = 3;
    const double SettleSeconds = 0.01;

    /// <summary>
    /// Stays -1 until the first SelectTab, so that call gets past its check for the same tab, and a
    /// refresh before it leaves the empty notice alone.
    /// </summary>
    int _selectedTabIndex = -1;
    IDisposable? _listening;

    public static ETabType IndexToTabType(int index) => index == 1 ? ETabType.Gift : ETabType.Message;

    /// <summary>
    /// Everything but Gift maps to 0, ETabType.None included.
    /// </summary>
    public static int TabTypeToIndex(ETabType tab) => tab == ETabType.Gift ? 1 : 0;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Both subscriptions live in one handle, so OnDestroy ends them together. They pass index
        // 0, which rebuilds the rows without moving a list.
        _listening = Disposable.Combine(
            Broker
                .Receive<UpdateKey>()
                .Where(static key => key is UpdateKey.message_set or UpdateKey.message_stat)
                .Subscribe(_ => RefreshTableViews(ETabType.None, 0)),
            // Item cards give something again, and used-up videos come back.
            TimeManager
                .NewDays(static () => TimeManager.localServerTime)
                .Subscribe(_ => RefreshTableViews(ETabType.None, 0))
        );
        // Comes before SelectTab, which reads the message count of the chosen list to show or hide
        // the empty notice.
        ResetScrollItems();
        SelectTab(ETabType.Message);
        Run(Co_LocateWhenSettled());
        // Scrolling stays off until PostOpen has placed the lists once more.
        TableViewVerticalEnabled(false);
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        UpdateTableLocation();
        TableViewVerticalEnabled(true);
    }

    protected override void OnDestroy() => _listening?.Dispose();

    IEnumerator Co_LocateWhenSettled()
    {
        yield return Wait.Seconds(SettleSeconds);
        UpdateTableLocation();
    }

    public void UpdateTableLocation() => _tableViews.ForEach(static list => list.LocateCell(0, ERangeAnchor.BACK, 0));

    public void TableViewVerticalEnabled(bool isEnabled) =>
        _tableViews.ForEach(list => list.Scroll.CanScroll = isEnabled);

    public void ResetScrollItems()
    {
        MessageManager.Instance.GetMessages(out var all);
        var messages = all.FindAll(CheckMessageUsable);
        foreach (var (i, list) in _tableViews.Index())
        {
            // FindAll makes a new list for each tab, so the advert row inserted below does not get
            // into the shared messages.
            var rows = messages.FindAll(message => message.TabType == list.TabStyle);
            if (list.TabStyle == ETabType.Message && AdsManager.Instance.CheckRewardVideoUsable(AdPlacement, false))
            {
                rows.Insert(0, new Message_Ads());
                AdsManager.Instance.LogExposure(AdPlacement);
            }
            list.Reset(rows, RefreshTableViews);
            ABC_AmountBg_LIST[i].GotoAndStop(rows.Count > 0 ? 1 : 0);
            TXT_Amount_LIST[i].Text = $"{rows.Count}";
        }
    }

    public static bool CheckMessageUsable(Message message)
    {
        // Expiry comes first and rules out a message of any kind. After it, a notice with "0" days
        // left still passes, while "-1" or an empty text does not; an item card needs steps that
        // exist and are not over.
        if (message.IsExpired)
            return false;
        return message.MessageType switch
        {
            EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON => GameEventScheduler.Instance.GetEventMachine(
                EGameEventId.SPECIAL_OFFER_AFFORD_PACKAGE
            )
                is not null,
            EMessageType.NOTICE => Message.MessageStringParse.ParseFunc_Notice_Remain_Day(message)
                is { Length: > 0 } days
                && days.ToInt() >= 0,
            _ when message.IsItemCard => ItemCardSteps.Of(message) is { IsOver: false },
            _ => true,
        };
    }

    public void SelectTab(ETabType tab)
    {
        var index = TabTypeToIndex(tab);
        if (index == _selectedTabIndex)
            return;
        _selectedTabIndex = index;
        foreach (var (i, list) in _tableViews.Index())
            list.SetActive(i == index);
        ABC_Tabs.GotoAndStop(index);
        ShowWhetherEmpty();
    }

    void ShowWhetherEmpty() => OBJ_EmptyMessage.SetActive(_tableViews[_selectedTabIndex].MessageCount == 0);

    /// <summary>Builds the lists anew after something was done with the row at that place of that tab.</summary>
    public void RefreshTableViews(ETabType tab, int acceptIndex)
    {
        // A row's callback can arrive from a server answer or a closed popup after the mailbox
        // itself is gone.
        if (!IsAlive)
            return;
        ResetScrollItems();
        if (_selectedTabIndex != -1)
            ShowWhetherEmpty();
        // With index 5 the list is placed with cell 2 in front, so three rows stay above the gap.
        // Up to index 3 the list is not moved.
        if (acceptIndex <= RowsAboveTaken)
            return;
        foreach (var list in _tableViews.Where(list => list.TabStyle == tab))
            list.LocateCell(acceptIndex - RowsAboveTaken, ERangeAnchor.FRONT, 0);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (BTN_Tab_LIST.IndexOf(button) is >= 0 and var index)
            SelectTab(IndexToTabType(index));
    }
}

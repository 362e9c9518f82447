/*
 * Fills the shop's heart page: packages sold for rubies, and either the heart count with a
 * countdown or the clock of free hearts. OpenShop calls BuildHeartPage, which lets
 * RefreshFreeHearts choose the panel, then follows the heart count and lists the packages. The
 * three subscription fields change only through Replace, so a rebuilt page leaves no earlier
 * listener running and all of them end with the shop.
 */
using R3;

namespace Zemvora2;

// The heart page.
public sealed partial class PopupCashShop
{
    public sealed record HeartBuyInfo(int buyHeartCnt, int usingRubyCnt, int packageId);

    const int FewestHeartsSold = 5;
    const float QuestionFontSize = 26,
        CountdownFontSize = 40,
        CountdownOutline = 4;

    static readonly string[] HeartSlots = ["ani", "heart", "bg"];

    HeartBuyInfo[] _heartBuyInfos = [];
    IDisposable? _heartCount,
        _nextHeartCountdown,
        _freeHeartCountdown;

    static HeartSimulator Hearts => ServerModel.Instance.HeartSimulator;

    void BuildHeartPage()
    {
        RefreshFreeHearts();
        Replace(ref _heartCount, Hearts.HeartCountObserable.Subscribe(ShowHeartCount));

        // A package's index here is also its panel's index and its button's index in
        // BTN_btnHeartBuy. Packages of fewer than five hearts are dropped before the first two are
        // taken, in table order.
        _heartBuyInfos =
        [
            .. PackagesOf(EItemType.HEART)
                .Where(package => package.Items[0].item_count >= FewestHeartsSold)
                .Take(COUNT_HEART_BTN)
                .Select(package => new HeartBuyInfo(package.Items[0].item_count, package.cash, package.id)),
        ];
        TXT_txtMaxHeartCount.Text = "SHOP_MAX_HEART".Locale(IslandStageAllClearAssistant.GetHeartMaxCount());
        TXT_txtHeartRequest.Text = "BTN_HELP_FRIEND".Locale();
        ShowHeartPackage(0, TXT_txtHeartBuy1, TXT_txtNeedRuby1);
        ShowHeartPackage(1, TXT_btnHeartBuy2, TXT_txtNeedRuby2);
    }

    void ShowHeartPackage(int position, Label hearts, Label price)
    {
        // With a single package the second panel is hidden and its labels stay untouched.
        OBJ_heartPackage_LIST[position].SetActive(position < _heartBuyInfos.Length);
        if (_heartBuyInfos.ElementAtOrDefault(position) is not { } package)
            return;
        hearts.Text = "BTN_BUY_HEART".Locale(package.buyHeartCnt);
        price.Text = $"{package.usingRubyCnt}";
    }

    void BuyHearts(int position)
    {
        // A position without a package does nothing.
        if (_heartBuyInfos.ElementAtOrDefault(position) is { } package)
            CashShopBuying.BuyPackage(package.packageId, package.usingRubyCnt, "하트 구매 실패!");
    }

    void ShowHeartCount(long count)
    {
        // The countdown writes to the same label as the question below, so it has to end first or
        // its next tick would overwrite that question.
        Replace(ref _nextHeartCountdown, null);
        var isFull = count >= IslandStageAllClearAssistant.GetHeartMaxCount();
        PlayHeart(
            isFull ? "heart_full"
            : count > 0 ? "heart_normal"
            : "heart_empty"
        );
        TXT_heartCount.Text = $"{count}";
        TXT_txtLeftHeartTime.SetActive(!isFull);
        TXT_txtHeartRemain.OutlineWidth = isFull ? 0 : CountdownOutline;
        TXT_txtHeartRemain.FontSize = isFull ? QuestionFontSize : CountdownFontSize;
        TXT_txtHeartRemain.Color = isFull ? TXT_txtLeftHeartTime.Color : Color.White;
        if (isFull)
        {
            TXT_txtHeartRemain.Text = "SHOP_NEED_HEART_QUESTION".Locale();
            return;
        }
        var countdown = Hearts.NextHeartRemainSecondsObserable.Subscribe(seconds =>
            TXT_txtHeartRemain.Text = MinutesAndSeconds(TimeSpan.FromSeconds(seconds))
        );
        Replace(ref _nextHeartCountdown, countdown);
    }

    void PlayHeart(string state)
    {
        // RefreshFreeHearts switches the panels before it calls ShowHeartCount, so this check
        // already sees the new state.
        if (OBJ_shopHeartFree.ActiveSelf)
            return;
        SDB_heart.PlayAnimation("cashshop_heart");
        foreach (var slot in HeartSlots)
            SDB_heart.Armature.gotoAndPlayAtBone(state, slot);
    }

    // --- free hearts -----------------------------------------------------------

    void RefreshFreeHeartsIfShown()
    {
        if (TOG_tab3Heart.IsOn)
            RefreshFreeHearts();
    }

    void RefreshFreeHearts()
    {
        // Ends the previous clock before choosing again, so the method can be called at any time,
        // also from the clock's own tick.
        Replace(ref _freeHeartCountdown, null);
        var isFree = FreeTimeLeft() > TimeSpan.Zero;
        OBJ_shopHeartFree.SetActive(isFree);
        OBJ_shopHeartNormal.SetActive(!isFree);
        if (!isFree)
        {
            ShowHeartCount(Hearts.HeartCount);
            return;
        }
        // The end is fixed once and each tick measures against the clock, so late ticks add no
        // error. Adding the remainder to UTC also puts the event's time, measured by
        // localServerTime, on the same clock as the item's.
        var end = TimeManager.GetUtcNow() + FreeTimeLeft();
        Tick();
        var seconds = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock);
        Replace(ref _freeHeartCountdown, seconds.Subscribe(_ => Tick()));

        void Tick()
        {
            var left = end - TimeManager.GetUtcNow();
            TXT_HeartFreeTime.Text = MinutesAndSeconds(left);
            // Chooses afresh instead of just stopping: when the player's item runs out during a
            // heart event, a new clock starts for the event.
            if (left <= TimeSpan.Zero)
                RefreshFreeHearts();
        }
    }

    /// <summary>The player's own item counts before the event, even when it ends earlier.</summary>
    static TimeSpan FreeTimeLeft()
    {
        var item = ServerModel.Instance.GetItem(EItemSubType.INFINITE_HEART);
        if (item is { count: > 0 } && item.ExpiredAt >= TimeManager.GetUtcNow())
            return item.ExpiredAt - TimeManager.GetUtcNow();
        var hotTime = GameEventScheduler.Instance.GetEventMachine(EGameEventId.HOTTIME_HEART);
        return hotTime is { IsUsable: true, gameEvent: { } row }
            ? row.EndAt - TimeManager.localServerTime
            : TimeSpan.Zero;
    }

    /// <summary>
    /// Hours run into the minutes: 1 hour, 5 minutes and 7 seconds give "65:07". Negative times
    /// show as "00:00".
    /// </summary>
    static string MinutesAndSeconds(TimeSpan time) =>
        $"{Math.Max(0, (int)time.TotalMinutes):00}:{Math.Max(0, time.Seconds):00}";

    /// <summary>Ends a subscription; its successor lasts at most as long as the shop.</summary>
    void Replace(ref IDisposable? subscription, IDisposable? next)
    {
        // Remove also disposes the subscription, so the old listener stops here.
        if (subscription is not null)
            _subscriptions.Remove(subscription);
        subscription = next;
        if (next is not null)
            _subscriptions.Add(next);
    }
}

/*
 * Runs the bakery's main popup. PrevOpen subscribes to balance and event changes and then calls
 * Enter, which redraws everything and claims a reward that is due; a change of the event's state
 * enters again. Each Refresh method reads the current machine and does nothing once the popup is
 * closed, so late callbacks may call it freely. Buying materials goes from OfferMaterials through
 * a confirmation to ShowPurchase.
 */
using KZMAds;
using KZMFramework;
using KzmGameService;
using R3;

namespace Zemvora2;

/// <summary>The kitchen: the shelf of materials, the ovens, and the ranking on the menu board.</summary>
public sealed partial class PopupBakeryEventMain : PopupGameEvent_Base
{
    const string SHOWED_TUTORIAL_SEASON = "_sts";
    const int MostShown = 9999;
    const AdsManager.ERewardVideoPlacementId Placement = AdsManager.ERewardVideoPlacementId.BAKERY_ADVANCED_MATERIAL;

    IDisposable? _balanceListener;
    /// <summary>
    /// True from the reward request to its answer. Enter can run several times in that span, and
    /// without this it would ask for the reward twice.
    /// </summary>
    bool _isClaiming;

    static GameEventMachine_BAKERY? Machine => GameEventMachine_BAKERY.Current;
    bool IsShown => IsAlive && !isClosed;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
        else if (button == BTN_btnInfo)
            PopupManager.Instance.Show<PopupBakeryEventInfo>();
        else if (button == BTN_Help)
            PopupManager.Instance.Show<PopupBakeryEventTuto>();
        else if (button == BTN_DessertCollection)
            PopupManager.Instance.Show<PopupBakeryCollection>();
        else if (button == BTN_BuyMaterial || button == BTN_BuyMaterialForFree)
            OfferMaterials();
        else if (button == BTN_Ads)
            RewardVideo.Play(this, BTN_Ads, Placement, _ => ShowAdsReward());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Each slot's handler captures its own place, which is also the oven's id on the server.
        foreach (var (ovenId, slot) in _ovens.Index())
            slot.Pressed = button => OnOvenButton(ovenId, button);
    }

    protected override void PrevOpen()
    {
        _status.Follow(EGameEventId.BAKERY, whenOver: Enter);
        // Rubies can change while the kitchen is open, and the buy button depends on them.
        _balanceListener = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.user_attr)
            .Subscribe(_ => RefreshBuyButtons());
        SubscribeOnChangeEventState(
            EGameEventId.BAKERY,
            _ =>
            {
                // Its recipes and times belong to the state that has just ended. It closes without
                // animation before the kitchen is drawn anew.
                _ovenPopup?.Close(isAnimationEnabled: false);
                if (IsShown)
                    Enter();
            }
        );
        Enter();
    }

    protected override void PostOpen()
    {
        _rankListView.UnlockLocate();
        // The tutorial doesn't open over a reward that is being claimed, nor without a machine or
        // an event.
        if (Machine is not { RewardComponent.IsItTimeToGetReward: false, gameEvent.season: var season } machine)
            return;
        // The season of the last showing is stored, so the tutorial opens by itself once per
        // season; BTN_Help still opens it at will.
        if (machine.LocalCacheComponent.Get(SHOWED_TUTORIAL_SEASON, 0) == season)
            return;
        machine.LocalCacheComponent.Set(SHOWED_TUTORIAL_SEASON, season);
        PopupManager.Instance.Show<PopupBakeryEventTuto>();
    }

    protected override void PostClose()
    {
        // The marks are written on closing, so ovens that finished during the visit count as seen
        // too.
        Machine?.SetFlagEmphasisLocalCacheValue();
        // A countdown left running would keep writing to the slot and call RefreshOvens.
        _ovens.ForEach(slot => slot.StopTimer());
        _balanceListener?.Dispose();
        _rankListView.UnlockLocate();
    }

    protected override void OnDestroy()
    {
        // Covers a popup destroyed without PostClose; disposing a second time does nothing.
        _balanceListener?.Dispose();
        base.OnDestroy();
    }

    void Enter()
    {
        // Without a machine there is nothing to show, so the kitchen closes.
        if (Machine is not { } machine)
        {
            Close();
            return;
        }
        RefreshAll(machine);
        ClaimDueReward(machine);
    }

    void ClaimDueReward(GameEventMachine_BAKERY machine)
    {
        if (!machine.IsRewardDue || _isClaiming)
            return;
        _isClaiming = true;
        machine.RewardComponent.RequestReward(isSuccess =>
        {
            // Cleared before success is looked at, so after a failure the next Enter can try
            // again.
            _isClaiming = false;
            if (!isSuccess)
            {
                SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "CONTEST_EVENT_FAIL_REWARD");
                return;
            }
            RefreshRanking();
            PopupManager.Instance.Show<PopupBakeryEventReward>();
        });
    }

    void RefreshAll(GameEventMachine_BAKERY machine)
    {
        RefreshMaterials();
        RefreshRanking();
        RefreshOvens();
        RefreshBuyButtons();
        RewardVideo.Offer(BTN_Ads, Placement, isWanted: machine.CheckAdsEnable(Placement));
    }

    void RefreshMaterials()
    {
        if (!IsShown || Machine is not { } machine)
            return;
        // The labels must stand in the order of EEventGoodType from EGG on: the label at place 2
        // shows EGG + 2. A stock of 12000 is shown as 9999.
        foreach (var (place, label) in TXT_Material_LIST.Index())
            label.Text = $"{Math.Min(MostShown, machine.GetMaterialCount((int)EEventGoodType.EGG + place))}";
    }

    void RefreshRanking()
    {
        if (!IsShown)
            return;
        _rankListView.ResetListView();
        _rankListView.LockAutoLocate();
        if (TakesInput)
            Run(_rankListView.Co_UnlockSettled());
    }

    void RefreshBuyButtons()
    {
        if (!IsShown || Machine is not { } machine)
            return;
        // Outside the contest nothing is offered for free, even if today's set has not been taken.
        var isFree = machine.IsContestPeriod && machine.IsMaterialFreeToBuy;
        BTN_BuyMaterialForFree.SetActive(isFree);
        if (isFree)
            SDB_BuyMaterialForFreeFx.PlayAnimation("play");
        // The priced button takes the free one's place, also outside the contest, where it is
        // visible but can't be pressed.
        BTN_BuyMaterial.SetActive(!isFree);
        BTN_BuyMaterial.IsInteractable = machine.IsContestPeriod && machine.CanAffordMaterials;
        TXT_BuyMaterialCost.Text = $"{machine.MaterialCost}";
    }

    void ShowAdsReward()
    {
        if (RewardVideo.TakeRewards(Placement, out var items))
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
        // The rewards are taken even if the kitchen has closed during the video; only the redraw
        // needs it open.
        if (IsShown && Machine is { } machine)
            RefreshAll(machine);
    }

    void OfferMaterials()
    {
        if (Machine is not { CanAffordMaterials: true } machine)
            return;
        // Text for the question: a free set has the word for free and no currency, a paid one its
        // cost and the name of the currency.
        var (price, money) = machine.IsMaterialFreeToBuy
            ? ("BTN_FREE".Locale(), "")
            : ($"{machine.MaterialCost}", "RUBY".Locale());
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "BAKERY_MAIN_CONFIRM_BUY_MATERIALS".Locale(
                price,
                money,
                machine.IsMaterialFreeToBuy ? price : GoodsText.Money(EItemType.RUBY, machine.MaterialCost)
            ),
            machine.IsMaterialFreeToBuy ? null : SimplePopup.Spends,
            inYesCallback: () => Machine?.TryBuyMaterials(ShowPurchase)
        );
    }

    void ShowPurchase(bool isSuccess)
    {
        // A success that brings no rewards is treated as a failed purchase, since there would be
        // nothing to show.
        if (!isSuccess || ServerModel.Instance.reward_list.Count == 0)
        {
            RefreshStock();
            if (Machine is { IsContestPeriod: true }) // after the end the refusal itself has said so
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", "TITLE_BUY_FAIL");
            return;
        }
        PopupManager.Instance.Show<PopupBakeryPurchase>(
            static _ => SoundManager.Instance.Play("treasure_item", ESoundGroup.SFX_UI),
            closedCallback: _ => RefreshStock(),
            param: KZMCommon.Hash(
                PopupBakeryPurchase.OPENPARAM_KEY_REWARD_REASON,
                RewardReason.GAMEEVENT_BAKERY_BUY_MATERIAL
            )
        );
    }

    /// <summary>
    /// A purchase changes both the stock and whether the next set is free or affordable.
    /// </summary>
    void RefreshStock()
    {
        RefreshMaterials();
        RefreshBuyButtons();
    }
}

/*
 * Runs one booster cell, from its looks to its purchase. SetView stores what the cell stands for;
 * ChooseIfPossible then reads the count and the payments kept by StageFare, settles Selected and
 * has Refresh draw the result. Touches, closed purchase popups and the end of a chosen free time
 * go through ChangeSelectAndRefresh, which also updates the choice remembered by StageReadyHelper
 * and tells the owner. Refresh stops the countdown coroutine before it may start a new one, so at
 * most one runs.
 */
using ServerStatics;
using Zemvora2.Popup.StageReady;
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>A booster before a stage: taken along by a touch, bought by one when there is none.</summary>
public sealed partial class StageReadyItem : KzmUI
{
    const double FreeTimeTickSeconds = 0.3;
    const int MostFreeMinutes = 99;

    /// <summary>The numbers in the names of the power-up effect's animations; other boosters have 0.</summary>
    static readonly Dictionary<EItemSubType, int> _powerUpAnimations = new()
    {
        [RANDOM_BLIV] = 1,
        [CALLING_STRAIGHT_BLIV] = 2,
        [CALLING_SUPPORT_GROUP] = 24,
        [FIRECRACKER_BLIV] = 29,
    };

    int _itemId = -1,
        _count;

    /// <summary>What a failed start has paid for in this cell. It stays chosen until a stage takes it along.</summary>
    int? _prepaidId;
    /// <summary>
    /// A time long past means not free, so IsFree is false before SetView and for boosters without
    /// a running timed form.
    /// </summary>
    DateTime _freeTimeEndAt = KZMCommon.Time1970;
    Step? _freeTimeCo;
    Action<StageReadyItem>? _onClickCallback;

    public bool Selected { get; private set; }
    public bool IsPowerUp { get; private set; }

    /// <summary>The stage doesn't allow it.</summary>
    public bool IsDisabled { get; private set; }

    /// <summary>Won in events, never sold.</summary>
    public bool IsEventRewardItem => (EItemSubType)_itemId is CALLING_SUPPORT_GROUP or ADD_TURNS_X2;
    public bool IsRandomBox => (EItemSubType)_itemId == RANDOM_BOX;

    /// <summary>It costs none while its timed form runs.</summary>
    public bool IsFree => TimeManager.GetUtcNow() < _freeTimeEndAt;

    /// <summary>What the stage gets; from the random box whatever was drawn, -1 before.</summary>
    public int ItemId => IsRandomBox ? _prepaidId ?? StageReadyHelper.GetObtainedItem()?.item_id ?? -1 : _itemId;

    bool IsAtHand => _count > 0 || IsFree;

    public void SetView(int itemId, bool isDisabled, bool isOnPowerUp, Action<StageReadyItem>? onClickCallback)
    {
        (_itemId, IsDisabled, IsPowerUp, _onClickCallback) = (itemId, isDisabled, isOnPowerUp, onClickCallback);
        // Comes first, because IsFree decides below whether a payment counts and whether the
        // booster is at hand.
        InitFreeTimeEndAt();
        // The random box is chosen whenever something has been drawn, whatever the remembered
        // choice says.
        ChooseIfPossible(IsRandomBox || StageReadyHelper.IsSelectedItem(itemId));
        // A remembered choice that can't be kept is forgotten, or it would return by itself once
        // the booster is in stock again.
        if (!Selected)
            StageReadyHelper.SetItemSelect(itemId, false);
    }

    /// <summary>
    /// Passes the present choice on as a wish: a booster that is used up drops out, one that was
    /// paid for stays chosen.
    /// </summary>
    public void RefreshAfterFailedStart() => ChooseIfPossible(Selected);

    void ChooseIfPossible(bool isWanted)
    {
        ReadCount();
        // The cast makes "no match" null instead of 0, which would pass for an id.
        var prepaid = StageFare.PrepaidItemIds.Where(IsOwn).Cast<int?>().FirstOrDefault();
        // A disabled or free cell ignores the payment, which stays in StageFare's list.
        _prepaidId = IsDisabled || IsFree ? null : prepaid;
        // With a count of 0 and no free time a wanted booster stays unchosen, but a prepaid one is
        // chosen all the same.
        Selected = _prepaidId is not null || (isWanted && IsAtHand && !IsDisabled);
        Refresh();
    }

    /// <summary>
    /// For the random box the payment carries the id of the drawn booster, not that of the box.
    /// </summary>
    bool IsOwn(int itemId) => IsRandomBox ? StageReadyHelper.IsRandomBoxItem(itemId) : itemId == _itemId;

    void ReadCount() =>
        _count = IsRandomBox
            ? (int)(StageReadyHelper.GetObtainedItem()?.count ?? 0)
            : ServerModel.Instance.GetItemCount(_itemId);

    void InitFreeTimeEndAt()
    {
        var timed = ServerModel.Instance.GetItem(Item.ToInfiniteSubType(_itemId));
        _freeTimeEndAt = timed is { IsUnlimited: true } ? timed.ExpiredAt : KZMCommon.Time1970;
    }

    // --- looks ---------------------------------------------------------------

    void Refresh()
    {
        StopFreeTimeCo();
        IMG_Free.SetActive(false);
        DB_PowerUp.SetActive(false);
        IMG_Prepaid.SetActive(_prepaidId is not null);
        ICS_CountBg.ColorIndex = GetColorIndex();
        if (IsRandomBox)
            Refresh_RandomBox();
        else
            Refresh_Item();
    }

    void Refresh_Item()
    {
        IMG_Count.SetActive(_prepaidId is null);
        TXT_Count.SetActive(_count > 0);
        // Shows what would be left: 3 becomes 2 once chosen, but stays 3 while the booster is
        // free.
        TXT_Count.Text = $"{(Selected && !IsFree ? _count - 1 : _count)}";
        TXT_Plus.SetActive(_count < 1 && !IsEventRewardItem);
        TXT_QuestionMark.SetActive(_count < 1 && IsEventRewardItem);
        ShowIcon(_itemId);
        if (IsDisabled || !IsFree)
            return;
        IMG_Free.SetActive(true);
        IMG_Count.SetActive(false);
        _freeTimeCo = Run(Co_FreeTime());
    }

    void Refresh_RandomBox()
    {
        IMG_Count.SetActive(false);
        // Before a draw ItemId is -1, so the box shows its own picture.
        ShowIcon(IsDisabled || ItemId == -1 ? _itemId : ItemId);
    }

    void ShowIcon(int shownId)
    {
        var state = Selected ? "use" : "idle";
        AIMG_Icon.SetSprite($"item_3_{shownId}_{(IsDisabled ? "disable" : state)}", $"item_3_{shownId}_idle");
        IMG_spaceFrame.SetActive(!Selected && !IsDisabled);
        if (IsDisabled || !IsPowerUp)
            return;
        var number = _powerUpAnimations.GetValueOrDefault((EItemSubType)shownId);
        DB_PowerUp.SetActive(true);
        DB_PowerUp.GotoAndPlay(Selected ? "activated" : "inactivated");
        DB_PowerUp.GotoAndPlayWithArmature("item", Selected ? $"type_3_sub_{number}_" : "none");
    }

    int GetColorIndex() =>
        IsDisabled ? 2
        : Item.GetGrade(_itemId) == 2 ? 1
        : 0;

    IEnumerator Co_FreeTime()
    {
        while (IsFree)
        {
            var left = _freeTimeEndAt - TimeManager.GetUtcNow();
            // 98 minutes and 5 seconds read 98:05; 99 minutes and 30 seconds are over the limit
            // and read just 99.
            TXT_FreeRemainingTime.Text =
                left.TotalMinutes > MostFreeMinutes
                    ? $"{MostFreeMinutes}"
                    : $"{(int)left.TotalMinutes:00}:{left.Seconds:00}";
            yield return Wait.Seconds(FreeTimeTickSeconds);
        }
        // Cleared before the redraw, or StopFreeTimeCo would stop the coroutine that is still
        // running these lines.
        _freeTimeCo = null;
        // A free choice doesn't turn into one that costs: it is dropped even when the count is
        // above 0.
        if (Selected)
            ChangeSelectAndRefresh(false);
        else
            Refresh();
    }

    void StopFreeTimeCo()
    {
        _freeTimeCo?.Stop();
        _freeTimeCo = null;
    }

    // --- choosing and buying -------------------------------------------------

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_Self || IsDisabled)
            return;
        // What is paid for can't be put back by a touch, so this test stands before the one for
        // Selected.
        if (_prepaidId is not null)
            TopIndicatorManager.Instance.Show("READY_PREPAID".Locale());
        else if (Selected)
            ChangeSelectAndRefresh(false);
        else if (IsRandomBox)
            ShowBuyRandomBoxPopup();
        else if (IsAtHand)
        {
            SoundManager.Instance.Play("item_select", ESoundGroup.SFX_UI);
            ChangeSelectAndRefresh(true);
        }
        else
        {
            SoundManager.Instance.Play("button", ESoundGroup.SFX_UI);
            if (IsEventRewardItem)
                PopupManager.Instance.Show<PopupHowToGetEventItem>(
                    param: KZMCommon.Hash(PopupHowToGetEventItem.PARAM_KEY_ITEM_ID, _itemId)
                );
            else
                ShowBuyItemPopup();
        }
    }

    void ChangeSelectAndRefresh(bool isSelected)
    {
        Selected = isSelected || _prepaidId is not null;
        StageReadyHelper.SetItemSelect(_itemId, Selected);
        Refresh();
        _onClickCallback?.Invoke(this);
    }

    public void ShowBuyPopup()
    {
        if (IsRandomBox)
            ShowBuyRandomBoxPopup();
        else
            ShowBuyItemPopup();
    }

    void ShowBuyRandomBoxPopup() => PopupManager.Instance.Show<PopupBuyRandomBox>(closedCallback: _ => TakeBought());

    void ShowBuyItemPopup()
    {
        if (!CheckFrugalPackage())
            ShowPackages();
    }

    /// <summary>True when the player has coupons for this booster and is asked about them first.</summary>
    bool CheckFrugalPackage() => PackageCoupon.TryOffer(_itemId, used: TakeBought, declined: ShowPackages);

    void ShowPackages() =>
        PopupManager.Instance.Show<PopupBuyItem>(
            closedCallback: _ => TakeBought(),
            param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, _itemId)
        );

    /// <summary>What was bought is taken along.</summary>
    void TakeBought()
    {
        // The popup can close after the cell is gone, and then there is nothing left to redraw.
        if (!IsAlive)
            return;
        ReadCount();
        // Goes by the count, not by the popup's answer: without a purchase a count of 0 leaves the
        // booster unchosen, and the owner is told either way.
        ChangeSelectAndRefresh(_count > 0);
    }
}

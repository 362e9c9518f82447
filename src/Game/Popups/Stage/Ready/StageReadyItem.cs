using System.Globalization;
using ServerStatics;
using Zemvora2.Popup.StageReady;

namespace Zemvora2;

/// <summary>A booster before a stage: taken along by a touch, bought by one when there is none.</summary>
public sealed partial class StageReadyItem : KzmUI
{
    int _itemId = -1,
        _count;
    DateTime _freeTimeEndAt = KZMCommon.Time1970;
    Action<StageReadyItem> _onClickCallback = null!;

    public bool Selected { get; private set; }
    public bool IsPowerUp { get; private set; }

    /// <summary>The stage doesn't allow it.</summary>
    public bool IsDisabled { get; private set; }

    /// <summary>Won in events, never sold.</summary>
    public bool IsEventRewardItem =>
        (EItemSubType)_itemId is EItemSubType.CALLING_SUPPORT_GROUP or EItemSubType.ADD_TURNS_X2;
    public bool IsRandomBox => (EItemSubType)_itemId == EItemSubType.RANDOM_BOX;

    /// <summary>It costs none while its timed form runs.</summary>
    public bool IsFree => TimeManager.GetUtcNow() < _freeTimeEndAt;

    /// <summary>What the stage gets; from the random box whatever was drawn, -1 before.</summary>
    public int ItemId => !IsRandomBox ? _itemId : StageReadyHelper.GetObtainedItem()?.item_id ?? -1;

    public void SetView(int itemId, bool isDisabled, bool isPowerUp, Action<StageReadyItem> onClickCallback)
    {
        (_itemId, IsDisabled, IsPowerUp, _onClickCallback) = (itemId, isDisabled, isPowerUp, onClickCallback);
        ReadCount();
        Selected =
            !IsDisabled
            && (IsRandomBox ? _count > 0 : StageReadyHelper.IsSelectedItem(itemId) && (_count > 0 || IsFree));
        if (!Selected && !IsRandomBox)
            StageReadyHelper.SetItemSelect(itemId, false);
        Refresh();
    }

    void ReadCount()
    {
        _count = IsRandomBox
            ? (int)(StageReadyHelper.GetObtainedItem()?.count ?? 0)
            : ServerModel.Instance.GetItemCount(_itemId);
        var timed = ServerModel.Instance.GetItem(Item.ToInfiniteSubType(_itemId));
        _freeTimeEndAt = timed is { IsUnlimited: true } ? timed.ExpiredAt : KZMCommon.Time1970;
    }

    void Refresh()
    {
        var shown = IsRandomBox && _count > 0 ? ItemId : _itemId;
        AIMG_Icon.SetSprite(
            $"item_3_{shown}_{(IsDisabled ? "disable" : Selected ? "use" : "idle")}",
            $"item_3_{shown}_idle"
        );
        IMG_Count.SetActive(_count > 0 && !IsFree && !IsRandomBox);
        TXT_Count.Text = (Selected ? _count - 1 : _count).ToString(CultureInfo.InvariantCulture);
        IMG_Count.IsGrey = IsDisabled;
        var isMissing = _count == 0 && !IsFree && !IsDisabled;
        IMG_Plus.SetActive(isMissing && !IsEventRewardItem);
        IMG_QuestionMark.SetActive(isMissing && IsEventRewardItem);
        TXT_FreeRemainingTime.SetActive(IsFree);
        DB_PowerUp.SetActive(IsPowerUp && !IsDisabled);
        if (IsPowerUp)
            DB_PowerUp.GotoAndPlay(Selected ? "activated" : "inactivated");
        ShowFreeTime();
    }

    void ShowFreeTime()
    {
        if (!TXT_FreeRemainingTime.Object.ActiveSelf)
            return;
        var left = _freeTimeEndAt - TimeManager.GetUtcNow();
        TXT_FreeRemainingTime.Text =
            left.TotalMinutes > 99
                ? "99"
                : string.Create(CultureInfo.InvariantCulture, $"{(int)left.TotalMinutes:00}:{left.Seconds:00}");
        if (left <= TimeSpan.Zero)
            ChangeSelectAndRefresh(false);
    }

    protected override void OnFrame() => ShowFreeTime();

    void ChangeSelectAndRefresh(bool isSelected)
    {
        Selected = isSelected;
        StageReadyHelper.SetItemSelect(_itemId, isSelected);
        Refresh();
        _onClickCallback(this);
    }

    public override void OnButtonEvent(Button button)
    {
        if (IsDisabled)
            return;
        if (Selected)
            ChangeSelectAndRefresh(false);
        else if (_count > 0 || IsFree)
        {
            SoundManager.Instance.Play("item_select", ESoundGroup.SFX_UI);
            ChangeSelectAndRefresh(true);
        }
        else
        {
            SoundManager.Instance.Play("button", ESoundGroup.SFX_UI);
            if (IsEventRewardItem)
                TopIndicatorManager.Instance.Show("READY_EVENT_ITEM".Locale());
            else
                ShowBuyPopup();
        }
    }

    /// <summary>What was bought is taken along. Some boosters are only won.</summary>
    public void ShowBuyPopup()
    {
        if (IsEventRewardItem)
            SimplePopup.Alert<PopupManager>(ItemIdsData.NameKey((int)EItemType.ITEM, _itemId), "ITEM_HOW_TO_GET_DESC");
        else if (IsRandomBox)
            PopupManager.Instance.Show<PopupBuyRandomBox>(closedCallback: _ => TakeBought());
        else
            PopupManager.Instance.Show<PopupBuyItem>(
                closedCallback: _ => TakeBought(),
                param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, _itemId)
            );
    }

    void TakeBought()
    {
        if (!IsAlive)
            return;
        ReadCount();
        ChangeSelectAndRefresh(_count > 0);
    }
}

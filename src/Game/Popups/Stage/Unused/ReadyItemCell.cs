/*
 * Runs one booster's toggle, which is locked, disabled or usable as the popup sets it up.
 * SetUsingItemInfo stores the popup's callbacks and shows icon and count; OnToggleEvent then takes
 * one booster out of itemCnt or gives it back, and runs the matching callback. With none left the
 * toggle falls back to off, and a purchase or a hint opens. The buy popup is handed
 * RefreshItemCell, which counts afresh from the server's model. The popup reads isUsingItem,
 * randomBoxItemType and _readyItemType when the stage starts.
 */
using static Zemvora2.EInGameItemType;

namespace Zemvora2;

/// <summary>A booster's switch in <see cref="PopupStageReadyBase"/>.</summary>
public sealed partial class ReadyItemCell : KZMVerticalTableViewCell
{
    /// <summary>Frames of the plate below the icon.</summary>
    enum Plate
    {
        Count = 0,
        Disabled = 1,
        Buy = 2,
        BuyRare = 3,
        HowToGet = 4,
        CountRare = 6,
    }

    /// <summary>Boosters that come with a later stage, and the frames of their locks.</summary>
    static readonly Dictionary<EInGameItemType, (int Stage, int Frame)> _locks = new()
    {
        [LIGHTINFBLIV] = (50, 8),
        [FIREWORKBLIV] = (42, 9),
    };

    Action<EInGameItemType, ERandomBoxItemType>? _isOnCallback;
    Action? _isOffCallback;

    [Word("itemType")]
    public EInGameItemType _readyItemType { get; set; }
    public bool isUsingItem { get; private set; }

    /// <summary>Without the one that is taken along.</summary>
    public uint itemCnt { get; private set; }
    public ERandomBoxItemType randomBoxItemType { get; private set; }

    bool IsRare => _readyItemType is LIGHTINFBLIV or FIREWORKBLIV;
    bool IsWonInEvents => _readyItemType is SUPPORTGROUP or MULMOVE2;

    /// <summary>
    /// Frames follow the ids by range, so renumbering EInGameItemType would change the icons. From
    /// ADDMOVE3 to SUMMON_LINEBLIV the frame is one less than the id.
    /// </summary>
    int IconFrame =>
        _readyItemType switch
        {
            >= ADDMOVE3 and <= SUMMON_LINEBLIV => (int)_readyItemType - 1,
            >= SUPPORTGROUP and <= FIREWORKBLIV => (int)_readyItemType,
            RANDOMBOX => 3,
            _ => 0,
        };

    protected override void Initialze()
    {
        base.Initialze();
        (itemCnt, isUsingItem, randomBoxItemType) = (0, false, ERandomBoxItemType.UNKNOWN);
        TOG_itemUse.SetSilently(false);
    }

    public void SetUsingItemInfo(
        int currentStage,
        Action<EInGameItemType, ERandomBoxItemType> onCallback,
        Action offCallback
    )
    {
        // SetLockItemInfo draws the lock itself when it returns true, so nothing may be drawn over
        // it here.
        if (_readyItemType < ADDMOVE3 || SetLockItemInfo(currentStage))
            return;
        TOG_itemUse.IsInteractable = true;
        (_isOnCallback, _isOffCallback) = (onCallback, offCallback);
        if (CheckRandomBoxGetting())
            return;
        SetIcon(IconFrame);
        SetItemCount(isDisabled: false);
    }

    public void SetDisableItemInfo(int currentStage)
    {
        if (SetLockItemInfo(currentStage))
            return;
        SetDisableIcon(IconFrame);
        SetItemCount(isDisabled: true);
    }

    /// <summary>True when the player has not come far enough for this booster.</summary>
    public bool SetLockItemInfo(int currentStage)
    {
        // The named stage itself already opens the booster: FIREWORKBLIV is locked at 41 and open
        // at 42.
        if (!_locks.TryGetValue(_readyItemType, out var locked) || currentStage >= locked.Stage)
            return false;
        SetLockIcon(locked.Frame);
        return true;
    }

    /// <summary>True when this is the random box and something was drawn from it.</summary>
    public bool CheckRandomBoxGetting()
    {
        if (_readyItemType != RANDOMBOX)
            return false;
        // Enum values come in ascending order, so of several drawn boosters held only the one with
        // the lowest id is taken.
        var held = Enum.GetValues<ERandomBoxItemType>()
            .FirstOrDefault(static type => Statics.Instance.item.ContainsKey((int)type) && CountOf((int)type) > 0);
        if (held == ERandomBoxItemType.UNKNOWN)
            return false;
        (randomBoxItemType, itemCnt) = (held, CountOf((int)held));
        SetRandomBoxIcon(held);
        ABC_itemCountBG.SetActive(false);
        return true;
    }

    /// <summary>After a purchase.</summary>
    public void RefreshItemCell()
    {
        if (_readyItemType == RANDOMBOX)
        {
            CheckRandomBoxGetting();
            if (TOG_itemUse.IsOn)
                _isOnCallback?.Invoke(_readyItemType, randomBoxItemType);
        }
        else if (ServerModel.Instance.GetItem((EItemSubType)_readyItemType) is not null)
        {
            // The one in use is taken off the model's count: 3 held with one in use show 2.
            // Math.Max keeps a count of 0 from wrapping round as unsigned, since 1 - 1 gives 0.
            var taken = isUsingItem ? 1u : 0u;
            ShowPlate(IsRare ? Plate.CountRare : Plate.Count, Math.Max(CountOf((int)_readyItemType), taken) - taken);
        }
    }

    static uint CountOf(int itemId) => (uint)ServerModel.Instance.GetItemCount(itemId);

    void SetIcon(int frame)
    {
        ABC_itemIconBase.GotoAndStop(frame);
        ABC_itemIconClick.GotoAndStop(frame);
    }

    void SetRandomBoxIcon(ERandomBoxItemType type) =>
        SetIcon(
            type switch
            {
                ERandomBoxItemType.ADDMOVE2 => 9,
                ERandomBoxItemType.RANDOMBLIV => 1,
                ERandomBoxItemType.SUMMON_LINEBLIV => 2,
                ERandomBoxItemType.LINEBLIV => 8,
                ERandomBoxItemType.CIRCLEBLIV => 10,
                _ => 0,
            }
        );

    void SetDisableIcon(int frame)
    {
        TOG_itemUse.IsInteractable = false;
        ABC_itemIconBase.SetActive(false);
        ABC_itemIconClick.SetActive(false);
        ABC_itemIconDisable.SetActive(true);
        ABC_itemIconDisable.GotoAndStop(frame);
    }

    void SetLockIcon(int frame)
    {
        // Lock frames are on the disabled icon, so a locked cell is a disabled one without its
        // plate.
        SetDisableIcon(frame);
        ABC_itemCountBG.SetActive(false);
    }

    void SetItemCount(bool isDisabled)
    {
        var count = CountOf((int)_readyItemType);
        // The order decides: the box has no plate and leaves itemCnt alone, a disabled cell shows
        // its count even at 0, and only then does the stock choose. LIGHTINFBLIV shows CountRare
        // with 2 held and BuyRare with none.
        if (_readyItemType == RANDOMBOX)
            ABC_itemCountBG.SetActive(false);
        else if (isDisabled)
            ShowPlate(Plate.Disabled, count);
        else if (count > 0)
            ShowPlate(IsRare ? Plate.CountRare : Plate.Count, count);
        else if (IsWonInEvents)
            ShowPlate(Plate.HowToGet, null);
        else
            ShowPlate(IsRare ? Plate.BuyRare : Plate.Buy, null);
    }

    void ShowPlate(Plate plate, uint? count)
    {
        ABC_itemCountBG.GotoAndStop((int)plate);
        TXT_txtItemCount.SetActive(count is not null);
        // A hidden count is stored as 0, which is what makes OnToggleEvent turn to buying or the
        // hint.
        ShowCount(count ?? 0);
    }

    void ShowCount(uint count)
    {
        itemCnt = count;
        TXT_txtItemCount.Text = $"{count}";
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        if (!toggle.IsOn)
        {
            // Only a booster that was taken is given back; a toggle put back below for lack of
            // stock took none.
            if (isUsingItem)
                SetUsing(false);
            _isOffCallback?.Invoke();
        }
        else if (itemCnt > 0)
        {
            SetUsing(true);
            _isOnCallback?.Invoke(_readyItemType, randomBoxItemType);
        }
        else
        {
            // Put back before a popup opens, so that the switch is not left on with nothing taken.
            toggle.IsOn = false;
            if (IsWonInEvents)
                PopupManager.Instance.Show<PopupItemInfo>(popup => popup.SetHowToGet(_readyItemType));
            else if (_readyItemType != UNKNOWN)
                ShowBuyPopup();
        }
    }

    void SetUsing(bool isUsing)
    {
        isUsingItem = isUsing;
        ABC_itemIconClick.SetActive(isUsing);
        // OnToggleEvent passes true only while itemCnt is above 0, so the unsigned count cannot
        // wrap. A stock of 3 goes to 2 and back to 3.
        ShowCount(isUsing ? itemCnt - 1 : itemCnt + 1);
    }

    public void ShowBuyPopup() =>
        PopupManager.Instance.Show<PopupItemBuySpace>(popup =>
            popup.SetInfo(_readyItemType, randomBoxItemType, RefreshItemCell)
        );
}

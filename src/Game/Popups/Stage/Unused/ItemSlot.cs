using R3;

namespace Zemvora2;

/// <summary>
/// A row of booster slots, which no screen has. A slot is a button with the children "Lock", "Normal", "Equiped", "ItemFree",
/// "ItemCount" ("Plus", "Bg") and "HotTime" ("txtTime"). The row only unequips: its owner fills <see cref="_equipedItems"/>.
/// </summary>
public sealed class ItemSlot : Behaviour
{
    public enum EType
    {
        Normal = 0,
        InfinityTower = 1,
        EventStage = 2,
    }

    const string HotTimeLabel = "HotTime/txtTime";

    readonly List<Label> _txtHotEventTimeList = [];
    object? _parent;
    IDisposable? _updateHotTime;

    public Label? _txtItemDesc { get; set; }

    /// <summary>The booster of place 0, which has no slot.</summary>
    public int _prefixItemID { get; set; }
    public Button?[] _itemSlots { get; set; } = [];
    public EType _type { get; set; }
    public List<int>? _equipedItems { get; set; }

    /// <summary>The counts of the slots, by booster.</summary>
    public Dictionary<int, Rect> _items { get; } = [];

    /// <summary>The ids of the boosters that are free for a while.</summary>
    public List<string> hotTimeItemList { get; } = [];
    public bool _stopRefresh { get; private set; }

    /// <summary>A row without a parent plays its sound itself.</summary>
    public void Init(object? parent, bool isRefresh, int stageNumber)
    {
        _parent = parent;
        if (SceneManager.Current.Name == nameof(GeneralDataManager.ESceneName.MapTool))
            return;
        GeneralDataManager.it.itemEquipment = "";
        if (SceneManager.Current.Name == nameof(ESceneType.InGameScene))
            _type = EType.Normal;

        for (var place = 1; place < _itemSlots.Length; place++)
        {
            if (_itemSlots[place] is not { } slot)
                continue;
            var itemId = place + _prefixItemID;
            Child(slot, "Lock").SetActive(false);
            Child(slot, "Normal").SetActive(true);
            Child(slot, "ItemCount").SetActive(true);
            if (!IsEquipped(itemId))
            {
                Child(slot, "ItemCount/Plus").SetActive(true);
                Child(slot, "ItemCount/Bg").SetActive(false);
            }
            _items[itemId] = Child(slot, "ItemCount").AddRect();
        }
    }

    public void Refresh()
    {
        _items.Clear();
        Init(_parent, isRefresh: true, stageNumber: 0);
    }

    public void StopRefresh() => _stopRefresh = true;

    /// <summary>Unequips the booster.</summary>
    public void OnSelectItem(int itemId)
    {
        var slot = SlotOf(itemId);
        if (Child(slot, "Lock").ActiveSelf)
        {
            SoundManager.Instance.Play("block_mismatch", ESoundGroup.SFX_INGAME);
            return;
        }
        _equipedItems ??= [];
        if (!_equipedItems.Remove(itemId))
            return;
        if (_parent is null)
            SoundManager.Instance.Play("UI_ItemSelect", ESoundGroup.SFX_UI);
        Child(slot, "Equiped").SetActive(false);
        Child(slot, "Normal").SetActive(true);
        if (_txtItemDesc is null)
            return;
        _equipedItems.Sort();
        _txtItemDesc.Text = "ITEM_WORLD_NO_SELECT";
    }

    /// <summary>Without the boosters of the hot time.</summary>
    public List<int>? GetEquipedItems()
    {
        _equipedItems?.RemoveAll(itemId => hotTimeItemList.Contains($"{itemId}"));
        return _equipedItems;
    }

    public void SetActiveHotTime(Button slot)
    {
        var label = slot.Get<Label>(HotTimeLabel)!;
        if (_txtHotEventTimeList.Contains(label))
            return;
        label.Object.Parent!.SetActive(true);
        _txtHotEventTimeList.Add(label);
        UpdateHotTimeEventText();
        _updateHotTime ??= Observable
            .Interval(TimeSpan.FromSeconds(1), Time.Clock)
            .Subscribe(_ => UpdateHotTimeEventText());
    }

    /// <summary>Ends the hot time: there is no such event whose time it could show.</summary>
    public void UpdateHotTimeEventText()
    {
        foreach (var itemId in hotTimeItemList.Select(static id => id.ToInt()).Where(IsEquipped))
            OnSelectItem(itemId);
        hotTimeItemList.Clear();
        _txtHotEventTimeList.ForEach(static label => label.Object.Parent!.SetActive(false));
        _txtHotEventTimeList.Clear();
        _updateHotTime?.Dispose();
        _updateHotTime = null;
    }

    public void DisableHotTimeItem(Button slot, int itemId)
    {
        var label = slot.Get<Label>(HotTimeLabel)!;
        if (_txtHotEventTimeList.Remove(label))
            label.Object.Parent!.SetActive(false);
        hotTimeItemList.Remove($"{itemId}");
        _equipedItems?.Remove(itemId);
    }

    /// <summary>A returning player gets the booster for nothing.</summary>
    public void OnItemFreeForSleepUser(int itemId)
    {
        var slot = SlotOf(itemId);
        Child(slot, "Equiped").SetActive(true);
        Child(slot, "Normal").SetActive(false);
        Child(slot, "ItemFree").SetActive(true);
        IgnoreItemDecrease(itemId);
    }

    /// <summary>Lists the booster among those whose use the next stage doesn't count.</summary>
    public void IgnoreItemDecrease(int itemId)
    {
        var listed = GeneralDataManager.it.itemEquipment.Split(',', StringSplitOptions.RemoveEmptyEntries);
        GeneralDataManager.it.itemEquipment = string.Join(',', listed.Union([$"{itemId}"]));
    }

    protected override void OnDestroy()
    {
        _items.Clear();
        _equipedItems?.Clear();
        _updateHotTime?.Dispose();
    }

    bool IsEquipped(int itemId) => _equipedItems?.Contains(itemId) == true;

    Button SlotOf(int itemId) => _itemSlots[itemId - _prefixItemID]!;

    static SceneObject Child(Button slot, string path) => slot.Object.Find(path)!;
}

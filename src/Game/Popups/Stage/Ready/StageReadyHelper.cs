using ServerDatas;

namespace Zemvora2.Popup.StageReady;

/// <summary>Remembers which boosters the player likes to take, as long as the program runs.</summary>
public static class StageReadyHelper
{
    static readonly EItemSubType[] _itemIds =
    [
        EItemSubType.RANDOMBOX_ADD_2TURNS,
        EItemSubType.RANDOMBOX_RANDOM_BLIV,
        EItemSubType.RANDOMBOX_CALLING_STRAIGHT_BLIV,
        EItemSubType.RANDOMBOX_STRAIGHT_BLIV,
        EItemSubType.RANDOMBOX_CIRCLE_BLIV,
    ];
    static readonly HashSet<int> _selectedItemIds = [];

    static StageReadyHelper() => App.Resetting += _selectedItemIds.Clear;

    /// <summary>What the player drew from a random box and hasn't used yet.</summary>
    public static Item? GetObtainedItem() =>
        _itemIds.Select(ServerModel.Instance.GetItem).FirstOrDefault(static item => item is { count: > 0 });

    public static bool IsRandomBoxItem(int itemId) => _itemIds.Contains((EItemSubType)itemId);

    public static bool IsSelectedItem(int itemId) => _selectedItemIds.Contains(itemId);

    public static void SetItemSelect(int itemId, bool isSelected)
    {
        if (isSelected)
            _selectedItemIds.Add(itemId);
        else
            _selectedItemIds.Remove(itemId);
    }
}

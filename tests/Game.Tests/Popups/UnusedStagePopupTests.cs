/*
 * Covers two pieces of stage entry apart from the usual ready popup. The first test loses the
 * answer to a booster payment in PopupStageReadyBase and starts again from the same gate; the
 * second builds an ItemSlot row by hand, without a popup, and calls its methods directly.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

public sealed class UnusedStagePopupTests : GameTest
{
    [Fact]
    public void The_simple_gate_can_be_tried_again_and_takes_boosters_but_no_heart()
    {
        StartOnMap(stage: 20);
        Popups.Show<PopupStageReadyBase>(static popup => popup.SetInfo(EWorldType.ISLAND, 19));
        var gate = Opened<PopupStageReadyBase>();
        Assert.False(gate._itemList[7].TOG_itemUse.IsInteractable);
        gate._itemList[0].TOG_itemUse.IsOn = true;

        // Announced before the start, since the lost answer makes the game log this error.
        LoggedErrors.Expect("아이템 사용 실패");
        Network.LoseAnswerOnce("item/use");
        Press(gate.BTN_btnStart);
        Opened<SimplePopup>();
        Press(SkipTo<PopupStageReadyBase>().BTN_btnStart);

        Until(static () => Scene == ESceneType.InGameScene && !SimpleLoading.IsActive());
        // Both tries together cost one booster, 3 down to 2, and the hearts stay at 5.
        Assert.Equal((5, 2), (Me.Instance.HeartCount, Model.GetItemCount(1)));
    }

    [Fact]
    public void Item_slots_list_free_boosters_once_and_unequip_those_of_a_hot_time()
    {
        StartOnMap();
        var slot = new SceneObject("Slot");
        foreach (var name in "Lock Normal Equiped ItemFree ItemCount HotTime".Split(' '))
            _ = new SceneObject(name, slot);
        _ = new SceneObject("Plus", slot.Find("ItemCount"));
        _ = new SceneObject("Bg", slot.Find("ItemCount"));
        new SceneObject("txtTime", slot.Find("HotTime")).Add<Label>();
        var button = slot.Add<Button>();
        var row = new SceneObject("Row").Add(
            new ItemSlot
            {
                _prefixItemID = 10,
                _itemSlots = [null, button],
                _equipedItems = [11],
            }
        );
        row.Init(null, isRefresh: false, stageNumber: 1);

        row.OnItemFreeForSleepUser(11);
        row.IgnoreItemDecrease(1);
        // Item 11 is already listed by the call for free items, so naming it again adds nothing:
        // the list stays "11,1".
        row.IgnoreItemDecrease(11);
        Assert.Equal("11,1", GeneralDataManager.it.itemEquipment);

        row.hotTimeItemList.Add("11");
        row.SetActiveHotTime(button);
        // The row began with 11 equipped; its hot time must take it out of the list and also hide
        // the mark on the button.
        Assert.Empty(row.GetEquipedItems()!);
        Assert.False(slot.Find("Equiped")!.ActiveSelf);
    }
}

/*
 * Shows the final rank with its goods, or a message for a player without a rewarded rank. SetInfo
 * must hand over the machine before PrevOpen runs, as ShowSample does in its callback. PrevOpen
 * finds the reward rows through the machine's group and passes the goods to ShowItems; missing
 * data goes to GiveUp, which logs the reason and closes the popup.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The end of a contest: the player's rank and what it has brought.</summary>
public partial class PopupContestEventReward : KzmPopup
{
    /// <summary>More rubies than so many are shown as a heap.</summary>
    const int FewRubies = 30;

    ContestGameEventMachineBase? _machine;

    public void SetInfo(ContestGameEventMachineBase? machine) => _machine = machine;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Close();
    }

    protected override void PrevOpen()
    {
        if (_machine is null)
        {
            GiveUp("게임 머신을 찾을 수 없습니다.");
            return;
        }

        var rewards = Statics.Instance.GetGameEventRewardList(_machine.RewardComponent.RewardGroupId);
        if (rewards.Count == 0)
        {
            GiveUp("결과 보상 목록을 찾을 수 없습니다.");
            return;
        }

        var rank = _machine.GroupComponent.CurrentRank;
        // A rank needs both a reward row and a sprite: 5 rows and 3 sprites reward ranks 1 to 3.
        // The check also keeps the frame index below within the sprites, and a rank of 0 or less
        // gets the message.
        var isRewarded = rank >= 1 && rank <= Math.Min(rewards.Count, ABC_Rank.abcSprites.Length);
        ABC_Rank.SetActive(isRewarded);
        OBJ_ItemAlign.SetActive(isRewarded);
        TXT_RewardToMessageBox.SetActive(isRewarded);
        TXT_WithOutRankMessage.SetActive(!isRewarded);
        if (!isRewarded)
            return;

        ABC_Rank.GotoAndStop(rank - 1);
        TXT_Rank.Text = rank.ToCommaString();
        // The row is found by its grade, not its place in the list, so a rank within the count can
        // still have no row.
        var items = ItemIdsData.ParseItemIDs(rewards.Find(row => row.grade == rank)?.item_ids ?? "");
        if (items.Length == 0)
            GiveUp("결과 보상 목록에서 해당 랭킹을 찾을 수 없습니다.");
        else
            ShowItems(items);
    }

    protected override void PostOpen() => SoundManager.Instance.Play("treasure_item", ESoundGroup.SFX_UI);

    void ShowItems(ItemIdsData[] items)
    {
        // With 2 items and 4 cells, the last two cells are hidden here. Zip below stops at the
        // shorter list, so items beyond the cells are not shown.
        foreach (var cell in CLS_Item_LIST.Skip(items.Length))
            cell.OBJ_self.SetActive(false);

        foreach (var (cell, item) in CLS_Item_LIST.Zip(items))
        {
            if (!Enum.IsDefined((EItemType)item.item_type))
                continue;
            cell.OBJ_self.SetActive(true);
            cell.AIMG_Icon.SetSprite(IconOf(item), "item_5_0");
            cell.TXT_NameAndCount.Text = EventRewardItem.NameAndCount(item.name, item.item_count);
            cell.SDB_Light.PlayAnimation("play");
        }
    }

    static string IconOf(ItemIdsData item)
    {
        // Only rubies have a picture by amount: 30 still show "item_1_0_30", 31 the heap.
        if ((EItemType)item.item_type != EItemType.RUBY)
            return $"item_{item.item_type}_{item.item_subId}";
        return item.item_count > FewRubies ? "item_1_0_over30" : "item_1_0_30";
    }

    /// <summary>
    /// GetType names the actual class in the log, as other popups may inherit from this one.
    /// </summary>
    void GiveUp(string reason)
    {
        Zemvora2Debug.LogError($"[{GetType().Name}.PrevOpen] {reason}");
        Close();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupContestEventReward>(static popup =>
            popup.SetInfo(GameEventMachine_RUNNING_END.Current)
        );
}

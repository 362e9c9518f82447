using ServerStatics;
using static ServerStatics.ItemPackage;

namespace Zemvora2;

/// <summary>Offers to go on after the last turn: for rubies, with more turns and often with special blocks. Each offer of a stage is another one.</summary>
public sealed class GameContinueController
{
    const int LastPaymentSeconds = 30 * 24 * 60 * 60;

    int _continueCount;

    public required GameEngine GameEngine_ { get; init; }

    /// <summary>The callback learns whether the player goes on.</summary>
    public void ShowPopup(Action<bool> answer)
    {
        var offers = GetOffers();
        if (offers.Count == 0)
        {
            Log.Warning("[GameContinueController] item_package 스태틱 정보가 없습니다.");
            answer(false);
            return;
        }
        var (package, bonus) = offers[Math.Min(_continueCount, offers.Count - 1)];
        var items = DrawItems(bonus.item_ids);
        var turns = new ItemIdsData
        {
            item_type = (int)EItemType.ITEM,
            item_subId = (int)EItemSubType.ADD_5TURNS,
            item_count = bonus.extra_turn / 5,
        };
        package.UpdateItemIds(string.Join(',', items.Prepend(turns).Select(static item => item.GetItemIds())));
        PopupManager.Instance.Show<PopupPlusTurn>(
            popup => popup.SetInfo(package, isFirst: _continueCount == 0),
            param =>
            {
                var goesOn = param.CheckAsBoolean(PopupPlusTurn.PARAM_BOUGHT);
                if (goesOn)
                    Continue(bonus.extra_turn, items);
                answer(goesOn);
            }
        );
    }

    void Continue(int turns, ItemIdsData[] items)
    {
        _continueCount++;
        GameInfo.INDEX_REMAIN_TURN = turns;
        GameEngine_.gameManager?.inGameTopUI?.RefreshTurn5Warning();
        var blocks = GameEngine_.GetNormalBlocks();
        Rand.Game.Shuffle(blocks);
        var kinds = items.SelectMany(static item =>
            Enumerable.Repeat(item.GetBlockTypeFromSubItemId(), item.item_count)
        );
        foreach (var (block, kind) in blocks.Zip(kinds))
            GameEngine_.ChangeBlockType(block.Index, kind);
    }

    /// <summary>Players who have not paid for long, or never, begin with better offers.</summary>
    static List<(ItemPackage Package, GameContinue Bonus)> GetOffers()
    {
        var special = GetOffers(ECategory.GAME_CONTINUE_SPECIAL).Take(CountSpecialOffers()).ToList();
        var usual = GetOffers(ECategory.GAME_CONTINUE).ToList();
        return [.. special, .. usual.Skip(Math.Min(special.Count, usual.Count - 1))]; // the last one is never special: it comes again and again
    }

    static IEnumerable<(ItemPackage, GameContinue)> GetOffers(ECategory category) =>
        from package in Statics.Instance.item_package.Values
        where package.category == (int)category
        join bonus in Statics.Instance.game_continue.Values on package.id equals bonus.item_package_id
        orderby package.id
        select (package, bonus);

    static int CountSpecialOffers()
    {
        if (ServerModel.Instance.payment_stats_total_set.Count == 0)
            return 2;
        var since =
            TimeManager.serverTime
            - TimeManager.GetTimeFromUnixTimeStamp(ServerModel.Instance.user_attr.last_paid, isMilliSeconds: true);
        return since.TotalSeconds < Statics.Instance.systems.Get("user_last_payment_criteria", LastPaymentSeconds)
            ? 0
            : 1;
    }

    /// <summary>"3:2:1|3:11:1,3:13:2": one of the first two items, and the third. Stripes get their direction here, so that the player sees it.</summary>
    static ItemIdsData[] DrawItems(string itemIds) =>
        [
            .. from slot in itemIds.Split(',', StringSplitOptions.RemoveEmptyEntries)
            let item = new ItemIdsData(Rand.Game.Pick(slot.Split('|')))
            select item.item_subId == (int)EItemSubType.ACTIVE_STRIPE_BLIV
                ? item with
                {
                    item_subId = (int)(
                        Rand.Game.Range(0, 2) == 0
                            ? EItemSubType.ACTIVE_STRIPE_BLIV_VERTICAL
                            : EItemSubType.ACTIVE_STRIPE_BLIV_HORIZONTAL
                    ),
                }
                : item,
        ];
}

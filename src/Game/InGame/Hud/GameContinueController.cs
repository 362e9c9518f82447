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
        var index = Math.Min(_continueCount, offers.Count - 1);
        var package = offers[index];
        if (package.category == (int)ECategory.GAME_CONTINUE_SPECIAL)
            Show<PopupPlusTurnSpecial>();
        else
            Show<PopupPlusTurn>();

        void Show<T>()
            where T : PopupPlusTurnBase =>
            PopupManager.Instance.Show<T>(
                popup => popup.SetInfo(package, isFirst: index == 0),
                param => OnContinue(param, answer)
            );
    }

    void OnContinue(Hashtable param, Action<bool> answer)
    {
        var bonus = param[PopupPlusTurnBase.PARAM_KEY_BONUS] as GameContinueBonus;
        if (bonus is not null)
            Continue(bonus);
        answer(bonus is not null);
    }

    void Continue(GameContinueBonus bonus)
    {
        _continueCount++;
        GameInfo.INDEX_REMAIN_TURN = bonus.extraTurn;
        GameEngine_.gameManager?.inGameTopUI?.RefreshTurn5Warning();
        var blocks = GameEngine_.GetNormalBlocks();
        Rand.Game.Shuffle(blocks);
        var kinds = bonus.additionalItemList.SelectMany(static item =>
            Enumerable.Repeat(item.GetBlockTypeFromSubItemId(), item.item_count)
        );
        foreach (var (block, kind) in blocks.Zip(kinds))
            GameEngine_.ChangeBlockType(block.Index, kind);
    }

    /// <summary>Players who have not paid for long, or never, begin with better offers.</summary>
    static List<ItemPackage> GetOffers()
    {
        var special = GetOffers(ECategory.GAME_CONTINUE_SPECIAL).Take(CountSpecialOffers()).ToList();
        var usual = GetOffers(ECategory.GAME_CONTINUE).ToList();
        return [.. special, .. usual.Skip(Math.Min(special.Count, usual.Count - 1))]; // the last one is never special: it comes again and again
    }

    static IEnumerable<ItemPackage> GetOffers(ECategory category) =>
        from package in Statics.Instance.item_package.Values
        where package.category == (int)category
        where Statics.Instance.game_continue.Values.Any(row => row.item_package_id == package.id)
        orderby package.id
        select package;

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
}

using ServerStatics;
using static ServerStatics.ItemPackage;

namespace Zemvora2;

/// <summary>Offers to go on after the last turn: for rubies, with more turns and often with special blocks. Each offer of a stage is another one.</summary>
public sealed class GameContinueController
{
    public enum EUserLastPayment
    {
        NONE,
        UNDER,
        OVER,
    }

    public const string PARAM_BONUS = "bonus";
    const int LastPaymentSeconds = 30 * 24 * 60 * 60;
    const int MostSpecialOffers = 2;
    const double ArrivalSeconds = 0.5;

    /// <summary>The offer for each continue; the last one comes again and again.</summary>
    List<ItemPackage> _itemPackages = [];

    /// <summary>A stage that is played by itself, without the server's tables, has none.</summary>
    readonly bool _hasShop = !ExtensionMethod.IsIGMTScene() && Statics.Instance.item_package.Count > 0;

    public GameContinueController(GameEngine engine)
    {
        GameEngine = engine;
        Init();
    }

    public GameEngine GameEngine { get; }

    /// <summary>How many were bought in this stage.</summary>
    public int continueCount { get; private set; }

    /// <summary>Players who have not paid for long, or never, begin with better offers.</summary>
    public void Init()
    {
        if (!_hasShop)
            return;
        _itemPackages = GetOffers(ECategory.GAME_CONTINUE);
        if (_itemPackages.Count == 0)
        {
            Log.Error("[GameContinueController] itemPackage is null!!! Init failed.");
            return;
        }
        var special = GetOffers(ECategory.GAME_CONTINUE_SPECIAL);
        if (special.Count < MostSpecialOffers)
        {
            Log.Error("[GameContinueController] gameContinueSpecial is null!!! Init failed.");
            return;
        }
        var replaced = GetULP() switch
        {
            EUserLastPayment.NONE => MostSpecialOffers,
            EUserLastPayment.OVER => 1,
            _ => 0,
        };
        _itemPackages = [.. special.Take(replaced), .. _itemPackages.Skip(replaced)];
    }

    /// <summary>The callback learns whether the player goes on.</summary>
    public void ShowPopup(Action<bool> answer)
    {
        if (_itemPackages.Count == 0)
        {
            if (_hasShop)
                Log.Error("[GameContinueController] item_package 스태틱 정보가 없습니다.");
            answer(false);
            return;
        }
        var package = _itemPackages[Math.Min(continueCount, _itemPackages.Count - 1)];
        if (package.category == (int)ECategory.GAME_CONTINUE_SPECIAL)
            Show<PopupPlusTurnSpecial>();
        else
            Show<PopupPlusTurn>();

        void Show<T>()
            where T : PopupPlusTurnBase =>
            PopupManager.Instance.Show<T>(
                popup => popup.SetInfo(package, isFirst: continueCount == 0),
                param => OnContinue(param, answer)
            );
    }

    public void OnContinue(Hashtable param, Action<bool> answer)
    {
        var bonus = param[PARAM_BONUS] as GameContinueBonus;
        if (bonus is not null)
            Continue(bonus);
        answer(bonus is not null);
    }

    void Continue(GameContinueBonus bonus)
    {
        continueCount++;
        GameInfo.INDEX_REMAIN_TURN = bonus.extraTurn;
        GameEngine.gameManager?.inGameTopUI?.RefreshTurn5Warning();
        var blocks = GameEngine.GetNormalBlocks();
        Rand.Game.Shuffle(blocks);
        var kinds = bonus.additionalItemList.SelectMany(static item =>
            Enumerable.Repeat(item.GetBlockTypeFromSubItemId(), item.item_count)
        );
        foreach (var (cell, kind) in blocks.ConvertAll(static block => block.Index).Zip(kinds))
        {
            GameEngine.ChangeBlockType(cell, kind);
            Arrive(GameEngine.GetBlock(cell)!);
        }
    }

    /// <summary>The new block grows out of a flash, so that the player sees what was bought.</summary>
    void Arrive(Block block)
    {
        block.Object.SetScale(0);
        block.Object.ScaleTo(1, ArrivalSeconds).Ease(Eases.OutBack);
        GameEngine.gameEffector.DisplaySpriteAnimation(EInGameEffect.SA_ARRIVE_CHANGE_BLIV, block.Index);
        SoundManager.Instance.Play("lastbliv_bubble_create", ESoundGroup.SFX_INGAME);
    }

    /// <summary>A package counts when the table of continues says what it brings.</summary>
    static List<ItemPackage> GetOffers(ECategory category) =>
        [
            .. Statics
                .Instance.item_package.Values.Where(package => package.category == (int)category && IsKnown(package))
                .OrderBy(static package => package.id),
        ];

    static bool IsKnown(ItemPackage package) =>
        Statics.Instance.game_continue.Values.Any(row => row.item_package_id == package.id);

    /// <summary>Whether the player's last payment was a short or a long time ago.</summary>
    public static EUserLastPayment GetULP()
    {
        if (ServerModel.Instance.payment_stats_total_set.Count == 0)
            return EUserLastPayment.NONE;
        var paid = TimeManager.GetTimeFromUnixTimeStamp(ServerModel.Instance.user_attr.last_paid, isMilliSeconds: true);
        var window = Statics.Instance.systems.Get("user_last_payment_criteria", LastPaymentSeconds);
        return (TimeManager.serverTime - paid).TotalSeconds < window ? EUserLastPayment.UNDER : EUserLastPayment.OVER;
    }
}

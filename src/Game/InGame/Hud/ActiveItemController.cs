using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>What the player spends on the board during play, and the shuffle, which also comes by itself when no move is left.</summary>
public sealed partial class ActiveItemController : ItemController
{
    const string Sounds = ESoundGroup.SFX_INGAME;

    /// <summary>Over the darkened board, below the effects.</summary>
    const int LiftedOrder = 5;

    readonly ItemUses _uses = new();
    int _reports;

    /// <summary>An item was used in this turn, which then costs no move and lets the obstacles rest.</summary>
    public bool IsItemUsed { get; private set; }

    /// <summary>The next touch on the board belongs to an item.</summary>
    public bool IsItemSelected => Bar?.IsItemSelected == true;

    InGameBottomUI? Bar => GameEngine.gameManager?.inGameBottomUI;
    GameEffectController Effects => GameEngine.gameEffector;
    InGame.BlockBoard Board => GameEngine.blockBoard!;

    /// <summary>How many the player has left; uses that the server hasn't confirmed count as gone.</summary>
    public int GetItemCount(EItemSubType item) =>
        Math.Max(0, ServerModel.Instance.GetItemCount(item) - _uses.Unconfirmed(item));

    /// <summary>The uses whose report has failed, as counts by the item's number; none when there are none.</summary>
    public JsonNode? GetCachedUsedItem() => _uses.Failed();

    public void ClearCachedUsedItem() => _uses.ForgetFailed();

    public void ClearIsItemUsed() => IsItemUsed = false;

    public void Clear() => _change = null;

    /// <summary>Gives a touched cell to the item that waits for one; false when none does.</summary>
    public bool TakeTouch(int index)
    {
        if (IsWaitingForSecondChangeBliv)
        {
            SetSecondChangeBlivIndex(index);
            return true;
        }
        if (!IsItemSelected || GameEngine.IsWon)
            return false;
        UseItem(index, Bar!.GetSelectedActiveItem());
        return true;
    }

    public void UseItem(int index, EItemSubType item) => GameEngine.RunTurn(Co_UseItem(index, item));

    IEnumerator Co_UseItem(int index, EItemSubType item)
    {
        if (IsItemUsed || !CheckValidIndex(index, item))
            yield break;
        GameEngine.IS_RUNNING = true;
        GameEngine.StopHintEffect();
        var (isLesson, reports) = (GameEngine.IsTutorialRunning(), _reports);
        yield return item switch
        {
            ACTIVE_CIRCLE_BLIV => Co_MakeCircle(index),
            ACTIVE_CLICK_BLIV => Co_Click(index),
            ACTIVE_STRIPE_BLIV => Co_MakeStripe(index),
            _ => Co_Change(index),
        };
        // A lesson waits for the item and lets nobody pick it again, so there it stays in hand until it is spent.
        if (!isLesson || _reports > reports)
        {
            Bar?.UnuseItem(item, forceStopEngine: false);
            Bar?.HideActiveItemInfo();
        }
        else
            Bar?.ShowActiveItemInfo();
        GameEngine.ResetSelectedIndex();
        // The other two have set off a turn, which gives the board back at its end.
        if (!IsItemUsed)
        {
            GameEngine.IS_RUNNING = false;
            GameEngine.StartHintEffect();
        }
    }

    bool CheckValidIndex(int index, EItemSubType item)
    {
        if (!InGame.BlockBoard.IsVaildArea(index))
            return false;
        var (block, obstacles) = (GameEngine.GetBlock(index), GameEngine.obstacleLayer.GetObstacle(index));
        if (obstacles.Count > 0)
            return item == ACTIVE_CLICK_BLIV && CanClick(obstacles);
        if (block is null)
            return false;
        var isQep = block.CharacterType == ECharacterType.QEP;
        return item switch
        {
            ACTIVE_CIRCLE_BLIV => !isQep && block.Type <= EBlockType.SPECIAL_BLIV_STRIPE_V,
            ACTIVE_STRIPE_BLIV => !isQep && block.Type <= EBlockType.SPECIAL_BLIV_CIRCLE,
            ACTIVE_CHANGE_BLIV => !InGameTypeHelper.IsSteelBlock(block),
            ACTIVE_CLICK_BLIV => block is not BlockTriggerable && !InGameTypeHelper.IsFireCracker(block),
            _ => true,
        };
    }

    static bool CanClick(List<Obstacle> obstacles) =>
        !obstacles.Exists(static obstacle => obstacle.Type == EObstacleType.STEAM)
        && obstacles.Exists(static obstacle =>
            obstacle.IsActive && !InGameTypeHelper.CheckObstaclesCannotUseClickBliv(obstacle.Type)
        );

    // --- a block becomes a special one -----------------------------------------

    IEnumerator Co_MakeCircle(int index)
    {
        yield return Co_Play(EInGameEffect.DB_CREATED_CIRCLE_BLIV, Coordinate.ToPosition(index));
        SoundManager.Instance.Play("active_item_circle_bliv", Sounds);
        Become(index, EBlockType.SPECIAL_BLIV_CIRCLE, ACTIVE_CIRCLE_BLIV);
    }

    void Become(int index, EBlockType type, EItemSubType item)
    {
        GameEngine.ChangeBlockType(index, type);
        GameEngine.RunningTutorial?.StopHighlightingForSpecialBlock(GameEngine.GetBlock(index));
        GameEngine.RunningTutorial?.Next();
        SyncItem(item);
    }

    /// <summary>The item sets off a turn, whose end brings the lesson's next step.</summary>
    void HideTutorial()
    {
        GameEngine.RunningTutorial?.StopHighlight();
        GameEngine.RunningTutorial?.TweenHide();
    }

    IEnumerator Co_Play(string name, Vector2 place)
    {
        var effect = Effects.GetBoneEffect(name, place).Play("play");
        yield return effect;
        effect.Hide();
    }

    void SyncItem(EItemSubType item)
    {
        _reports++;
        _uses.Report(item, answered: () => GameEngine.gameManager?.RefreshItemCount());
        GameEngine.gameManager?.RefreshItemCount();
    }
}

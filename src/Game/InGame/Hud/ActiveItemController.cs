using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>What the player spends on the board during play, and the shuffle, which also comes by itself when no move is left.</summary>
public sealed partial class ActiveItemController : ItemController
{
    const string Sounds = ESoundGroup.SFX_INGAME;

    /// <summary>Over the darkened board, below the effects.</summary>
    const int LiftedOrder = 5;

    readonly ItemUses _uses = new();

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
        if (!IsItemSelected || GameEngine.gameFlowController?.isMissionComplete == true)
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
        yield return item switch
        {
            ACTIVE_CIRCLE_BLIV => Co_MakeCircle(index),
            ACTIVE_CLICK_BLIV => Co_Click(index),
            ACTIVE_STRIPE_BLIV => Co_MakeStripe(index),
            _ => Co_Change(index),
        };
        Bar?.UnuseItem(item, forceStopEngine: false);
        Bar?.HideActiveItemInfo();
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
        return item switch
        {
            ACTIVE_CIRCLE_BLIV => obstacles.Count == 0
                && block is { Type: <= EBlockType.SPECIAL_BLIV_STRIPE_V }
                && block.CharacterType != ECharacterType.QEP,
            ACTIVE_STRIPE_BLIV => obstacles.Count == 0
                && block is { Type: <= EBlockType.SPECIAL_BLIV_CIRCLE }
                && block.CharacterType != ECharacterType.QEP,
            ACTIVE_CHANGE_BLIV => obstacles.Count == 0 && block is not null && !InGameTypeHelper.IsSteelBlock(block),
            ACTIVE_CLICK_BLIV when obstacles.Count > 0 => !obstacles.Exists(static obstacle =>
                obstacle.Type == EObstacleType.STEAM
            )
                && obstacles.Exists(static obstacle =>
                    obstacle.IsActive && !InGameTypeHelper.CheckObstaclesCannotUseClickBliv(obstacle.Type)
                ),
            ACTIVE_CLICK_BLIV => block is not (null or BlockTriggerable) && !InGameTypeHelper.IsFireCracker(block),
            _ => true,
        };
    }

    // --- a block becomes a special one -----------------------------------------

    IEnumerator Co_MakeCircle(int index)
    {
        yield return Co_Play("db_created_circle_bliv", Coordinate.ToPosition(index));
        SoundManager.Instance.Play("active_item_circle_bliv", Sounds);
        Become(index, EBlockType.SPECIAL_BLIV_CIRCLE, ACTIVE_CIRCLE_BLIV);
    }

    void Become(int index, EBlockType type, EItemSubType item)
    {
        GameEngine.ChangeBlockType(index, type);
        if (GameEngine.IsTutorialRunning())
            GameEngine.gameManager!.inGameTutorial!.Next();
        SyncItem(item);
    }

    IEnumerator Co_Play(string name, Vector2 place)
    {
        var effect = Effects.GetBoneEffect(name, place).Play("play");
        yield return effect;
        effect.Hide();
    }

    void SyncItem(EItemSubType item)
    {
        _uses.Report(item, answered: () => GameEngine.gameManager?.RefreshItemCount());
        GameEngine.gameManager?.RefreshItemCount();
    }
}

using ServerStatics;

namespace Zemvora2;

// Before the first move: boosters, the supporting friend, the goal, and the stage's lesson.
public sealed partial class GameEngine
{
    /// <summary>A stage may be played without a camera; nobody is told or taught anything then.</summary>
    bool IsWatched => gameManager?.IGCamera is not null;

    /// <summary>Opens play.</summary>
    public IEnumerator StartGame()
    {
        if (blockBoard is null)
            yield break;
        EConfig.InGameSetting.BLOCK_MOVING_ACCELERATION = Setting(
            IngameAnimation.EKey.block_moving_acceleration,
            EConfig.InGameSetting.BLOCK_MOVING_ACCELERATION
        );
        EConfig.InGameSetting.BLOCK_MOVING_MAX_SPEED = Setting(
            IngameAnimation.EKey.block_moving_max_speed,
            EConfig.InGameSetting.BLOCK_MOVING_MAX_SPEED
        );
        obstacleLayer.ActionBeforeGameStart();
        PlayMusic();
        yield return Wait.Seconds(0.5);
        if (PassiveItemController is not { } boosters)
            yield break; // the player has left already
        yield return boosters.Co_CheckPlusTurnItem();
        yield return boosters.Co_DoubleTurn();
        yield return Co_Support();
        if (IsWatched)
            yield return Co_ShowMissionNotice();
        gameManager?.inGameExtraItemUI?.DisplayShuffleButton();
        if (StartTutorial())
            yield break; // which opens play itself
        blockBoard!.FindHintBlocks(isForInit: true);
        StartHintEffect();
        IS_TOUCHABLE = true;
    }

    /// <summary>Tells the goal and counts the player in.</summary>
    static IEnumerator Co_ShowMissionNotice()
    {
        yield return Co_Show<PopupMissionNotice>(isAnimated: true);
        yield return Co_Show<PopupReadyGo>(isAnimated: false);
    }

    /// <summary>Shows a popup until it has closed.</summary>
    static IEnumerator Co_Show<T>(bool isAnimated)
        where T : KzmPopup
    {
        var closed = new WaitForSignal();
        PopupManager.Instance.Show<T>(closedCallback: _ => closed.Signal(), inIsEnableOpenAnimation: isAnimated);
        yield return closed.Wait();
    }

    static float Setting(IngameAnimation.EKey key, float own) =>
        Statics.Instance.ingame_animation.TryGetValue(key.ToString(), out var row) && row.value > 0 ? row.value : own;

    void PlayMusic()
    {
        var tune = GameInfo.IsQepEnable()
            ? "bgm_ingame_qep"
            : _openParam.WorldType switch
            {
                EWorldType.ISLAND => "bgm_ingame_island",
                EWorldType.SPACE => "bgm_ingame_space",
                _ => null,
            };
        if (tune is not null)
            SoundManager.Instance.Play(tune, "bgm");
    }

    /// <summary>The supporter arrives, when it is its turn.</summary>
    IEnumerator Co_Support()
    {
        if (
            gameManager?.inGameSupportFriend is { } friend
            && friend.CheckSupportTurnAndGetOrder() is var order and not InGameSupportFriend.EOrder.NONE
            && friend.GetTargetIndices(order) is { Count: > 0 } cells
        )
            yield return friend.Co_Support(order, cells);
    }

    /// <summary>Takes over the items that were equipped outside the stage; the screen is dark while there is one.</summary>
    public void CheckOutGameItemEquip()
    {
        var items = GeneralDataManager.it.itemEquipment.Split(',', StringSplitOptions.RemoveEmptyEntries);
        GeneralDataManager.it.itemEquipment = "";
        gameEffector.DisplayDimmedEffect(new(EConfig.Screen.CENTER_POS, 0), items.Length > 0);
    }
}

/*
 * Carries out the click item on one cell. Co_Click picks the target, plays the blow to its end and
 * only then lets HitObstacle or ExplodeBlock do the damage, after which the item is synced. Each
 * branch also has to set the board going again, by a flow, an animation or a check of the explode
 * list, and which one depends on what was hit.
 */
namespace Zemvora2;

// The click item hits a single cell: its obstacle, else its block.
partial class ActiveItemController
{
    const ERemoveBlockInfo Cause = ERemoveBlockInfo.ACTIVE_CLICK_BLIV;
    const int ClickScore = 100;

    IEnumerator Co_Click(int index)
    {
        SoundManager.Instance.Play("active_item_click_bliv", Sounds);
        var layer = GameEngine.obstacleLayer;
        // A glass box goes before whatever else GetSingleObstacle would find in the cell.
        var obstacle = layer.GetObstacle(EObstacleType.GLASS_BOX, index) ?? layer.GetSingleObstacle(index);
        yield return Co_Play(EInGameEffect.SA_EXPLODE_CLICK_BLIV, PlaceOfBlow(obstacle, index));
        IsItemUsed = true;
        HideTutorial();
        if (obstacle is not null)
            HitObstacle(obstacle, index);
        else
            ExplodeBlock(GameEngine.GetBlock(index)!);
        SyncItem(EItemSubType.ACTIVE_CLICK_BLIV);
    }

    /// <summary>The middle of a large obstacle, else the cell: what hangs on a block has no place of its own.</summary>
    static Vector2 PlaceOfBlow(Obstacle? obstacle, int index) =>
        obstacle?.Data is MultiIndexObstacleData ? obstacle.Object.Position2 : Coordinate.ToPosition(index);

    void HitObstacle(Obstacle obstacle, int index)
    {
        var layer = GameEngine.obstacleLayer;
        switch (obstacle.Type)
        {
            case EObstacleType.GLASS_BOX:
                // Goes straight to the handler of this kind, with no cells around, so that the
                // blow is meant for this cell alone.
                layer.GetHandler(EObstacleType.GLASS_BOX)!.Hit(index, null, Cause, ECharacterType.NONE);
                GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_MATCH);
                break;
            case EObstacleType.GERM:
                var germs = layer.GetHandler(EObstacleType.GERM)!;
                germs.Hit(index, null, Cause, ECharacterType.NONE);
                // Germs have a flow of their own to run; the explode list is checked from its
                // callback and not right after the hit.
                germs.StartFlow(_ => Board.CheckExplodeListDone(), inForceStart: false);
                break;
            default:
                layer.HitObstacle(index, null, Cause, ECharacterType.NONE);
                // These two go on by themselves.
                if (obstacle.Type is not (EObstacleType.SNOW_MAN or EObstacleType.FIREWORK))
                    Board.CheckExplodeListDone();
                break;
        }
    }

    void ExplodeBlock(Block block)
    {
        var index = block.Index;
        // Tested before BlockObstacle, so a block that fits both is treated as special or steel.
        // No score is given here, unlike in the other two branches.
        if (InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsSteelBlock(block))
        {
            FloodGround(index);
            GameEngine.boardLayer.NotifyFromBlockBoard(EBlockBoardState.StartExplodeBlockDirection, index, Cause);
            GameEngine.SetAnimation(index, EAnimation.EXPLODE_SPECIAL, param: Cause);
        }
        else if (block is BlockObstacle obstacle)
        {
            // The block takes a hit and is not simply exploded; CheckBlockObstacleCondition then
            // looks at what the hit has done. The ground is not flooded in this branch.
            obstacle.Hit(Cause);
            Effects.DisplayExplodeEffectByType(block);
            Board.CheckBlockObstacleCondition(obstacle);
            GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
            GameEngine.inGameScoreController!.ApplyScoreImmediately(index, ECharacterType.RANDOM, ClickScore);
        }
        else
        {
            if (block is BlockTurn)
                Effects.DisplayNormalExplodeEffect(Coordinate.ToPosition(index)); // which brings its turns
            else if (!Board.SetOffLightning(block))
                Effects.DisplayNormalBlockExplodeEffect(index);
            FloodGround(index);
            GameEngine.inGameScoreController!.ApplyScore(index, block.CharacterType, ClickScore);
            Board.OnBlockExplodeStart(index, index, Cause);
        }
    }

    void FloodGround(int index) =>
        GameEngine.boardLayer.ChangeGroundTileToWaterTile(
            index,
            EBoardType.WATER_TILE,
            showEffect: false,
            countMission: true
        );
}

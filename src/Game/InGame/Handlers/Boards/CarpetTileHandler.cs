/*
 * Turns cells where blocks exploded into lengths of carpet to roll up. Cells arrive through
 * AddExplodeBlockIndex and wait in a set until RunFlow, or a direct call of
 * ExplodeCarpetImmediately, spends them. CountHits first books the hits on the rollers; RollUp
 * then shortens each carpet that was hit and removes its roller once the route is empty.
 */
using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Object.Boards;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Carpets are rolled up from their end: by one tile for every block that explodes on them.</summary>
public sealed class CarpetTileHandler : BoardHandler
{
    const string Sounds = "ingame";

    /// <summary>
    /// A set, so a cell reported twice before the next run still costs its carpet only one tile.
    /// </summary>
    readonly HashSet<int> explodeBlockIndexList = [];

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        (flow, type) switch
        {
            (EGameFlow.FLOW_EXPLODE_BLOCK, ESubscribeType.After) => EProcessResult.Yes,
            (EGameFlow.FLOW_EXPLODE_DONE, ESubscribeType.Before) => EProcessResult.Yes,
            _ => EProcessResult.No,
        };

    protected override void RunFlow()
    {
        if (explodeBlockIndexList.Count == 0)
            return;
        ExplodeCarpetImmediately();
        CheckFlowComplete(false);
    }

    public void AddExplodeBlockIndex(int index) => explodeBlockIndexList.Add(index);

    public void ExplodeCarpetImmediately()
    {
        // CountHits returns a finished list, so boards is no longer being enumerated when RollUp
        // takes tiles off the floor.
        foreach (var roller in CountHits())
            RollUp(roller);
        explodeBlockIndexList.Clear();
    }

    /// <summary>Tells each roller how often its carpet was hit; gives those that were.</summary>
    List<ObstacleCarpetRoller> CountHits()
    {
        List<ObstacleCarpetRoller> hit = [];
        foreach (var tile in boards.Where(tile => explodeBlockIndexList.Contains(tile.Index)))
        {
            if (
                tile.Data is not CarpetTileBoardData piece
                || LayerObstacle!.GetSingleObstacle(piece.roller_index) is not ObstacleCarpetRoller roller
            )
                continue;
            roller.AttackedCount++;
            // Each tile hit raises the count, but the roller is listed, animated and heard once
            // per run.
            if (hit.Contains(roller))
                continue;
            hit.Add(roller);
            roller.GotoAndPlay("roll");
            SoundManager.Instance.Play("carpet_hit", Sounds);
        }
        return hit;
    }

    void RollUp(ObstacleCarpetRoller roller)
    {
        var route = roller.CarpetTileRoute;
        // Only the number of hits matters, not their place: with route 5, 6, 7 and hits on 5 and
        // 7, cells 7 and 6 go and 5 stays. Hits beyond the route's length are dropped.
        for (var i = 0; i < roller.AttackedCount && route.Count > 0; i++)
        {
            var cell = route.Pop();
            if (TileOf(cell) is { } tile)
                Layer.RemoveBoard(tile);
            GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_CARPET_EFFECT, "play", cell);
        }
        // CountHits adds to this value, so spent hits would count again in the next run.
        roller.AttackedCount = 0;

        if (route.Count > 0)
        {
            TileOf(route[^1])?.DrawEndTile();
            return;
        }
        // The view outlives the obstacle so that the explosion can play; Destroy is handed over as
        // that animation's callback.
        LayerObstacle!.RemoveObstacle(roller, isDestroyView: false, isCheckMission: true);
        roller.GotoAndPlay("explosion", roller.Destroy);
        SoundManager.Instance.Play("carpet_remove", Sounds);
    }

    BoardCarpetTile? TileOf(int cell) => Layer.GetBoardObject(cell, EBoardType.CARPET_TILE) as BoardCarpetTile;
}

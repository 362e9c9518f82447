using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Carpets are rolled up from their end: by one tile for every block that explodes on them.</summary>
public sealed class CarpetTileHandler : BoardHandler
{
    const string Sounds = "ingame";

    readonly HashSet<int> _explodeBlockIndexList = [];

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        (flow, type)
            is
                (EGameFlow.FLOW_EXPLODE_BLOCK, ESubscribeType.After)
                or
                (EGameFlow.FLOW_EXPLODE_DONE, ESubscribeType.Before)
            ? EProcessResult.Yes
            : EProcessResult.No;

    protected override void RunFlow() => ExplodeCarpetImmediately();

    public override void Hit(BoardData tile, ERemoveBlockInfo kind) => _explodeBlockIndexList.Add(tile.index);

    public void ExplodeCarpetImmediately()
    {
        if (_explodeBlockIndexList.Count == 0)
            return;
        var hits = boards
            .Where(tile => _explodeBlockIndexList.Contains(tile.Index))
            .CountBy(static tile => ((CarpetTileBoardData)tile.Data!).roller_index)
            .ToList();
        _explodeBlockIndexList.Clear();
        foreach (var (cell, count) in hits)
            if (
                GameEngine.obstacleLayer.GetObstacle(EObstacleType.CARPET_ROLLER, cell) is
                { Data: CarpetRollerData carpet } roller
            )
                RollUp(roller, carpet.CarpetTileRoute, count);
    }

    void RollUp(Obstacle roller, List<int> route, int count)
    {
        SoundManager.Instance.Play("carpet_hit", Sounds);
        for (; count > 0 && route.Count > 0; count--)
        {
            var cell = route[^1];
            route.RemoveAt(route.Count - 1);
            GameEngine.gameEffector.DisplaySpriteAnimation("db_carpet_effect", cell);
            if (TileOf(cell) is { } tile)
                GameEngine.boardLayer.RemoveBoard(tile);
        }
        if (route.Count == 0)
        {
            SoundManager.Instance.Play("carpet_remove", Sounds);
            GameEngine.obstacleLayer.RemoveObstacle(roller, isCheckMission: true);
            return;
        }
        roller.GotoAndPlay("roll");
        if (TileOf(route[^1]) is not { Data: CarpetTileBoardData end } last)
            return;
        end.ahead = EDirection.NONE;
        last.DrawItem();
    }

    Board? TileOf(int cell) => boards.Find(tile => tile.Index == cell);
}

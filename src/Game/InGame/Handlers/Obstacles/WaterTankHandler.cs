using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Matches and blasts fill a tank. A full one throws water onto ground all over the board.</summary>
public sealed class WaterTankHandler : MultiIndexObstacleHandler
{
    const int MostBalls = 9;
    const double SecondsOfFlight = 0.75,
        SecondsBetween = 0.1;

    public WaterTankHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    static WaterTankData DataOf(Obstacle tank) => (WaterTankData)tank.Data!;

    static bool IsFull(Obstacle tank) => DataOf(tank).chargeCount == WaterTankData.BLOW_COUNT;

    /// <summary>A hit fills the first tank that it reaches.</summary>
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        foreach (var cell in (around ?? []).Prepend(index))
        {
            if (GetCovering(cell) is not { } tank)
                continue;
            CheckHit(tank, kind);
            return;
        }
    }

    /// <summary>Between two falls of the blocks a match counts once, and a blast once for two.</summary>
    public override void CheckHit(Obstacle tank, ERemoveBlockInfo kind)
    {
        var (data, isNormal) = (DataOf(tank), RemoveBlocksInfo.IsNormalExplode(kind));
        if (isNormal ? data.hitByNormal : data.hitBySpecial)
            return;
        if (isNormal)
            data.hitByNormal = true;
        else
            data.hitBySpecial = true;
        data.chargeCount = Math.Min(data.chargeCount + (isNormal ? 1 : 2), WaterTankData.BLOW_COUNT);
        if (IsFull(tank))
            Play("ready_for_creating_water_by_water_tank");
        ((AnimatedObstacle)tank).PlayOnce($"play_{data.chargeCount}");
    }

    public override void ResetAfterSliding()
    {
        foreach (var tank in GetObstacleList())
            DataOf(tank).hitByNormal = DataOf(tank).hitBySpecial = false;
    }

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && GetObstacleList().Any(IsFull);

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var dry = IndexChecker
            .DefaultIndices.Where(cell =>
                LayerBoard!.CheckWaterOrGroundTile(cell, EBoardType.GROUND_TILE)
                && GameEngine.GetBlock(cell) is not BlockObstacle
                && !Layer.IsExist(cell)
            )
            .ToArray();
        Rand.Game.Shuffle(dry);
        yield return Co_Together(
            GetObstacleList()
                .Where(IsFull)
                .Zip(dry.Chunk(MostBalls).Concat(Enumerable.Repeat<int[]>([], int.MaxValue)), Co_Blow)
        );
        GameEngine.UpdateMissionCount();
    }

    IEnumerator Co_Blow(Obstacle tank, int[] targets)
    {
        Play("attack_water_tank");
        var flying = targets.Length;
        foreach (var target in targets)
        {
            GameEngine.gameEffector.Throw(
                "db_water_tank_blow",
                "water_ball",
                tank.Object.Position2,
                target,
                () =>
                {
                    flying--;
                    Play("create_water_by_water_tank");
                    LayerBoard!.ChangeGroundTileToWaterTile(
                        target,
                        EBoardType.WATER_TILE,
                        showEffect: false,
                        countMission: true
                    );
                },
                SecondsOfFlight
            );
            yield return Wait.Seconds(SecondsBetween);
        }
        while (flying > 0)
            yield return null;
        DataOf(tank).chargeCount = 0;
        ((AnimatedObstacle)tank).PlayIdle();
    }
}

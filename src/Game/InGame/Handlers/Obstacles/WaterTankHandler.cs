/*
 * Hits charge tanks, and the flow empties the full ones. CheckHit adds to chargeCount once for
 * each kind of hit, until ResetAfterSliding clears the two flags. RunFlow passes on the tanks that
 * are full, and Co_Running picks cells, throws water at them and sets the charge back to 0.
 * _exceptionIndices is shared by the tanks until Reset, so that no two aim at the same cell.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Matches and blasts fill a tank. A full one throws water onto ground all over the board.</summary>
public sealed class WaterTankHandler : MultiIndexObstacleHandler
{
    const int BLOW_WATER_COUNT = 9;
    const float BLOW_TWEEN_TIME = 0.75f,
        BLOW_EFFECT_TIME_SCALE = 0.5f;
    const double SecondsBetween = 0.1;

    /// <summary>Cells at which a tank has aimed in this turn.</summary>
    readonly List<int> _exceptionIndices = [];

    public WaterTankHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    IEnumerable<ObstacleWaterTank> Tanks => GetObstacleList().Cast<ObstacleWaterTank>();

    static bool IsFull(ObstacleWaterTank tank) => tank.Data.chargeCount == WaterTankData.BLOW_COUNT;

    // --- filling ---------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit([index, .. around ?? []], kind);

    /// <summary>A hit fills only the first tank that it reaches.</summary>
    public void CheckHit(List<int> cells, ERemoveBlockInfo kind)
    {
        // The struck cell is tried before its neighbours, and those in the order given.
        if (cells.Select(GetCovering).FirstOrDefault(static tank => tank is not null) is { } first)
            CheckHit(first, kind);
    }

    /// <summary>Between two falls of the blocks one match counts, and one blast.</summary>
    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        var tank = (ObstacleWaterTank)obstacle;
        var (data, isNormal) = (tank.Data, RemoveBlocksInfo.IsNormalExplode(kind));
        // The flags are separate: a match and a blast before the same fall add 1 + 2 = 3, while a
        // second match adds nothing.
        if (isNormal ? data.hitByNormal : data.hitBySpecial)
            return;
        if (isNormal)
            data.hitByNormal = true;
        else
            data.hitBySpecial = true;
        // The cap matters because IsFull tests for equality: a blast on a tank one short of full
        // would step over BLOW_COUNT, and the tank would not count as full.
        data.chargeCount = Math.Min(data.chargeCount + GetChargeCountByDamageInfo(kind), WaterTankData.BLOW_COUNT);
        if (IsFull(tank))
            Play("ready_for_creating_water_by_water_tank");
        tank.Refresh(data);
    }

    public static int GetChargeCountByDamageInfo(ERemoveBlockInfo kind) =>
        RemoveBlocksInfo.IsNormalExplode(kind) ? 1 : 2;

    public override void ResetAfterSliding()
    {
        foreach (var tank in Tanks)
            tank.Data.hitByNormal = tank.Data.hitBySpecial = false;
    }

    // --- its turn --------------------------------------------------------------

    protected override void RunFlow() => StartFlowForEach([.. Tanks.Where(IsFull)]);

    /// <summary>Dry cells by lot, at which no other tank has aimed.</summary>
    public List<int> GetAttackTargetIndices()
    {
        var dry = IndexChecker.DefaultIndices.Where(CanBeWatered).Except(_exceptionIndices).ToList();
        Rand.Game.Shuffle(dry);
        // There may be fewer than 9 dry cells. With none, the tank throws nothing but is emptied
        // all the same.
        List<int> targets = [.. dry.Take(BLOW_WATER_COUNT)];
        // Noted on aiming, not on landing: the cell is still ground while the ball flies, so the
        // next tank could pick it again.
        _exceptionIndices.AddRange(targets);
        return targets;
    }

    bool CanBeWatered(int cell) =>
        LayerBoard!.CheckWaterOrGroundTile(cell, EBoardType.GROUND_TILE)
        && GameEngine.GetBlock(cell) is not BlockObstacle
        && !Layer.IsExist(cell);

    protected override IEnumerator Co_Running(object[] args)
    {
        var tank = (ObstacleWaterTank)args[0];
        Play("attack_water_tank");
        List<Tween> flights = [];
        foreach (var target in GetAttackTargetIndices())
        {
            flights.Add(
                GameEngine.gameEffector.Throw(
                    EInGameEffect.DB_WATER_TANK_BLOW,
                    "water_ball",
                    tank.Object.Position2,
                    target,
                    () => Water(target),
                    BLOW_TWEEN_TIME,
                    speed: BLOW_EFFECT_TIME_SCALE
                )
            );
            // The flights overlap: nine balls start 0.1 seconds apart, the last about 0.8 seconds
            // after the first.
            yield return Wait.Seconds(SecondsBetween);
        }
        // The charge is reset and the missions are counted only when all flights are over.
        foreach (var flight in flights)
            yield return flight;
        tank.Data.chargeCount = 0;
        tank.DisplayIdleAnimation();
        GameEngine.UpdateMissionCount();
    }

    void Water(int cell)
    {
        Play("create_water_by_water_tank");
        LayerBoard!.ChangeGroundTileToWaterTile(cell, EBoardType.WATER_TILE, showEffect: false, countMission: true);
    }

    public override void Reset()
    {
        base.Reset();
        _exceptionIndices.Clear();
    }
}

using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Grows a chain of arms over the board, one a turn: along the path of its stage, then wherever there is room.</summary>
public sealed class OctopusMinionHandler : MinionHandler
{
    /// <summary>Behind the blocks, which lie 40 behind the effects, and before the floor.</summary>
    const float BridgeDepth = 46;

    /// <summary>What the bridge plays towards each <see cref="EDirection"/>.</summary>
    static readonly string[] _bridges =
    [
        "top",
        "top_right",
        "right",
        "right_bottom",
        "bottom",
        "left_bottom",
        "left",
        "left_top",
    ];

    /// <summary>The chains that were cut since the last fall hurt but once.</summary>
    bool _isArmHited;

    List<Obstacle> ArmsOf(Obstacle octopus) => Layer.GetHandler<OctopusArmHandler>()?.ArmsOf(octopus) ?? [];

    int EndOf(Obstacle octopus) => ArmsOf(octopus) is [.., var last] ? last.Index : octopus.Index;

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var data = (OctopusMinionData)minion.Data;
        var (arms, path) = (ArmsOf(minion).Count, data.IsRanged ? data.GetRange() : []);
        return arms == OctopusMinionData.MAX_ATTACK_COUNT
            ? []
            : ClaimFirst(
                arms < path.Count
                    ? [path[arms]]
                    : Shuffled(IndexChecker.GetEightDirectionIndices(EndOf(minion), isCW: true)),
                cell => IsFree(cell) && InGameTypeHelper.IsCommonBlock(GameEngine.GetBlock(cell))
            );
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        var (effects, speed) = (
            GameEngine.gameEffector,
            Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.octopus_minion_make_arm)
        );
        var from = EndOf(minion);
        var bridge = effects.GetBoneEffect("db_octopus_arm_bridge", Coordinate.ToPosition(from), sortingOrder: 0);
        bridge.Object.Depth = BridgeDepth;
        Play("octopus_bridge");
        yield return bridge.Play(
            IndexChecker.GetDirectionAToB(from, cells[0]) is >= 0 and < EDirection.COUNT and var way
                ? _bridges[(int)way]
                : "",
            speed
        );
        yield return effects.PlayToEnd("db_octopus_arm", "create", cells[0], speed);

        var record = ObstacleData.CreateObstacleData<OctopusArmData>(EObstacleType.OCTOPUS_ARM, cells[0], hp: 1);
        record.parent = minion;
        ((ObstacleOctopusArm)Layer.CreateObstacleHasData(record, isAddList: true)!).Bridge = bridge;
        GameEngine.GetBlock(cells[0])?.SetBlockState(EBlockState.CATCH);
    }

    /// <summary>The arm goes, and those that grew after it.</summary>
    public void CutOctopusArm(Obstacle arm, bool noHitCut)
    {
        if (arm.Data is not OctopusArmData { parent: { } octopus } || !GetObstacleList().Contains(octopus))
            return;
        Layer.DestroyOctopusArm(arm);
        if (noHitCut || _isArmHited)
            return;
        _isArmHited = true;
        CheckHit(octopus, ERemoveBlockInfo.MATCH_SINGLE_THREE);
    }

    public override void ResetAfterSliding() => _isArmHited = false;

    /// <summary>Its arms go with it.</summary>
    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        ReleaseAllOctopusArm(obstacle);
    }

    public void ReleaseAllOctopusArm(Obstacle octopus)
    {
        if (ArmsOf(octopus) is [var first, ..])
            Layer.GetHandler<OctopusArmHandler>()!.Cut(first);
    }
}

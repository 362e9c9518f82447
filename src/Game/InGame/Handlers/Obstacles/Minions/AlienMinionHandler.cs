namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Marks a cell, and puts its block into a cage in the next turn. What stays caged is carried off.</summary>
public sealed class AlienMinionHandler : MinionHandler
{
    readonly Dictionary<Obstacle, (int Cell, DragonBonesAnimation Marker)> _targetDic = [];

    public override void ActionBeforeGameStart() => SetTarget();

    void SetTarget()
    {
        foreach (var minion in _targetDic.Keys.ToList())
            ForgetTarget(minion);
        ForgetClaims();
        foreach (var minion in Minions)
        foreach (var cell in ClaimFirst(Shuffled(((RangeableMinionData)minion.Data).GetRange()), CanMark))
            _targetDic[minion] = (
                cell,
                GameEngine.gameEffector.GetBoneEffect("db_alien_target", Coordinate.ToPosition(cell)).Play("play")
            );
    }

    bool CanMark(int cell) =>
        IsFree(cell)
        && GameEngine.GetBlock(cell) is var block
        && (
            InGameTypeHelper.IsNormalBlock(block)
            || InGameTypeHelper.IsSpecialBliv(block)
            || InGameTypeHelper.IsTriggerBlock(block)
            || InGameTypeHelper.IsMatchableMissionBlock(block)
            || block is { Type: EBlockType.ADD_TURN }
        );

    void ForgetTarget(Obstacle minion)
    {
        if (_targetDic.Remove(minion, out var target))
            target.Marker.Hide();
    }

    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        ForgetTarget(obstacle);
    }

    // --- the turn ------------------------------------------------------------------

    protected override void Rest() => SetTarget();

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        _targetDic.TryGetValue(minion, out var target) ? [target.Cell] : [];

    protected override IEnumerator Co_AttackAll(List<(ObstacleMinion Minion, List<int> Cells)> attacks)
    {
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
        var areCagesDone = false;
        Layer.KidnapByAlienMinion(() => areCagesDone = true);
        yield return Co_Together(attacks.Select(attack => Co_Cage(attack.Cells[0])));
        yield return Wait.For(() => areCagesDone);
        SetTarget();
    }

    IEnumerator Co_Cage(int cell)
    {
        if (Layer.IsExist(cell) || GameEngine.GetBlock(cell) is null)
            yield break;
        Play("create_alien_jail");
        yield return GameEngine.gameEffector.Puff("sa_create_alien_jail", cell);
        Layer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.ALIEN_JAIL, cell, hp: 1),
            isAddList: true
        );
        GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
    }
}

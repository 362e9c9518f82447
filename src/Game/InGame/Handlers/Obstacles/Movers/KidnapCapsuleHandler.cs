using Zemvora2.InGame.Handlers.Others;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleKidnapCapsule;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Capsules that catch blocks and carry them up, row by row. At the top they take them away. New ones come in every turn.</summary>
public sealed class KidnapCapsuleHandler : ObstacleHandler
{
    const float MoveSeconds = 0.05f,
        ShrinkSeconds = 0.2f;

    /// <summary>Capsules of this run that take their block away, and those of them that have.</summary>
    int noWayCapsuleCount,
        animationCompleteCapsuleCount;
    bool _isKidnapEffectPlaying;

    /// <summary>Also on a stage without capsules, into which they come.</summary>
    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    // --- capsule and block -----------------------------------------------------

    /// <summary>The capsule goes wherever its block goes.</summary>
    public override void InitShape(Obstacle capsule) => ChangeParentToBlock(capsule);

    public override void RemoveObstacle(Obstacle capsule)
    {
        base.RemoveObstacle(capsule);
        ChangeParentToObstacle(capsule);
        if (BlockBelow(capsule) is { } block)
            block.isCatchInSlidingObstacle = false;
    }

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    protected override void DisplayDestroyEffect(Obstacle capsule) =>
        Show(capsule, "sa_explode_kidnap_capsule", "capsule_explosion");

    // --- the turn --------------------------------------------------------------

    protected override void RunFlow()
    {
        noWayCapsuleCount = animationCompleteCapsuleCount = 0;
        foreach (var capsule in GetObstacleList().Cast<ObstacleKidnapCapsule>())
            capsule.AnimationCompleteEvent = AnimationComplete;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (GameEngine.gameEffector.IsTurnCounting)
            yield return null;
        var group = new GroupChainActivity();
        HashSet<int> taken = [];
        foreach (var capsule in GetActiveObstacles<ObstacleKidnapCapsule>())
        {
            var to = GetMoveNextIndex(capsule.Index);
            if (IsNoWay(capsule.Index))
                Kidnap(capsule);
            else if (to >= 0 && taken.Add(to))
                AddClimb(group, capsule, to);
            Play("move_capsule");
        }
        yield return group.Co_Play();
        CreateCapsules(GameEngine.StageData.GetStage()!.KidnapCapsuleData?.count ?? 0);
        while (_isKidnapEffectPlaying)
            yield return null;
    }

    /// <summary>The capsule's block changes places with the one above.</summary>
    void AddClimb(GroupChainActivity group, ObstacleKidnapCapsule capsule, int to)
    {
        var from = capsule.Index;
        capsule.State = StateType.Move;
        group.AddCell(GameEngine, from, to, () => [new FromIndexMoveActivity(to, MoveSeconds)]);
        group.AddActor(
            GameEngine.GetBlock(to),
            [
                new FromIndexMoveActivity(from, MoveSeconds),
                new ChangeDataActivity(LayerBlock!, from, ChangeDataActivity.EChangeDataType.Block_Swap),
            ]
        );
    }

    /// <summary>Straight up, else to one of the upper sides; -1 when blocks that could change places stand nowhere there.</summary>
    public int GetMoveNextIndex(int index)
    {
        var above = IndexChecker.CalcDirection(index, EDirection.TOP);
        if (CanEnter(above))
            return above;
        List<int> sides =
        [
            IndexChecker.CalcDirection(index, EDirection.TR),
            IndexChecker.CalcDirection(index, EDirection.TL),
        ];
        sides = sides.FindAll(CanEnter);
        return sides.Count > 0 ? Rand.Game.Pick(sides) : -1;
    }

    bool CanEnter(int index) =>
        GameEngine.StageData.IsStageExist(index, false) && !IsExistObstalce(index) && IsExistBlock(index);

    public bool IsExistObstalce(int index) => Layer.IsExist(index);

    public bool IsExistBlock(int index) => GameEngine.GetBlock(index) is { IsActive: true };

    /// <summary>The board ends above the cell. Below a mere hole a capsule only waits.</summary>
    public static bool IsNoWay(int index) => Coordinate.CheckTopLine(index);

    /// <summary>They catch plain blocks of the lowest row that has any.</summary>
    void CreateCapsules(int count)
    {
        var row = IndexChecker.DefaultIndices.Where(CanCatch).GroupBy(IndexChecker.GetVerticalIndex).LastOrDefault();
        var cells = row?.ToList() ?? [];
        Rand.Game.Shuffle(cells);
        foreach (var cell in cells.Take(count))
        {
            Play("create_capsule");
            var record = ObstacleData.CreateObstacleData(EObstacleType.KIDNAP_CAPSULE, cell, hp: 1);
            ((ObstacleKidnapCapsule)Layer.CreateObstacleHasData(record, isAddList: true)!).State = StateType.Move;
        }
    }

    bool CanCatch(int index) =>
        !IsExistObstalce(index) && InGameTypeHelper.IsPossibleKidnap(GameEngine.GetBlock(index));

    // --- at the top --------------------------------------------------------------

    void Kidnap(ObstacleKidnapCapsule capsule)
    {
        GameEngine.gameEffector.IsTurnCounting = _isKidnapEffectPlaying = true;
        noWayCapsuleCount++;
        capsule.State = StateType.Kidnap;
    }

    public void AnimationComplete(ObstacleKidnapCapsule capsule)
    {
        if (capsule.State == StateType.Move)
            capsule.State = StateType.Idle;
        else if (capsule.State == StateType.Kidnap)
            TakeAway(capsule);
    }

    void TakeAway(Obstacle capsule)
    {
        Layer.RemoveObstacle(capsule, isDestroyView: true, isCheckMission: false);
        LayerBlock!.RemoveBlockWithScaleAnimation(capsule.Index, null, ShrinkSeconds);
        animationCompleteCapsuleCount++;
        if (animationCompleteCapsuleCount < noWayCapsuleCount)
            return;
        if (LayerOthers!.GetHandler<KidnapperHandler>() is { } ship)
            ship.RequestAttack(noWayCapsuleCount, () => _isKidnapEffectPlaying = false);
        else
            GameEngine.gameEffector.IsTurnCounting = _isKidnapEffectPlaying = false;
    }
}

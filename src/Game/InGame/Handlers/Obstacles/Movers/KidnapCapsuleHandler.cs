using Zemvora2.InGame.Handlers.Others;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Capsules that catch blocks and carry them up, row by row. At the top they take them away. New ones come in every turn.</summary>
public sealed class KidnapCapsuleHandler : ObstacleHandler
{
    const float MoveSeconds = 0.2f,
        EscapeSeconds = 0.6f;
    const float EscapeHeight = 4 * EConfig.TileObject.HEIGHT;
    const string Sounds = "ingame";

    /// <summary>Also on a stage without capsules, into which they come.</summary>
    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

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

    protected override void DisplayDestroyEffect(Obstacle capsule)
    {
        SoundManager.Instance.Play("capsule_explosion", Sounds);
        GameEngine.gameEffector.DisplaySpriteAnimation("sa_explode_kidnap_capsule", capsule.Index);
    }

    // --- the turn --------------------------------------------------------------

    protected override IEnumerator Co_Running(object[] args)
    {
        var group = new GroupChainActivity();
        HashSet<int> taken = [];
        List<int> escaping = [];
        foreach (
            var capsule in GetObstacleList()
                .Cast<ObstacleKidnapCapsule>()
                .Where(static capsule => capsule.IsActive)
                .ToList()
        )
        {
            var (from, to) = (capsule.Index, GetMoveNextIndex(capsule.Index));
            if (to < 0 && IsAtTop(from))
                escaping.Add(from);
            if (to < 0 || !taken.Add(to))
                continue;
            SoundManager.Instance.Play("move_capsule", Sounds);
            capsule.PlayOnce("move");
            group.AddCell(GameEngine, from, to, () => [new FromIndexMoveActivity(to, MoveSeconds)]);
            group.AddActor(
                GameEngine.GetBlock(to),
                [
                    new FromIndexMoveActivity(from, MoveSeconds),
                    new ChangeDataActivity(LayerBlock!, from, ChangeDataActivity.EChangeDataType.Block_Swap),
                ]
            );
        }
        yield return group.Co_Play();
        CreateCapsules(GameEngine.StageData.GetStage()!.KidnapCapsuleData?.count ?? 0);
        if (escaping.Count > 0)
            yield return Co_Escape(escaping);
    }

    bool IsAtTop(int cell) =>
        !IndexChecker
            .GetIndicesByDirection(cell, EDirection.TOP)
            .Exists(above => GameEngine.StageData.IsStageExist(above, false));

    /// <summary>Straight up, else to one of the upper sides; -1 when blocks that could change places stand nowhere there.</summary>
    int GetMoveNextIndex(int cell)
    {
        bool IsFree(int next) =>
            next >= 0
            && GameEngine.StageData.IsStageExist(next, false)
            && !Layer.IsExist(next)
            && GameEngine.GetBlock(next) is { IsActive: true };
        if (IndexChecker.CalcDirection(cell, EDirection.TOP) is var above && IsFree(above))
            return above;
        var sides = new[] { EDirection.TR, EDirection.TL }
            .Select(side => IndexChecker.CalcDirection(cell, side))
            .Where(IsFree)
            .ToList();
        return sides.Count > 0 ? Rand.Game.Pick(sides) : -1;
    }

    /// <summary>They catch plain blocks of the lowest row that has any.</summary>
    void CreateCapsules(int count)
    {
        var row = GameEngine
            .GetNormalBlocks()
            .GroupBy(static block => IndexChecker.GetVerticalIndex(block.Index))
            .MaxBy(static row => row.Key)
            ?.ToList();
        if (row is null)
            return;
        Rand.Game.Shuffle(row);
        foreach (var block in row.Take(count))
        {
            SoundManager.Instance.Play("create_capsule", Sounds);
            var capsule = Layer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData(EObstacleType.KIDNAP_CAPSULE, block.Index, hp: 1),
                isAddList: true
            );
            ((ObstacleKidnapCapsule?)capsule)?.PlayOnce("move");
        }
    }

    /// <summary>Capsules and blocks fly away, and their ship comes for the moves.</summary>
    IEnumerator Co_Escape(List<int> cells)
    {
        var group = new GroupActivity();
        foreach (var thing in cells.SelectMany(GameEngine.MovingOn))
            group.AddActor(thing, EscapeFrom(thing.Object.Position));
        yield return group.Co_Play();
        foreach (var cell in cells)
        {
            Layer.RemoveObstacleInIndex(cell, isDestroyView: true, isCheckMission: false);
            GameEngine.RemoveBlock(cell, checkMission: false);
        }

        var hasAttacked = false;
        LayerOthers!.GetHandler<KidnapperHandler>()!.RequestAttack(cells.Count, () => hasAttacked = true);
        yield return Wait.For(() => hasAttacked);
    }

    /// <summary>Straight up, faster and faster.</summary>
    static CurvedMoveActivity EscapeFrom(Vector3 place) =>
        new()
        {
            From = place,
            Point2 = place.AsVector2(),
            Point3 = place.AsVector2(),
            To = place + new Vector3(0, EscapeHeight, 0),
            Duration = EscapeSeconds,
        };
}

/*
 * Lifts the things of chosen columns to the next cell that can take them. RunFlow plans, then
 * Co_Running shows the plan and writes it down. PlanMoves reads the board before anything has
 * moved and lists the moves of a column from the top down. The animation shifts only the pictures;
 * afterwards Apply enters the same list, in the same order, in the block and obstacle layers. Init
 * has to come first with a working hole, or IsExist keeps the handler out of play.
 */
using Zemvora2.InGame.Object.Triggers;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>A black hole over the board: in each turn it swallows the uppermost thing of its columns, the rest moves up, and new things rise from below.</summary>
public sealed class BlackHoleHandler : OthersHandler
{
    const string ANIM_IDLE = "idle",
        ANIM_PLAY = "play";
    const float MOVE_DURATION = 0.2f;

    /// <summary>It hangs left of and above this cell, behind the blocks.</summary>
    const int CellBelow = 4;
    const float Depth = 50;

    /// <summary>One thing's way up.</summary>
    public sealed record MoveInfo(TileObject target, int fromIndex, int toIndex)
    {
        /// <summary>
        /// MovesOf sets it together with fadeOut; Apply then removes the thing instead of moving it
        /// to toIndex.
        /// </summary>
        public bool willDestroy { get; init; }
        public bool fadeIn { get; init; }
        public bool fadeOut { get; init; }
    }

    BlackHoleInfo _blackHoleInfo = new();
    /// <summary>
    /// Made only when Init gets a working hole; Co_Gulp can't do without it.
    /// </summary>
    DragonBonesAnimation? DB_blackHoleEffect;

    static int Columns => EConfig.Screen.HORIZONTAL;

    /// <summary>
    /// Asked anew at each use, so MovesOf sees the protectors as they are at that moment.
    /// </summary>
    List<TriggerBlackHoleProtector> Protectors =>
        [
            .. GameEngine
                .triggerLayer.GetTriggerListByType(ETriggerType.BLACK_HOLE_PROTECTOR)
                .OfType<TriggerBlackHoleProtector>(),
        ];

    public void Init(BlackHoleInfo info)
    {
        _blackHoleInfo = info;
        if (!info.isBlackHoleWorking)
            return;
        var place =
            Coordinate.ToPosition(CellBelow) + new Vector2(-EConfig.TileObject.HALF_WIDTH, EConfig.TileObject.HEIGHT);
        DB_blackHoleEffect = GameEngine
            .gameEffector.GetBoneEffect(EInGameEffect.DB_BLACKHOLE_EFFECT, place, sortingOrder: 0)
            .Play(ANIM_IDLE);
        DB_blackHoleEffect.Object.Depth = Depth;
    }

    public override bool IsExist() => _blackHoleInfo.isBlackHoleWorking && !alreadyWorked;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    public override void Dispose()
    {
        DB_blackHoleEffect?.Object.Destroy();
        DB_blackHoleEffect = null;
    }

    // --- planning --------------------------------------------------------------

    /// <summary>The nearest cell above that can take something; without one the hole, which lies in the row above the board.</summary>
    public int GetDestIndex(int source)
    {
        // With 9 columns, source 22 tries 13 and then 4. If neither can carry, the result is -5,
        // so callers test for less than zero and not for -1.
        var cell = source - Columns;
        while (cell >= 0 && !GameEngine.CanCarry(cell))
            cell -= Columns;
        return cell;
    }

    protected override void RunFlow()
    {
        Protectors.ForEach(static protector => protector.PlayProtectorAnimation(ANIM_PLAY));
        var moves = PlanMoves();
        // Runs beside the flow: Co_Running doesn't wait for the gulp to end.
        Layer.Run(Co_Gulp());
        StartCoroutineFlow(moves);
    }

    /// <summary>Column by column from the top; the last of each is what rises from below the board.</summary>
    List<MoveInfo> PlanMoves()
    {
        var rising = _blackHoleInfo.GetCreationData();
        var cellCount = EConfig.Screen.BLOCK_TOTAL;
        List<MoveInfo> moves = [];
        foreach (var top in _blackHoleInfo.blackHoleWorkingIndexList)
        {
            // With 9 columns and 81 cells, top 4 gives 4, 13 and so on to 76, then 85, which is
            // the cell under the column. Apply relies on this order.
            for (var source = top; source <= top + cellCount; source += Columns)
            {
                if (GameEngine.CanCarry(source))
                    moves.AddRange(MovesOf(source));
                // Only sources past the last cell are looked up among the new things, whose
                // records are keyed by that source index. A column without a record gets nothing
                // from below.
                if (source < cellCount || !rising.TryGetValue(source, out var record))
                    continue;
                if (Rise(record, source) is { } move)
                    moves.Add(move);
            }
        }
        return moves;
    }

    /// <summary>What passes a broken protector, or reaches the hole, is gone.</summary>
    IEnumerable<MoveInfo> MovesOf(int source)
    {
        var target = GetDestIndex(source);
        // A thing on a broken protector is lost even when a cell above could take it; it still
        // moves towards that cell while it fades.
        var isLost =
            target < 0 || Protectors.Exists(protector => protector.IsBrokenProtector && protector.Index == source);
        // The block has to stand before its obstacles: when Apply moves it, it looks for a holding
        // obstacle in the old cell, which must not have left yet.
        TileObject?[] things = [GameEngine.GetBlock(source), .. GameEngine.GetObstacle(source)];
        return things
            .OfType<TileObject>()
            .Select(thing => new MoveInfo(thing, source, target) { willDestroy = isLost, fadeOut = isLost });
    }

    MoveInfo? Rise(ObjectCreationData record, int source)
    {
        var target = GetDestIndex(source);
        // The target is tested first, so nothing is created that would have no cell to go to. A
        // thing that can't be created is left out of the plan as well.
        if (
            target < 0
            || GameEngine.objectCreationHelper!.CreateObject(record, source, addToList: false) is not { } made
        )
            return null;
        return new(made, source, target) { fadeIn = true };
    }

    // --- moving ----------------------------------------------------------------

    IEnumerator Co_Gulp()
    {
        yield return DB_blackHoleEffect!.Play(ANIM_PLAY);
        DB_blackHoleEffect!.Play(ANIM_IDLE);
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        // RunFlow hands over the plan as the first argument; without it the run ends with nothing
        // shown or applied.
        if (args is not [List<MoveInfo> moves, ..])
            yield break;
        SoundManager.Instance.Play("eat_greedy_minion", "ingame");

        var ways = new GroupChainActivity();
        var fades = new GroupActivity();
        foreach (var move in moves.Where(IsShown))
        {
            // What goes into the hole has a toIndex below zero and must fly all the same, hence
            // excludeMinusIndex: false.
            ways.AddActor(
                move.target,
                new FromIndexMoveActivity(move.toIndex, MOVE_DURATION, excludeMinusIndex: false)
            );
            if (move.fadeIn)
                fades.AddActor(move.target, new FadeActivity(0, 1, MOVE_DURATION));
            else if (move.fadeOut)
                fades.AddActor(move.target, new FadeActivity(1, 0, MOVE_DURATION));
        }
        // Both groups have to end before the layers change, since Apply removes things that are
        // still fading out here.
        yield return Co_Together([ways.Co_Play(), fades.Co_Play()]);

        // Takes the moves that IsShown left out too: an obstacle carried by its block needs no
        // flight of its own, but its index must still change.
        moves.ForEach(Apply);
        Protectors.ForEach(static protector => protector.PlayProtectorAnimation(ANIM_IDLE));
        // The removals in Apply skip the mission check, so the count is brought up to date once
        // for all of them.
        GameEngine.UpdateMissionCount();
    }

    /// <summary>An obstacle that holds on to a block is carried by it.</summary>
    static bool IsShown(MoveInfo move) =>
        move.fadeIn
        || move.target is not Obstacle obstacle
        || !obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock);

    bool HoldsItsBlock(int cell) =>
        LayerObstacle!.IsIncludeAttribute(cell, EObstacleAttributeType.CanSlidingWithBlock) == EAttributeResult.Yes;

    /// <summary>A column is applied from the top, so each cell has been left when the next thing takes it.</summary>
    void Apply(MoveInfo move)
    {
        switch (move.target)
        {
            case Block block when move.willDestroy:
                LayerBlock!.RemoveBlock(block, isCheckMission: false);
                break;
            case Block block:
                // A risen block comes from an index below the board, where there is no cell to
                // empty.
                if (BlockBoard.IsVaildArea(move.fromIndex))
                    LayerBlock!.SetBlock(move.fromIndex, null);
                LayerBlock!.SetBlock(move.toIndex, block);
                // Or-ed in, so a block that is already caught stays caught whatever its old cell
                // says.
                block.isCatchInSlidingObstacle |= HoldsItsBlock(move.fromIndex);
                break;
            case Obstacle obstacle when move.willDestroy:
                LayerObstacle!.RemoveObstacle(obstacle, isDestroyView: true, isCheckMission: false);
                break;
            case Obstacle obstacle:
                LayerObstacle!.MoveObstacle(obstacle, move.toIndex);
                break;
        }
    }
}

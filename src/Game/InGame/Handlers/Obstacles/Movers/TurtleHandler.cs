/*
 * Walks turtles along fixed ways of cells, one step for each turn in which they are hit. SetData
 * reads a turtle's way and lays its tiles, and Hit puts the turtle into movableTurtles. RunFlow
 * then advances moveIndex for those whose next cell is free and drops the others, and Co_Running
 * plays the steps and counts the turtles that have arrived. From RunFlow until the end of the step
 * moveIndex is ahead of the cell the turtle stands on, and AddStep relies on that. Reset ends the
 * turn and makes the turtles ready for new hits.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleTurtle;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A turtle that is hit walks on by one cell at the end of the turn, until it is in its nest.</summary>
public sealed class TurtleHandler : ObstacleHandler
{
    /// <summary>The pictures of turtle and way point down; each further direction is a quarter turn clockwise.</summary>
    public enum EDirection
    {
        /// <summary>
        /// The order matters: the number times QuarterTurn is the rotation, so Down gives 0, Left
        /// -90, Up -180 and Right -270. CreateTurtleTile also sorts by it.
        /// </summary>
        Down,
        Left,
        Up,
        Right,
    }

    /// <summary>
    /// Ties a turtle to its way. TurtleIndex is the cell it stands on and CurrentMoveIndex the cell
    /// its progress points to; during a step the two differ.
    /// </summary>
    public sealed class TurtleInfo(ObstacleTurtle turtle)
    {
        public ObstacleTurtle turtle { get; } = turtle;

        /// <summary>The cells of its way, from where it starts.</summary>
        public List<int> movePath { get; } = [];

        /// <summary>How far it has come.</summary>
        public int moveIndex { get; set; }
        /// <summary>
        /// Set by the first hit and cleared by Reset. Without it a second hit would list the turtle
        /// twice, and RunFlow would advance it by two cells at once.
        /// </summary>
        public bool isHit { get; set; }

        /// <summary>By how much it was turned for its last step.</summary>
        public float prevRotateValue { get; set; }

        public int TurtleIndex => turtle.Index;
        public int CurrentMoveIndex => GetMoveIndex(moveIndex);
        /// <summary>
        /// With three cells this holds from moveIndex 2 on. It also holds for a way of one cell or
        /// none, so Hit passes such a turtle by.
        /// </summary>
        public bool IsLastPath => moveIndex + 1 >= movePath.Count;

        /// <summary>-1 beyond the end.</summary>
        public int GetMoveIndex(int place) => place < movePath.Count ? movePath[place] : -1;
    }

    const float QuarterTurn = -90;

    /// <summary>Half the usual rate: a step takes a second.</summary>
    const int StepFrameRate = 30;

    /// <summary>
    /// The place in this table is the number of quarter turns: an unturned corner opens down and
    /// left, the next one left and up.
    /// </summary>
    static readonly (EDirection, EDirection)[] _corners =
    [
        (EDirection.Down, EDirection.Left),
        (EDirection.Left, EDirection.Up),
        (EDirection.Up, EDirection.Right),
        (EDirection.Right, EDirection.Down),
    ];

    readonly List<TurtleInfo> turtleInfos = [];

    /// <summary>Those that were hit in this turn.</summary>
    readonly List<TurtleInfo> movableTurtles = [];

    public override bool IsExist() => true;

    // --- the way -----------------------------------------------------------------

    public override void SetData(Obstacle obstacle)
    {
        base.SetData(obstacle);
        var info = new TurtleInfo((ObstacleTurtle)obstacle);
        info.turtle.AnimationCompleteEvent = OnAnimationComplete;
        foreach (var text in ((TurtleData)obstacle.Data!).path ?? [])
        {
            // A piece that is no number is only warned about; the whole text still goes to
            // StageText.Cells.
            foreach (var piece in text.Split(',').Where(static piece => !int.TryParse(piece, out _)))
                KzmDebug.LogWarning($"TurtleHandler path data do not convert {piece} to int!!!");
            var cells = StageText.Cells(text);
            info.movePath.AddRange(cells);
            // Each text is laid as a way of its own, so its first and last cells get end pieces
            // even if the next text goes on from there.
            CreateTurtleTile(cells);
        }
        turtleInfos.Add(info);
    }

    public override void RemoveObstacle(Obstacle turtle)
    {
        base.RemoveObstacle(turtle);
        // Both lists must let go of it, or a later hit or walk would still reach a turtle that has
        // left the board.
        turtleInfos.RemoveAll(info => info.turtle == turtle);
        movableTurtles.RemoveAll(info => info.turtle == turtle);
    }

    /// <summary>Lays a way on the floor.</summary>
    public void CreateTurtleTile(List<int> way)
    {
        foreach (var (place, cell) in way.Index())
        {
            // Neighbours are the cells before and after in the list, whatever else lies beside the
            // cell on the board.
            var neighbours = way.Where((_, other) => Math.Abs(other - place) == 1);
            // Sorting lets one pattern stand for both orders: Up and Down arrive as Down, Up. A
            // corner of Left and Up gets -90 from GetAngle. The first and last cells have one
            // side, so an end that leads to the right is turned by 3 * -90 = -270. A way of a
            // single cell has no side and stays unturned.
            var (kind, degrees) = neighbours.Select(next => GetDirection(cell, next)).Order().ToArray() switch
            {
                [EDirection.Left, EDirection.Right] => (EBoardType.TURTLE_MID, 0),
                [EDirection.Down, EDirection.Up] => (EBoardType.TURTLE_MID, QuarterTurn),
                [var one, var other] => (EBoardType.TURTLE_CORNER, GetAngle(one, other)),
                var end => (EBoardType.TURTLE_START, (int)end.FirstOrDefault() * QuarterTurn),
            };
            LayerBoard!.CreateBoard(cell, kind)!.Object.Rotation += degrees;
        }
    }

    /// <summary>Down for a cell that is no neighbour.</summary>
    public static EDirection GetDirection(int index, int neighbour) =>
        IndexChecker.DirectionToDir(IndexChecker.GetDirectionAToB(index, neighbour)) switch
        {
            EDir.LEFT => EDirection.Left,
            EDir.UP => EDirection.Up,
            EDir.RIGHT => EDirection.Right,
            _ => EDirection.Down,
        };

    /// <summary>How a corner is turned that opens to these two sides.</summary>
    public static float GetAngle(EDirection next, EDirection prev) =>
        Array.FindIndex(_corners, corner => corner == (next, prev) || corner == (prev, next)) * QuarterTurn;

    // --- hits --------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        foreach (var info in turtleInfos)
        {
            var isReached = info.TurtleIndex == index || around?.Contains(info.TurtleIndex) == true;
            if (!isReached || info is not { isHit: false, IsLastPath: false, turtle.IsActive: true })
                continue;
            Play("turtle_hit");
            info.turtle.State = StateType.Hit;
            info.isHit = true;
            movableTurtles.Add(info);
        }
    }

    /// <summary>
    /// Leads on from states whose animation has ended: Hit becomes Hit_Idle until the walk, and
    /// Finish becomes Clear. The mission counting that Co_Running turned on for the arrival goes
    /// off here.
    /// </summary>
    public void OnAnimationComplete(ObstacleTurtle turtle)
    {
        if (turtle.State == StateType.Hit)
            turtle.State = StateType.Hit_Idle;
        else if (turtle.State == StateType.Finish)
        {
            Play("turtle_clear");
            GameEngine.IsMissionCounting = false;
            turtle.State = StateType.Clear;
        }
    }

    // --- the walk ----------------------------------------------------------------

    /// <summary>Nothing but a nest stands on the cell.</summary>
    public bool CanMoveNext(int index) => Layer.GetObstacle(index) is [] or [{ Type: EObstacleType.TURTLE_GOAL }];

    /// <summary>Of two turtles before the same cell the second waits.</summary>
    protected override void RunFlow()
    {
        // Cells promised in this pass. CanMoveNext sees the board before anyone has walked, so it
        // cannot tell that two turtles want the same free cell. For the same reason a turtle right
        // behind another waits, even if that one is about to leave.
        HashSet<int> taken = [];
        // The loop goes over a copy because turtles are removed from the list inside it, which
        // would otherwise throw.
        foreach (var info in movableTurtles.ToArray())
        {
            var next = info.GetMoveIndex(info.moveIndex + 1);
            if (CanMoveNext(next) && taken.Add(next))
                info.moveIndex++;
            else
            {
                // A blocked turtle loses its hit: it does not walk, and as isHit stays set it
                // cannot be hit again before Reset.
                info.turtle.State = StateType.Idle;
                movableTurtles.Remove(info);
            }
        }
        // A step shifts blocks, so matches are checked after it. If nobody can walk, the flow
        // completes without starting the coroutine.
        NextFlow = movableTurtles.Count == 0 ? EGameFlow.FLOW_OBSTACLE_START : EGameFlow.FLOW_CHECK_MATCH;
        if (movableTurtles.Count == 0)
            CheckFlowComplete(false);
        else
            StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        var group = new GroupChainActivity();
        foreach (var info in movableTurtles)
            AddStep(group, info);
        yield return group.Co_Play();
        foreach (var info in movableTurtles)
        {
            // Takes back the turn that AddStep made, or the turns would add up from step to step:
            // after a step to the left, -90 is subtracted again.
            info.turtle.Object.Rotation -= info.prevRotateValue;
            if (info.IsLastPath)
            {
                GameEngine.IsMissionCounting = true;
                GameEngine.DecreaseMissionCount(EObstacleType.TURTLE_GOAL);
            }
            info.turtle.State = info.IsLastPath ? StateType.Finish : StateType.Idle;
        }
    }

    /// <summary>It changes places with the block that is in its way.</summary>
    void AddStep(GroupChainActivity group, TurtleInfo info)
    {
        // The turtle still has its old cell here, as ChangeDataActivity follows the move in its
        // list, while RunFlow has already advanced moveIndex.
        var (from, to) = (info.TurtleIndex, info.CurrentMoveIndex);
        info.prevRotateValue = (int)GetDirection(from, to) * QuarterTurn;
        info.turtle.Object.Rotation += info.prevRotateValue;
        Play("turtle_move");
        info.turtle.State = StateType.Move;
        group.AddActor(info.turtle, [StepTo(to), new ChangeDataActivity(Layer, to)]);
        // A block on the next cell slides back to the one the turtle leaves. If there is none,
        // that cell is set to hold no block.
        if (GameEngine.GetBlock(to) is { } block)
            group.AddActor(
                block,
                [
                    StepTo(from),
                    new ChangeDataActivity(LayerBlock!, from, ChangeDataActivity.EChangeDataType.Block_PrevSetNull),
                ]
            );
        else
            LayerBlock!.SetBlock(from, null);
    }

    static FromIndexMoveActivity StepTo(int cell) => new(cell, PositionMoveActivity.ByDistance, frame: StepFrameRate);

    /// <summary>Those in their nests stay as they are.</summary>
    public override void Reset()
    {
        base.Reset();
        movableTurtles.Clear();
        foreach (var info in turtleInfos)
        {
            // Walked or not, the turtle can be hit again next turn. One at the end of its way is
            // still passed by, as Hit checks IsLastPath too.
            info.isHit = false;
            if (!info.IsLastPath && info.turtle.State != StateType.Idle)
                info.turtle.State = StateType.Idle;
        }
    }
}

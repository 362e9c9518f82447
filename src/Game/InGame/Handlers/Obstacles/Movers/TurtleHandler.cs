using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A turtle that is hit walks on by one cell at the end of the turn, until it is in its nest.</summary>
public sealed class TurtleHandler : ObstacleHandler
{
    const float StepSeconds = 0.35f;
    const string Sounds = "ingame";

    /// <summary>The pictures of its way open to the first of these sides; each further one is a quarter turn clockwise.</summary>
    static readonly List<EDirection> _sides = [EDirection.BOTTOM, EDirection.LEFT, EDirection.TOP, EDirection.RIGHT];

    readonly List<ObstacleTurtle> _hitTurtles = [];

    static TurtleData WayOf(Obstacle turtle) => (TurtleData)turtle.Data!;

    static int NextOf(Obstacle turtle) => WayOf(turtle).movePath[WayOf(turtle).moveIndex + 1];

    public override void InitShape(Obstacle turtle) => CreateTurtleTile(WayOf(turtle).movePath);

    /// <summary>Lays the way on the floor.</summary>
    void CreateTurtleTile(List<int> way)
    {
        foreach (var (place, cell) in way.Index())
        {
            var neighbours = way.Where((_, other) => Math.Abs(other - place) == 1);
            var open = neighbours.Select(neighbour => _sides.IndexOf(IndexChecker.GetDirectionAToB(cell, neighbour)));
            var (kind, quarters) = open.Order().ToArray() switch
            {
                [0, 2] => (EBoardType.TURTLE_MID, 1),
                [1, 3] => (EBoardType.TURTLE_MID, 0),
                [0, 3] => (EBoardType.TURTLE_CORNER, 3),
                [var first, _] => (EBoardType.TURTLE_CORNER, first),
                var end => (EBoardType.TURTLE_START, end.FirstOrDefault()),
            };
            LayerBoard!.CreateBoard(cell, kind)!.Object.Rotation = -90 * quarters;
        }
    }

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        foreach (var turtle in GetObstacleList().Cast<ObstacleTurtle>())
        {
            if (
                !turtle.IsActive
                || WayOf(turtle).IsLastPath
                || _hitTurtles.Contains(turtle)
                || turtle.Index != index && around?.Contains(turtle.Index) != true
            )
                continue;
            SoundManager.Instance.Play("turtle_hit", Sounds);
            _hitTurtles.Add(turtle);
            turtle.GotoAndPlay("hit", () => turtle.GotoAndPlay("hit_idle"));
        }
    }

    /// <summary>Nothing but its nest stands on the next cell.</summary>
    bool CanMoveNext(Obstacle turtle) =>
        Layer.GetObstacle(NextOf(turtle)) is [] or [{ Type: EObstacleType.TURTLE_GOAL }];

    public override bool CheckFlowToStart() => !alreadyWorked && _hitTurtles.Exists(CanMoveNext);

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var group = new GroupChainActivity();
        HashSet<int> taken = [];
        var walking = _hitTurtles.FindAll(turtle => CanMoveNext(turtle) && taken.Add(NextOf(turtle)));
        foreach (var turtle in walking)
        {
            var (from, to) = (turtle.Index, NextOf(turtle));
            SoundManager.Instance.Play("turtle_move", Sounds);
            turtle.GotoAndPlay("move");
            WayOf(turtle).moveIndex++;
            // It changes places with the block that is in its way.
            if (GameEngine.GetBlock(to) is { } block)
                group.AddActor(
                    block,
                    [
                        new FromIndexMoveActivity(from, StepSeconds),
                        new ChangeDataActivity(LayerBlock!, from, ChangeDataActivity.EChangeDataType.Block_Swap),
                    ]
                );
            group.AddActor(turtle, [new FromIndexMoveActivity(to, StepSeconds), new ChangeDataActivity(Layer, to)]);
        }
        yield return group.Co_Play();
        foreach (var turtle in walking)
            if (!WayOf(turtle).IsLastPath)
                turtle.Rest();
            else
            {
                GameEngine.DecreaseMissionCount(EObstacleType.TURTLE_GOAL);
                yield return turtle.PlayToEnd("finish");
                SoundManager.Instance.Play("turtle_clear", Sounds);
                turtle.GotoAndPlay("clear");
            }
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var turtle in _hitTurtles)
            if (!WayOf(turtle).IsLastPath)
                turtle.Rest();
        _hitTurtles.Clear();
    }
}

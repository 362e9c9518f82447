using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>The charges that go on the board load all lazers. When one is full, all of them fire.</summary>
public sealed class LazerHandler : ObstacleHandler
{
    /// <summary>Charges on their way.</summary>
    int _flyingCount;

    static LazerData DataOf(Obstacle lazer) => (LazerData)lazer.Data!;

    static bool IsFull(Obstacle lazer) => lazer.IsActive && DataOf(lazer).charge == LazerData.MAX;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }

    /// <summary>False when there is nothing to load.</summary>
    public bool Charge(int from)
    {
        var lazers = GetObstacleList().Where(static lazer => lazer.IsActive).ToList();
        if (lazers.Count == 0)
            return false;
        _flyingCount++;
        GameEngine.gameEffector.DisplayExplodeBullet(
            from,
            [.. lazers.Select(static lazer => lazer.Index)],
            () =>
            {
                _flyingCount--;
                Play("lazer_charging");
                foreach (var lazer in lazers)
                {
                    var data = DataOf(lazer);
                    data.charge = Math.Min(data.charge + 1, LazerData.MAX);
                    ((AnimatedObstacle)lazer).PlayOnce($"charging_{data.charge - 1}");
                }
            }
        );
        return true;
    }

    public override bool CheckFlowToStart() => _flyingCount > 0 || GetObstacleList().Any(IsFull);

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (_flyingCount > 0)
            yield return null;
        var fires = GetObstacleList().Any(IsFull);
        if (fires)
            GameEngine.SetAnimation(
                -1,
                EAnimation.EXPLODE_BY_RBITYPE,
                targets: [(int)ERemoveBlockInfo.EXPLODE_LAZER, 0]
            );
        // The explosions carry the turn on.
        NextFlow = fires ? EGameFlow.FLOW_IDLE : EGameFlow.FLOW_OBSTACLE_START;
    }

    public override void Reset()
    {
        base.Reset();
        NextFlow = EGameFlow.FLOW_OBSTACLE_START;
    }

    /// <summary>All fire; gives the cells that they reach.</summary>
    public List<int> Explode()
    {
        List<int> cells = [];
        foreach (var lazer in GetObstacleList())
        {
            if (!lazer.IsActive)
                continue;
            DataOf(lazer).charge = 0;
            Play("lazer_fire");
            ((AnimatedObstacle)lazer).PlayOnce("fire");
            var direction = DataOf(lazer).GetConvertedDirection();
            GameEngine.gameEffector.DisplayLazerEffect(lazer.Index, IndexChecker.DirToDirection(direction));
            cells.AddRange(
                LayerBlock!.GetListBySpecialBlockExplodeWithRbiType(
                    lazer.Index,
                    ERemoveBlockInfo.EXPLODE_LAZER,
                    direction is EDir.UP or EDir.DOWN,
                    isMarking: true,
                    direction
                )!
            );
        }
        return cells;
    }
}

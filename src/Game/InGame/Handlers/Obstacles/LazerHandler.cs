namespace Zemvora2;

/// <summary>The charges that go on the board load all lazers. When one is full, all of them fire.</summary>
public sealed class LazerHandler : UnhurtHandler
{
    int _flyingCount;

    public LazerHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    /// <summary>Charges are on their way.</summary>
    public bool IsEffectRunning => _flyingCount > 0;

    List<ObstacleLazer> Lazers => GetActiveObstacles<ObstacleLazer>();
    bool IsOneFull => Lazers.Exists(static lazer => lazer.step == LazerData.MAX);

    public List<int> GetLazerIndexList() => Lazers.ConvertAll(static lazer => lazer.Index);

    /// <summary>Sends the charge of a cell to the lazers; false when there is none to load.</summary>
    public bool SendCharge(int from)
    {
        var targets = GetLazerIndexList();
        if (targets.Count == 0)
            return false;
        _flyingCount++;
        GameEngine.gameEffector.DisplayExplodeBullet(Coordinate.ToPosition(from), targets, Arrive);
        return true;

        void Arrive()
        {
            Charge();
            _flyingCount--;
        }
    }

    public void Charge() => Lazers.ForEach(static lazer => lazer.Refresh(lazer.Data!));

    public override bool CheckFlowToStart() => IsEffectRunning || IsOneFull;

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (IsEffectRunning)
            yield return null;
        var fires = IsOneFull;
        if (fires)
            GameEngine.SetAnimation(
                -1,
                EAnimation.EXPLODE_BY_RBITYPE,
                targets: [(int)ERemoveBlockInfo.EXPLODE_LAZER, 0]
            );
        while (!GameEngine.animController.CheckEmptyQueue())
            yield return null;
        // The explosions carry the turn on.
        NextFlow = fires ? EGameFlow.FLOW_IDLE : EGameFlow.FLOW_OBSTACLE_START;
    }

    public override void Reset()
    {
        base.Reset();
        NextFlow = EGameFlow.FLOW_OBSTACLE_START;
    }

    /// <summary>All fire; gives the cells that they reach.</summary>
    public List<int> Explode() => [.. Lazers.SelectMany(Fire)];

    List<int> Fire(ObstacleLazer lazer)
    {
        var (index, direction) = (lazer.Index, lazer.Direction);
        var isVertical = direction is EDir.UP or EDir.DOWN;
        lazer.Explode();
        var cells = LayerBlock!.GetListBySpecialBlockExplodeWithRbiType(
            index,
            ERemoveBlockInfo.EXPLODE_LAZER,
            isVertical,
            isMarking: true,
            direction
        );
        GameEngine.gameEffector.DisplayStripeBulletEffect(
            index,
            "play",
            isVertical,
            range: 1,
            isFromCache: false,
            direction
        );
        return cells!;
    }
}

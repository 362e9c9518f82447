namespace Zemvora2.InGame.Handlers.Obstacles;

public sealed class WeedHandler : MinionChildHandler
{
    public WeedHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    public override bool CheckFlowToStart() =>
        base.CheckFlowToStart()
        && !Layer.IsMinionHit
        && !GameEngine.IsItemUsed()
        && Layer.Obstacles.Any(static obstacle => obstacle is { Type: EObstacleType.WEED_MINION, IsActive: true });

    /// <summary>One of all weeds grows into a cell beside it.</summary>
    protected override void RunFlow()
    {
        List<int> cells =
        [
            .. GetObstacleList()
                .SelectMany(weed => IndexChecker.GetFourDirectionIndices(weed.Index).Where(IsOpen).Take(1)),
        ];
        if (cells.Count > 0)
            StartCoroutineFlow(cells.RandomValue());
        else
            CheckFlowComplete(false);
    }

    bool IsOpen(int cell) =>
        StageData!.IsStageExist(cell, false) && !Layer.IsExist(cell) && CanGrow(GameEngine.GetBlock(cell));

    protected override IEnumerator Co_Running(object[] args) => Co_Plant(GameEngine, (int)args[0]);

    public static bool CanGrow(Block? block) =>
        block is null
        || InGameTypeHelper.IsNormalBlock(block)
        || InGameTypeHelper.IsSpecialBliv(block)
        || InGameTypeHelper.IsTriggerBlock(block)
        || InGameTypeHelper.IsMatchableMissionBlock(block);

    public static IEnumerator Co_Plant(GameEngine engine, int cell)
    {
        engine.RemoveBlock(cell, checkMission: false);
        Play("create_weed");
        yield return engine.gameEffector.Puff("sa_create_weed", cell);
        engine.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.WEED, cell, hp: 1),
            isAddList: true
        );
    }

    protected override void DisplayDestroyEffect(Obstacle weed) => Show(weed, "sa_explode_weed", "explosion_weed");
}

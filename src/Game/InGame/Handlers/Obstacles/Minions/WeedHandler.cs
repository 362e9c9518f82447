/*
 * Weeds break through the shared check for matches beside them, and spread in a flow of their own.
 * The flow starts only with an active weed minion on the board and no item used. It gathers at
 * most one open cell per weed, draws one of them at random and plants there. The planting is
 * static, so that the weed minions use the same steps.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>While a weed minion lives, one of all weeds grows into a cell beside it in each turn.</summary>
public sealed class WeedHandler() : MinionChildHandler(EObstacleType.WEED_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void DisplayDestroyEffect(Obstacle weed) =>
        Show(weed, EInGameEffect.SA_EXPLODE_WEED, "explosion_weed");

    // --- spreading ---------------------------------------------------------------

    bool HasGardener => Layer.GetObstacleListByType(parentMinionType).Exists(static minion => minion.IsActive);

    public override bool CheckFlowToStart() => HasGardener && base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow()
    {
        // A set isHit leaves the list empty, so nothing spreads and the flow completes at once. A
        // cell that two weeds offer is listed twice and is twice as likely to be drawn.
        List<int> cells = MinionHandler.isHit
            ? []
            : [.. GetObstacleList().SelectMany(weed => GetAttackTargetIndices(weed.Index))];
        if (cells.Count > 0)
            StartCoroutineFlow(cells.RandomValue());
        else
            CheckFlowComplete(false);
    }

    /// <summary>
    /// Takes the first open neighbour in the fixed order of directions; chance comes in only when
    /// RunFlow draws among the weeds' cells.
    /// </summary>
    List<int> GetAttackTargetIndices(int weedCell) =>
        [.. IndexChecker.GetFourDirectionIndices(weedCell).Where(IsOpen).Take(1)];

    bool IsOpen(int cell) =>
        StageData!.IsStageExist(cell, false) && !Layer.IsExist(cell) && CanOvergrow(GameEngine.GetBlock(cell));

    public static bool CanOvergrow(Block? block) => block is null || MinionHandler.IsOrdinaryBlock(block);

    protected override IEnumerator Co_Running(object[] args) => Co_Plant(GameEngine, (int)args[0]);

    public static IEnumerator Co_Plant(GameEngine engine, int cell)
    {
        // The old block goes before the film plays, and the weed is created after it.
        engine.RemoveBlock(cell, checkMission: false);
        Play("create_weed");
        yield return engine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_CREATE_WEED, cell);
        engine.obstacleLayer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.WEED, cell, hp: 1),
            isAddList: true
        );
    }
}

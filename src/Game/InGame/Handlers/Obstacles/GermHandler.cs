/*
 * Wakes germs by hits and, in their turn, trades each awake one for small blocks elsewhere.
 * CheckHit only lowers hit points; CheckFlowToStart looks for germs at zero, and RunFlow deals out
 * shuffled free cells and starts one process for each germ. That process empties its cells, lets
 * the small ones fly there, removes the germ and names sliding as the next step.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit wakes a germ. It scatters small ones over the board, each in the place of a plain block, and is gone.</summary>
public sealed class GermHandler : ObstacleHandler
{
    static bool IsAwake(Obstacle germ) => germ.HpValue == 0;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    /// <summary>
    /// Unlike the base version it destroys nothing at zero: the germ has to stay on the board for
    /// RunFlow to find it.
    /// </summary>
    public override void CheckHit(Obstacle germ, ERemoveBlockInfo kind)
    {
        Play("germ_hit");
        germ.Data!.Hit(GetDamageByRbi(kind));
        ((ObstacleGerm)germ).DisplayShockAnimation();
    }

    public override bool CheckFlowToStart() => GetObstacleList().Any(IsAwake);

    protected override void RunFlow()
    {
        alreadyWorked = false;
        var free = FindBortekiPossibleIndex();
        Rand.Game.Shuffle(free);
        var germs = GetObstacleList().Where(IsAwake).ToArray();
        // StartFlowForEach would pass only the germ, but each process needs its cells too.
        PROCESS_COUNT += germs.Length;
        foreach (var germ in germs)
        {
            // The slice is a copy, and its cells then leave the pool, so the next germ can't get
            // them again. With 10 free cells and two germs that want 6, the first gets 6 and the
            // second 4.
            var cells = free[..Math.Min(free.Count, ((GermData)germ.Data!).create_count)];
            free.RemoveRange(0, cells.Count);
            StartCoroutineFlow(germ, cells);
        }
    }

    /// <summary>
    /// A cell without a block counts as free too.
    /// </summary>
    public List<int> FindBortekiPossibleIndex() =>
        [
            .. IndexChecker.DefaultIndices.Where(cell =>
                GameEngine.StageData.IsStageExist(cell, false)
                && !Layer.IsExist(cell)
                && GameEngine.GetBlock(cell) is null or { Type: <= EBlockType.SPECIAL_BLIV_MAX }
            ),
        ];

    protected override IEnumerator Co_Running(object[] args)
    {
        yield return Co_DisperseBorteki((ObstacleGerm)args[0], (List<int>)args[1]);
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
    }

    public IEnumerator Co_DisperseBorteki(ObstacleGerm germ, List<int> cells)
    {
        var attack = germ.DisplayAttackAnimation();
        List<Tween> flights = [];
        foreach (var cell in cells)
        {
            LayerBlock!.RemoveBlock(cell, isCheckMission: false);
            flights.Add(DisplayDisperseEffect(germ.Index, cell, CreateBorteki));
        }
        // A shortage is only logged; the germ goes all the same.
        if (cells.Count < ((GermData)germ.Data!).create_count)
            KzmDebug.LogError($"can not make borteki block!!! {GameEngine.GetWorldTypeAndStageIdForLogging()}");
        yield return attack;
        Play("germ_remove");
        Layer.RemoveObstacle(germ, isDestroyView: true, isCheckMission: true);
        // The flights began together, so this waits for the longest.
        foreach (var flight in flights)
            yield return flight;
    }

    /// <summary>A small one flies; the callback gets the cell on which it lands.</summary>
    public Tween DisplayDisperseEffect(int from, int to, Action<int> callback) =>
        GameEngine
            .gameEffector.Throw(
                EInGameEffect.DB_DISPERSE_BORTEKI,
                "go",
                Coordinate.ToPosition(from),
                to,
                () => callback(to),
                turned: true
            )
            .Ease(Eases.Linear);

    void CreateBorteki(int cell)
    {
        LayerBlock!.CreateBlock(cell, EBlockType.BORTEKI, ECharacterType.NONE);
        Play("borteki_appear");
    }
}

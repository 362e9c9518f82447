using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit wakes a germ. It scatters small ones over the board, each in the place of a plain block, and is gone.</summary>
public sealed class GermHandler : ObstacleHandler
{
    public GermHandler() => NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;

    static bool IsAwake(Obstacle germ) => germ.HpValue == 0;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle germ, ERemoveBlockInfo kind)
    {
        Play("germ_hit");
        germ.Data!.Hit(GetDamageByRbi(kind));
        ((SleepingObstacle)germ).Startle();
    }

    public override bool CheckFlowToStart() => GetObstacleList().Any(IsAwake);

    protected override void RunFlow()
    {
        alreadyWorked = false;
        var free = FindBortekiPossibleIndex();
        Rand.Game.Shuffle(free);
        var germs = GetObstacleList().Where(IsAwake).ToArray();
        PROCESS_COUNT += germs.Length;
        foreach (var germ in germs)
        {
            var cells = free[..Math.Min(free.Count, ((GermData)germ.Data!).create_count)];
            free.RemoveRange(0, cells.Count);
            StartCoroutineFlow(germ, cells);
        }
    }

    List<int> FindBortekiPossibleIndex() =>
        [
            .. IndexChecker.DefaultIndices.Where(cell =>
                GameEngine.StageData.IsStageExist(cell, false)
                && !Layer.IsExist(cell)
                && GameEngine.GetBlock(cell) is null or { Type: <= EBlockType.SPECIAL_BLIV_MAX }
            ),
        ];

    protected override IEnumerator Co_Running(object[] args)
    {
        var (germ, cells) = ((Obstacle)args[0], (List<int>)args[1]);
        var isAttacking = true;
        germ.GotoAndPlay("attack", () => isAttacking = false);
        var flying = cells.Count;
        foreach (var cell in cells)
        {
            LayerBlock!.RemoveBlock(cell, isCheckMission: false);
            GameEngine.gameEffector.Throw(
                "db_disperse_borteki",
                "go",
                Coordinate.ToPosition(germ.Index),
                cell,
                () =>
                {
                    flying--;
                    LayerBlock!.CreateBlock(cell, EBlockType.BORTEKI, ECharacterType.NONE);
                    Play("borteki_appear");
                },
                turned: true
            );
        }
        while (isAttacking)
            yield return null;
        Play("germ_remove");
        Layer.RemoveObstacle(germ, isDestroyView: true, isCheckMission: true);
        while (flying > 0)
            yield return null;
    }
}

using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Hatches that open every few turns and put the next thing of their list in place of what stood on them.</summary>
public sealed class ObjectCreatorHandler : BoardHandler
{
    const double OBJECT_REMOVE_TIME = 0.15,
        OBJECT_CREATE_TIME = 0.15;
    const float CREATED_OBJECT_INIT_SCALE = 0.5f;

    public override bool IsExist() => boards.Count > 0;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var due = boards.FindAll(hatch => !IsLocked(hatch.Index) && ((ObjectCreatorBoardData)hatch.Data!).CountTurn());
        if (due.Count == 0)
            yield break;
        SoundManager.Instance.Play("block_creator_open", "ingame");
        foreach (var hatch in due)
            hatch.Animation!.Play("on");
        foreach (var hatch in due)
            yield return hatch.Animation;

        var clearing = new BoardMove(GameEngine);
        foreach (var hatch in due)
        {
            if (GameEngine.GetBlock(hatch.Index) is { Type: EBlockType.BORTEKI })
                GameEngine.DecreaseMissionCount(EBlockType.BORTEKI);
            clearing.Send(hatch.Index, -1, static item => item.ScaleTo(0.1f, OBJECT_REMOVE_TIME));
        }
        yield return clearing.Run();

        var making = 0;
        foreach (var hatch in due)
        {
            hatch.Animation!.Play("make");
            if (((ObjectCreatorBoardData)hatch.Data!).NextObject() is not { } next)
                continue;
            making++;
            GameEngine.objectCreationHelper!.CreateObjectWithAnimation(
                next,
                hatch.Index,
                () => making--,
                CREATED_OBJECT_INIT_SCALE,
                (float)OBJECT_CREATE_TIME,
                addToList: true
            );
        }
        yield return Wait.For(() => making == 0);
        foreach (var hatch in due)
            hatch.Animation!.Play("close");
        GameEngine.UpdateMissionCount();
    }

    bool IsLocked(int cell) =>
        GameEngine.GetObstacle(cell)?.Exists(static obstacle => InGameTypeHelper.IsLockableObstacle(obstacle.Data!))
        == true;
}

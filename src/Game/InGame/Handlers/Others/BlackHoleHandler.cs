using Zemvora2.InGame.Layer;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>A black hole over the board: in each turn it swallows the uppermost thing of its columns, and what it draws in from below moves up.</summary>
public sealed class BlackHoleHandler : OthersHandler
{
    const double MOVE_DURATION = 0.25;

    EffectAnimation? _blackHole;

    BlackHoleInfo Info => GameEngine.StageData.GetStage()!.blackHoleInfo;
    static Vector2 Place => new(EConfig.Screen.CENTER_POS.X, EConfig.Screen.START_POS_Y + EConfig.TileObject.HEIGHT);

    public override void Create()
    {
        if (Info.isBlackHoleWorking)
            _blackHole = GameEngine.gameEffector.GetBoneEffect("db_blackhole_effect", Place).Play("idle");
    }

    public override bool IsExist() => _blackHole is not null;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        SoundManager.Instance.Play("eat_greedy_minion", "ingame");
        _blackHole!.Play("play");
        var move = new BoardMove(GameEngine);
        foreach (var top in Info.blackHoleWorkingIndexList)
        {
            var column = IndexChecker
                .GetRangeIndexList(top, EDirection.BOTTOM, includeSelf: true)
                .FindAll(cell => BoardMove.CanEnter(GameEngine, cell));
            if (column.Count == 0)
                continue;
            move.Send(column[0], -1, Swallow);
            for (var i = 1; i < column.Count; i++)
                move.Send(column[i], column[i - 1], BoardMove.Glide(column[i - 1], MOVE_DURATION));
            if (
                GameEngine.objectCreationHelper!.CreateObject(
                    Info.GetCreationData(top % EConfig.Screen.HORIZONTAL),
                    column[^1],
                    addToList: false
                )
                is not { } made
            )
                continue;
            made.Object.Position2 -= new Vector2(0, EConfig.TileObject.HEIGHT);
            move.Send(made, column[^1], BoardMove.Glide(column[^1], MOVE_DURATION));
        }
        yield return move.Run();
        _blackHole.Play("idle");
        GameEngine.UpdateMissionCount();
    }

    static Tween Swallow(SceneObject item)
    {
        item.ScaleTo(0.2f, MOVE_DURATION);
        return item.MoveTo(Vector2.Lerp(item.Position2, Place, 0.7f), MOVE_DURATION);
    }
}

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Rings of water carry everything on them one cell on in each turn.</summary>
public class WaterwayHandler : BoardHandler
{
    const double MOVE_DURATION = 0.4;

    public override bool IsExist() => boards.Count > 0;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        foreach (var ring in GameEngine.StageData.GetWaterwayPathLists())
        {
            if (ring.Exists(GameEngine.obstacleLayer.IsUnderSteam))
                continue;
            PlayMoveSound();
            var path = ring.FindAll(cell => BoardMove.CanEnter(GameEngine, cell));
            var move = new BoardMove(GameEngine);
            for (var i = 0; i < path.Count; i++)
            {
                var next = path[(i + 1) % path.Count];
                move.Send(path[i], next, BoardMove.Glide(next, MOVE_DURATION));
            }
            yield return move.Run();
        }
    }

    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    protected virtual void PlayMoveSound() =>
        SoundManager.Instance.Play(RandomHelper.Half() ? "water_way_move1" : "water_way_move2", "ingame");
}

using ServerStatics;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A cage closes when the aliens have acted once more, and the time after that it is carried off with its block. Only blasts break it.</summary>
public sealed class AlienJailHandler() : MinionChildHandler(EObstacleType.ALIEN_MINION)
{
    const float UFO_ARRIVAL_TIME = 1;

    // A cage keeps its stage in its hit points.
    const int Open = 1,
        Closed = 2;

    /// <summary>How far the saucer swings aside on its way down.</summary>
    const float Bend = -0.3f;

    /// <summary>A broken cage keeps no minion from acting.</summary>
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsNormalExplode(kind) || GetActiveObstacle<Obstacle>(index) is not { } jail)
            return;
        jail.Data!.Hit(jail.HpValue);
        DisplayDestroyEffect(jail);
        Destroy(jail);
    }

    protected override void DisplayDestroyEffect(Obstacle jail) =>
        Show(jail, EInGameEffect.SA_EXPLODE_ALIEN_JAIL, "explosion_alien_jail");

    /// <summary>The aliens start it when they act.</summary>
    protected override void RunFlow()
    {
        var jails = GetObstacleList().ToList();
        NextFlow = jails.Count > 0 ? EGameFlow.FLOW_SLIDING_EXIST_BLOCK : EGameFlow.FLOW_OBSTACLE_START;
        PROCESS_COUNT += jails.Count;
        foreach (var jail in jails)
            StartCoroutineFlow(jail);
        if (jails.Count == 0)
            CheckFlowComplete(false);
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        var jail = (Obstacle)args[0];
        if (jail.HpValue == Open)
            yield return Co_Upgrade(jail);
        else if (jail.HpValue == Closed)
            yield return Co_Kidnap(jail);
        else
            KzmDebug.LogError("[AlienJailHandler] AlienJail hp error!");
    }

    IEnumerator Co_Upgrade(Obstacle jail)
    {
        Play("upgrade_alien_jail");
        yield return GameEngine.gameEffector.PlayFilmToEnd(EInGameEffect.SA_UPGRADE_ALIEN_JAIL, jail.Index);
        jail.Data!.hp = Closed;
        jail.Refresh(jail.Data);
    }

    IEnumerator Co_Kidnap(Obstacle jail)
    {
        var cell = jail.Index;
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.kidnapper_kidnap);
        var seconds = UFO_ARRIVAL_TIME / speed;
        var sky = new Vector2(Rand.Looks.Range(0, EConfig.Screen.BASE_GAME_WIDTH), EConfig.Screen.BASE_GAME_HEIGHT);
        var place = Coordinate.ToPosition(cell);
        var bend = CurvedMoveActivity.GetThroughPoint(sky, place, Bend, Bend);

        Play("alien_space_ship_move");
        var saucer = GameEngine.gameEffector.GetBoneEffect(EInGameEffect.DB_ALIEN_KIDNAP, sky);
        yield return saucer.Play("in", speed).Object.MoveAlong([bend, place], seconds);

        Play("kidnap_alien_minion");
        Destroy(jail);
        GameEngine.RemoveBlock(cell, checkMission: false);
        yield return saucer.Play("play", speed);
        yield return saucer.Play("out", speed).Object.MoveTo(sky, seconds);
        saucer.Hide();
    }
}

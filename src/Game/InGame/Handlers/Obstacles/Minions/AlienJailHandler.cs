using ServerStatics;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A cage closes when the aliens have acted once more, and the time after that it is carried off with its block. Only blasts break it.</summary>
public sealed class AlienJailHandler : ObstacleHandler
{
    const int Closed = 2;
    const float UFO_ARRIVAL_TIME = 1;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind))
            CheckHit(index, kind);
    }

    public override void CheckHit(Obstacle jail, ERemoveBlockInfo kind)
    {
        jail.Data!.hp = 1;
        base.CheckHit(jail, kind);
    }

    protected override void DisplayDestroyEffect(Obstacle jail) =>
        Show(jail, "sa_explode_alien_jail", "explosion_alien_jail");

    /// <summary>The aliens start it when they act.</summary>
    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args) =>
        Co_Together(
            GetObstacleList().Select(jail => jail.HpValue < Closed ? Co_Upgrade(jail) : Co_Kidnap(jail)).ToList()
        );

    IEnumerator Co_Upgrade(Obstacle jail)
    {
        Play("upgrade_alien_jail");
        yield return GameEngine.gameEffector.Puff("sa_upgrade_alien_jail", jail.Index);
        jail.Data!.hp = Closed;
        jail.Refresh(jail.Data);
    }

    IEnumerator Co_Kidnap(Obstacle jail)
    {
        var (cell, speed) = (
            jail.Index,
            Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.kidnapper_kidnap)
        );
        var (sky, place) = (
            new Vector2(Rand.Looks.Range(0, EConfig.Screen.BASE_GAME_WIDTH), EConfig.Screen.BASE_GAME_HEIGHT),
            Coordinate.ToPosition(cell)
        );
        Play("alien_space_ship_move");
        var saucer = GameEngine.gameEffector.GetBoneEffect("db_alien_kidnap", sky);
        yield return saucer.Play("in", speed).Object.MoveTo(place, UFO_ARRIVAL_TIME / speed);

        Play("kidnap_alien_minion");
        Destroy(jail);
        GameEngine.RemoveBlock(cell, checkMission: false);
        yield return saucer.Play("play", speed);
        // The board goes on while it flies away.
        saucer.Play("out", speed).Object.MoveTo(sky, UFO_ARRIVAL_TIME / speed).OnDone(saucer.Hide);
    }
}

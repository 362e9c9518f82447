namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Bars around a block: only what hits the block itself breaks them.</summary>
public sealed class JailHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    protected override void DisplayDestroyEffect(Obstacle jail) =>
        Show(jail, EInGameEffect.SA_EXPLODE_JAIL, "explosion_jail");
}

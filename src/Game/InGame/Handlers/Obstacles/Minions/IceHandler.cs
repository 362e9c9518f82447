namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks layer by layer; the last one sets the block free.</summary>
public sealed class IceHandler() : MinionChildHandler(EObstacleType.ICE_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void DisplayHitEffect(Obstacle ice) =>
        Show(ice, EInGameEffect.SA_EXPLODE_ICE_OBSTACLE, "destroy_ice_made_by_minion");

    protected override void DisplayDestroyEffect(Obstacle ice) => DisplayHitEffect(ice);
}

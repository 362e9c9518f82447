namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks layer by layer; the last one sets the block free.</summary>
public sealed class IceHandler : MinionChildHandler
{
    protected override void DisplayHitEffect(Obstacle ice) =>
        Show(ice, "sa_explode_ice_obstacle", "destroy_ice_made_by_minion");

    protected override void DisplayDestroyEffect(Obstacle ice) => DisplayHitEffect(ice);
}

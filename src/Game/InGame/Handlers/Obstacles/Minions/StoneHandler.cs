namespace Zemvora2.InGame.Handlers.Obstacles;

public sealed class StoneHandler : MinionChildHandler
{
    protected override void DisplayDestroyEffect(Obstacle stone) =>
        Show(stone, "sa_explode_stone", "explosion_stone1", "explosion_stone2");
}

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Its block can be matched, which breaks the cage, but not moved.</summary>
public sealed class SpacePlantJailHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    protected override void DisplayDestroyEffect(Obstacle jail) => Play("space_plant_jail_removal");
}

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Runs off at a match beside it, and sets its block free.</summary>
public sealed class WaterHandler() : MinionChildHandler(EObstacleType.WATER_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);
}

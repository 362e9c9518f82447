/*
 * Hits on a stone go through the shared check for matches beside it, and a breaking stone shows
 * one explosion effect with two explosion names.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks at a match beside it.</summary>
public sealed class StoneHandler() : MinionChildHandler(EObstacleType.STONE_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void DisplayDestroyEffect(Obstacle stone) =>
        Show(stone, EInGameEffect.SA_EXPLODE_STONE, "explosion_stone1", "explosion_stone2");
}

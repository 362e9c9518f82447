namespace Zemvora2.InGame.Handlers.Obstacles;

// Obstacles without a turn of their own: they bear hits until they are gone.

/// <summary>Nothing destroys a steel box.</summary>
public sealed class SteelBoxHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
}

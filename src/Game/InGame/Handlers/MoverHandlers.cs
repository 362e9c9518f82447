namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Nothing hits the roller itself; its carpet takes the hits.</summary>
public sealed class CarpetRollerHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
}

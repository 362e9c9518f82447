namespace Zemvora2.InGame.Handlers.Obstacles;

public sealed class SteamHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
}

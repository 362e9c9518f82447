namespace Zemvora2
{
    /// <summary>Acts for obstacles that no hit harms.</summary>
    public abstract class UnhurtHandler : ObstacleHandler
    {
        public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
    }

    public sealed class WormHoleHandler : UnhurtHandler;

    public sealed class PipeHandler : UnhurtHandler;
}

namespace Zemvora2.InGame.Handlers.Obstacles
{
    /// <summary>The roller's carpet takes the hits.</summary>
    public sealed class CarpetRollerHandler : UnhurtHandler;
}

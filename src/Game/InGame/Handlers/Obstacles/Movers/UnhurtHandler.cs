namespace Zemvora2;

/// <summary>Acts for obstacles that no hit harms.</summary>
public abstract class UnhurtHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
}

namespace Zemvora2;

/// <summary>Acts for what minions leave on the board. A hit on it keeps all minions from acting in that turn, as a hit on one of them does.</summary>
public abstract class MinionChildHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        Layer.SetMinionHit();
        base.CheckHit(obstacle, kind);
    }
}

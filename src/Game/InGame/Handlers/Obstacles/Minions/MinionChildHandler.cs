namespace Zemvora2;

/// <summary>Acts for what minions leave on the board. A hit on it keeps all minions from acting in that turn, as a hit on one of them does.</summary>
public abstract class MinionChildHandler(EObstacleType minionType) : ObstacleHandler
{
    public EObstacleType parentMinionType { get; } = minionType;

    /// <summary>None as long as no minion of that kind has been on the board.</summary>
    public MinionHandler? ParentMinionHandler
    {
        get => field ??= Layer.GetHandler<MinionHandler>(parentMinionType);
        set;
    }

    /// <summary>Each kind says itself which explosions reach it.</summary>
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }

    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        Layer.SetMinionHit();
        base.CheckHit(obstacle, kind);
    }
}

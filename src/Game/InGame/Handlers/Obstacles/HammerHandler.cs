using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

// Obstacles that nothing destroys, and that do something when they are hit.

/// <summary>A blast makes it strike all minions, once a turn.</summary>
public sealed class HammerHandler : ObstacleHandler
{
    const float SecondsToStrike = 0.5f;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind))
            CheckHit(index, kind);
    }

    public override void CheckHit(Obstacle hammer, ERemoveBlockInfo kind)
    {
        var data = (HammerData)hammer.Data!;
        if (data.isHitAtThisTurn)
            return;
        data.isHitAtThisTurn = true;
        ((AnimatedObstacle)hammer).PlayOnce("play");
        Obstacle[] targets =
        [
            .. Layer.GetAllMinion().Where(static minion => minion.IsActive),
            .. Layer.GetKingMinion(),
        ];
        foreach (var target in targets)
            GameEngine.gameEffector.DisplayDragonBoneAnimation("db_hammer_attack", "attack", target.Object.Position2);
        GameEngine.SetAnimation(-1, EAnimation.ATTACK_HAMMER, SecondsToStrike, ignoreExist: true, param: data.damage);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var hammer in GetObstacleList())
            ((HammerData)hammer.Data!).isHitAtThisTurn = false;
    }
}

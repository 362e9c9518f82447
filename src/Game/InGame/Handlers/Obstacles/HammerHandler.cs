/*
 * Turns a special explosion at a hammer into one attack on all minions. Hit passes only special
 * explosions on to CheckHit, which shows the strike on each active or king minion and queues a
 * single ATTACK_HAMMER animation that carries the damage. The flag isHitAtThisTurn lives in each
 * hammer's data, and Reset has to clear it before that hammer can strike again.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A blast makes it strike all minions, once a turn.</summary>
public sealed class HammerHandler : ObstacleHandler
{
    public const int DAMAGE_DEFAULT = 5;
    const float DAMAGE_DELAY = 0.5f;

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
        // Set before the strike is shown, so a further blast in the same turn returns above.
        data.isHitAtThisTurn = true;
        ((ObstacleHammer)hammer).DisplayAttackAnimation();
        Obstacle[] targets =
        [
            .. Layer.GetAllMinion().Where(static minion => minion.IsActive),
            .. Layer.GetKingMinion(),
        ];
        foreach (var target in targets)
            GameEngine.gameEffector.DisplayDragonBoneAnimation(
                EInGameEffect.DB_HAMMER_ATTACK,
                "attack",
                target.Object.Position2
            );
        // Zero in the data selects the default: 0 gives 5, while 8 stays 8.
        var damage = data.damage == 0 ? DAMAGE_DEFAULT : data.damage;
        GameEngine.SetAnimation(-1, EAnimation.ATTACK_HAMMER, DAMAGE_DELAY, ignoreExist: true, param: damage);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var hammer in GetObstacleList())
            ((HammerData)hammer.Data!).isHitAtThisTurn = false;
    }
}

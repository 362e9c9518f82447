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

    protected override void CheckHit(Obstacle hammer, ERemoveBlockInfo kind)
    {
        var data = (HammerData)hammer.Data!;
        if (data.isHitAtThisTurn)
            return;
        data.isHitAtThisTurn = true;
        ((AnimatedObstacle)hammer).PlayOnce("play");
        foreach (var target in Layer.Obstacles)
            if (target is ObstacleMinion { IsActive: true } or ObstacleKingMinion)
                GameEngine.gameEffector.DisplayDragonBoneAnimation(
                    "db_hammer_attack",
                    "attack",
                    target.Object.Position2
                );
        GameEngine.SetAnimation(-1, EAnimation.ATTACK_HAMMER, SecondsToStrike, ignoreExist: true, param: data.damage);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var hammer in GetObstacleList())
            ((HammerData)hammer.Data!).isHitAtThisTurn = false;
    }
}

/// <summary>A blast makes it rain a water block onto the cell below.</summary>
public sealed class CloudHandler : ObstacleHandler
{
    /// <summary>Where the clouds are that are about to rain.</summary>
    readonly List<int> _activeClouds = [];

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind) && GetObstacle(index) is not null && !_activeClouds.Contains(index))
            _activeClouds.Add(index);
    }

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    protected override void RunFlow()
    {
        if (_activeClouds.Count > 0)
            GameEngine.animController.QueueDrops(EAnimation.CREATE_WATER_BLOCK_BY_CLOUD, _activeClouds);
        _activeClouds.Clear();
    }
}

/// <summary>Lets a balloon go each time that explosions reach it.</summary>
public sealed class BalloonBoxHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    /// <summary>Every bolt of lightning counts, of all other hits only the first.</summary>
    protected override void CheckHit(Obstacle box, ERemoveBlockInfo kind)
    {
        var data = (BalloonBoxData)box.Data!;
        if (kind != ERemoveBlockInfo.EXPLODE_LIGHTNING)
        {
            if (data.isHit)
                return;
            data.isHit = true;
        }
        ((AnimatedObstacle)box).PlayOnce("make");
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_balloon_box_balloon", "make", box.Index);
        Play("balloon_box_hit");
        GameEngine.DecreaseMissionCount(EObstacleType.BALLOON_BOX);
    }

    public override void ResetAfterSliding()
    {
        foreach (var box in GetObstacleList())
            ((BalloonBoxData)box.Data!).isHit = false;
    }
}

/// <summary>Any hit lights it; each turn without one lets it burn down by a step.</summary>
public sealed class BonfireHandler : ObstacleHandler
{
    public int CheckNotIgnitedCount() => GetObstacleList().Count(static fire => fire.HpValue < 1);

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void CheckHit(Obstacle fire, ERemoveBlockInfo kind)
    {
        ((BonfireData)fire.Data!).isHit = true;
        Burn(fire, BonfireData.MAX_HP, "ignite");
    }

    /// <summary>In a turn that an item took nothing burns down.</summary>
    public override void Reset()
    {
        base.Reset();
        if (GameEngine.IsItemUsed())
            return;
        foreach (var fire in GetObstacleList())
        {
            var data = (BonfireData)fire.Data!;
            if (!data.isHit && data.hp >= 0)
                BurnDown(fire, data.hp - 1);
            data.isHit = false;
        }
    }

    void BurnDown(Obstacle fire, int height)
    {
        Burn(fire, height, $"{height + 1}to{height}");
        if (height >= 0)
            Play("bonfire_burnout");
    }

    void Burn(Obstacle fire, int height, string label)
    {
        fire.Data!.hp = height;
        GameEngine.UpdateMissionCount();
        ((AnimatedObstacle)fire).PlayOnce(label);
    }
}

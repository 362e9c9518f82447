using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

// Obstacles that nothing destroys, and that do something when they are hit.

/// <summary>Any hit lights it; each turn without one lets it burn down by a step.</summary>
public sealed class BonfireHandler : ObstacleHandler
{
    public int CheckNotIgnitedCount() => GetObstacleList().Count(static fire => fire.HpValue < 1);

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle fire, ERemoveBlockInfo kind)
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

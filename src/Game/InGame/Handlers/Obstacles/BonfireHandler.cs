/*
 * Keeps bonfires alight through hits and lets them burn down from turn to turn. A hit on the cell
 * or beside it sets hp back to its maximum and marks the fire. Reset then takes one hp from the
 * unmarked fires and clears the marks.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Any hit lights it; each turn without one lets it burn down by a step.</summary>
public sealed class BonfireHandler : ObstacleHandler
{
    public int CheckNotIgnitedCount() => GetObstacleList().Count(static fire => fire.HpValue < 1);

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        var fire = (ObstacleBonfire)obstacle;
        fire.Data.isHit = true;
        Ignite(fire);
    }

    public void Ignite(ObstacleBonfire fire)
    {
        fire.Data.hp = BonfireData.MAX_HP;
        GameEngine.UpdateMissionCount();
        fire.DisplayIgniteAnimation();
    }

    /// <summary>In a turn that an item took nothing burns down.</summary>
    public override void Reset()
    {
        // The marks stay as well in an item's turn, so a fire hit then is still spared at the next
        // reset that counts.
        if (!GameEngine.IsItemUsed())
            CheckNotHit();
        base.Reset();
    }

    public void CheckNotHit()
    {
        foreach (var fire in GetObstacleList().Cast<ObstacleBonfire>())
        {
            // A fire at 0 still takes the step to -1, where it stops.
            if (fire.Data is { isHit: false, hp: >= 0 })
                Blow(fire);
            fire.Data.isHit = false;
        }
    }

    public void Blow(ObstacleBonfire fire)
    {
        fire.Data.hp--;
        GameEngine.UpdateMissionCount();
        fire.DisplayBlownAnimation();
        if (fire.HpValue >= 0)
            Play("bonfire_burnout");
    }
}

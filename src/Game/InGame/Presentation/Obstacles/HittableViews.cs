/*
 * Shows obstacles that hold or block a cell, with pictures that follow the remaining hp where
 * blows wear them down. AttributeType tells the rest of the game how to treat the cell;
 * BecomeSpecial, for one, looks for CanMatchBlock.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleWood : Obstacle
{
    public override void Refresh(ObstacleData data)
    {
        // At 0 hp the last picture stays. With 2 left, plain wood shows obstacle_wood_02.
        if (data.hp > 0)
            Show($"{Picture}_{data.hp:D2}");
    }

    /// <summary>
    /// The order matters: mandu wins over the space look when both apply.
    /// </summary>
    static string Picture =>
        GameInfo.IsQepEnable() || StageDataManager.it.GetMissionType() == EMainGoalType.GOAL_QEP_MANDU ? "mandu_case"
        : GeneralDataManager.IsSPACE() ? "obstacle_wood_space"
        : "obstacle_wood";
}

public sealed class ObstacleJail : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    protected override void Draw(ObstacleData data) => Show("obstacle_jail");
}

public sealed class ObstacleSteelBox : Obstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;

    protected override void Draw(ObstacleData data) => Show("obstacle_steel_box");
}

public sealed class ObstacleGlassBox : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_{(data is GlassBoxData { IsGift: true } ? "gift" : "glass")}_{data.hp}");
    }

    /// <summary>What it held is back in play.</summary>
    public override void Destroy()
    {
        (Data as GlassBoxData)?.ReleaseObj();
        // Comes after the release, so the content is let out before the box goes.
        base.Destroy();
    }
}

namespace Zemvora2.InGame.Object.Triggers;

/// <summary>Where goal blocks leave the board. It stands in the row below their cell.</summary>
public sealed class TriggerEndPoint : Trigger
{
    const string SLOT_END_POINT = "end_point";

    DragonBonesAnimation? DB_endPoint;

    public override void DrawItem()
    {
        base.DrawItem();
        if (App.IsHeadless)
            return;
        DB_endPoint ??= AddFigure("TriggerEndPoint");
        DB_endPoint.GotoAndPlay("play");
    }

    /// <summary>Shows what it takes.</summary>
    public void SetArrowType(EMainGoalType goal)
    {
        var sign = goal switch
        {
            EMainGoalType.GOAL_ENERGY => "energy",
            EMainGoalType.GOAL_WATER => "water",
            EMainGoalType.GOAL_SNOW_BALL => "snow",
            _ => null,
        };
        if (sign is not null)
            DB_endPoint?.GotoAndPlayAtBone(sign, SLOT_END_POINT);
    }
}

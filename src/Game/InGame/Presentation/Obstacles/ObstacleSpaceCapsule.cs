/*
 * Plays the label of its state through StateObstacle and shows the remaining hits on its lamps.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpaceCapsule : StateObstacle<ObstacleSpaceCapsule, ObstacleSpaceCapsule.StateType>
{
    const int Lamps = 3;

    public enum StateType
    {
        Idle,
        Deny,
        Explode,
    }

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Refresh(data);
    }

    /// <summary>One lamp is lit for each hit that it still takes.</summary>
    public override void Refresh(ObstacleData data)
    {
        // With hp 5 it plays hits_3, with hp 2 hits_2; at 0 the lamps keep their last look.
        if (data.hp > 0)
            GotoAndPlayAtBone($"hits_{Math.Min(data.hp, Lamps)}", "lamps");
    }
}

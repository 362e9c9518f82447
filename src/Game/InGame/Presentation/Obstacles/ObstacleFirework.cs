/*
 * Names the idle label of a firework by its shape and by the hits counted on this view rather than
 * in the data.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleFirework : AnimatedObstacle
{
    /// <summary>
    /// The numbers are compared with block_type from the data, so they can't be changed here alone.
    /// </summary>
    public enum FireworkType
    {
        Horizontal = 1,
        Vertical = 2,
        Cross = 18,
    }

    /// <summary>
    /// The cast lets any number through; one without a name gets an empty beginning from mainType.
    /// </summary>
    public FireworkType Shape => (FireworkType)((FireworkData)Data!).block_type;

    /// <summary>One hit makes it ready, the second sets it off.</summary>
    public int HitCount { get; set; }
    public bool HitAtThisTurn { get; set; }

    /// <summary>What its labels begin with.</summary>
    public string mainType =>
        Shape switch
        {
            FireworkType.Horizontal => "box_horizon_",
            FireworkType.Vertical => "box_vertical_",
            FireworkType.Cross => "box_cross_",
            _ => "",
        };

    protected override string IdleLabel => mainType + (HitCount == 0 ? "idle" : "idle2");
    protected override bool HasStillPicture => true;
}

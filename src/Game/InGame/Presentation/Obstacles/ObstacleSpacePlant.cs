/*
 * Names the plant's states; StateObstacle plays each name in lower case, so names and labels must
 * match.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpacePlant : StateObstacle<ObstacleSpacePlant, ObstacleSpacePlant.StateType>
{
    public enum StateType
    {
        Idle,
        Shock,
        Wait,
        Attack,
        Disappear,
    }

    protected override bool HasStillPicture => true;
}

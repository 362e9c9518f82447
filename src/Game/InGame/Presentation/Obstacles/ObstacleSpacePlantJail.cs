/*
 * Plays its states as labels through StateObstacle; Spawn starts the "spawn" label together with
 * the sound of creation.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpacePlantJail : StateObstacle<ObstacleSpacePlantJail, ObstacleSpacePlantJail.StateType>
{
    public enum StateType
    {
        Spawn,
        Idle,
        Disappear,
    }

    public void Spawn()
    {
        State = StateType.Spawn;
        ObstacleHandler.Play("space_plant_jail_creation");
    }
}

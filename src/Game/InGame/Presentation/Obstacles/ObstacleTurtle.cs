namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Its figure looks down.</summary>
public sealed class ObstacleTurtle : StateObstacle<ObstacleTurtle, ObstacleTurtle.StateType>
{
    /// <summary>
    /// StateObstacle plays these names in lower case: Hit_Idle becomes "hit_idle", underscore
    /// included.
    /// </summary>
    public enum StateType
    {
        Idle,
        Hit,
        Hit_Idle,
        Move,
        Finish,
        Clear,
    }
}

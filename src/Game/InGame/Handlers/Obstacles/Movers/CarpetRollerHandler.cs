/*
 * Sets a roller's rotation from the direction in its data when its shape is set up; a direction
 * other than down, left or up gives no rotation.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.InGame.Data.Obstacles.CarpetRollerData;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Turns each roller to its carpet, which takes the hits.</summary>
public sealed class CarpetRollerHandler : UnhurtHandler
{
    public override void InitShape(Obstacle roller) =>
        roller.Object.Rotation = (CarpetDirection)((CarpetRollerData)roller.Data!).dirType switch
        {
            CarpetDirection.DOWN => -90,
            CarpetDirection.LEFT => 180,
            CarpetDirection.UP => 90,
            _ => 0,
        };
}

/*
 * Shows the picture that bears the ball's number: 3 gives "billiard_ball_3".
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleBilliardBall : Obstacle
{
    protected override void Draw(ObstacleData data) =>
        Show($"billiard_ball_{((Data.Obstacles.BilliardBallData)data).num}");
}

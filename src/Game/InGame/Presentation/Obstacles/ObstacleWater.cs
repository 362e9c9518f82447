using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

// What minions leave on the board.

public sealed class ObstacleWater : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Destroy()
    {
        SoundManager.Instance.Play("explosion_water", ESoundGroup.SFX_INGAME);
        GotoAndPlay("destroy", base.Destroy);
    }
}

using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

// Obstacles that nothing destroys, and that do something when they are hit.

/// <summary>Lets a balloon go each time that explosions reach it.</summary>
public sealed class BalloonBoxHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    /// <summary>Every bolt of lightning counts, of all other hits only the first.</summary>
    public override void CheckHit(Obstacle box, ERemoveBlockInfo kind)
    {
        var data = (BalloonBoxData)box.Data!;
        if (kind != ERemoveBlockInfo.EXPLODE_LIGHTNING)
        {
            if (data.isHit)
                return;
            data.isHit = true;
        }
        ((AnimatedObstacle)box).PlayOnce("make");
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_balloon_box_balloon", "make", box.Index);
        Play("balloon_box_hit");
        GameEngine.DecreaseMissionCount(EObstacleType.BALLOON_BOX);
    }

    public override void ResetAfterSliding()
    {
        foreach (var box in GetObstacleList())
            ((BalloonBoxData)box.Data!).isHit = false;
    }
}

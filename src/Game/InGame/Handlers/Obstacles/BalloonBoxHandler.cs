/*
 * Answers hits on a balloon box, or beside it, with a flying balloon and a lower mission count.
 * Hit passes each cell on to CheckHit, which replaces the base version: no hit points are spent
 * and the box stays where it is. Two flags in the box's data hold back further hits until
 * ResetAfterSliding clears them.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Lets a balloon go each time that explosions reach it.</summary>
public sealed class BalloonBoxHandler : ObstacleHandler
{
    static readonly string[] _colours = ["balloon_red", "balloon_yellow", "balloon_green"];

    public static string GetRandomBalloonColor() => Rand.Looks.Pick(_colours);

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    /// <summary>Every bolt of lightning counts, of all other hits only the first.</summary>
    public override void CheckHit(Obstacle box, ERemoveBlockInfo kind)
    {
        var data = (BalloonBoxData)box.Data!;
        // Lightning neither reads nor sets the flags: a match and two bolts give three balloons,
        // two matches only one.
        if (kind != ERemoveBlockInfo.EXPLODE_LIGHTNING)
        {
            if (data.isHit || data.isRandomHit)
                return;
            data.isRandomHit = kind is ERemoveBlockInfo.COMBINE_RANDOM_RANDOM or ERemoveBlockInfo.MATCH_SINGLE_RANDOM;
            data.isHit = true;
        }
        ((ObstacleBalloonBox)box).DisplayMakeAnimation();
        DisplayHitEffect(box);
        GameEngine.DecreaseMissionCount(EObstacleType.BALLOON_BOX);
        Play("balloon_box_hit");
    }

    protected override void DisplayHitEffect(Obstacle box)
    {
        // Only the picture is left out; CheckHit still lowers the mission count.
        if (App.IsHeadless)
            return;
        var balloon = GameEngine.gameEffector.GetBoneEffect(
            EInGameEffect.DB_BALLOON_BOX_BALLOON,
            Coordinate.ToPosition(box.Index)
        );
        balloon.PlayAndHide("make");
        balloon.GotoAndPlayAtBone(GetRandomBalloonColor(), "balloon-");
    }

    public override void ResetAfterSliding()
    {
        foreach (var data in GetObstacleList().Select(static box => (BalloonBoxData)box.Data!))
            data.isHit = data.isRandomHit = false;
    }
}

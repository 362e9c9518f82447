using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

// Obstacles that lead stripes elsewhere.

public sealed class ObstaclePipe : AnimatedObstacle
{
    static readonly string[] _shapes = ["normal_LT", "normal_RT", "normal_RB", "normal_LB"];

    public override EObstacleAttributeType AttributeType => EObstacleAttributeType.CanNotDestroy;
    protected override string IdleLabel => _shapes[((PipeData)Data!).direction];

    public override IReadOnlyList<(int Index, EDirection Direction)>? RedirectBlast(EDirection direction) =>
        ((PipeData)Data!).GetOutDir(direction) is not EDirection.NONE and var exit ? [(Index, exit)] : null;

    public override void GuideBlast(bool comesOut)
    {
        if (comesOut)
            return;
        SoundManager.Instance.Play("pipe", "ingame");
        Object.ScaleTo(1.15f, 0.1).OnDone(() => Object.ScaleTo(1, 0.15));
    }
}

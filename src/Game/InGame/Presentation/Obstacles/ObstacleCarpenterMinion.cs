namespace Zemvora2;

public sealed class ObstacleCarpenterMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleCarpenterMinion";
}

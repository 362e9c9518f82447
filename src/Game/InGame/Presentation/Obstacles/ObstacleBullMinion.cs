namespace Zemvora2;

public sealed class ObstacleBullMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleBullMinion";
}

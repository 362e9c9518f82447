namespace Zemvora2;

public sealed class ObstacleVineMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleVineMinion";
}

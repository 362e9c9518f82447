namespace Zemvora2;

public sealed class ObstacleOctopusMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleOctopusMinion";
}

namespace Zemvora2;

public sealed class ObstacleNinjaMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleNinjaMinion";
}

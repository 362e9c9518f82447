namespace Zemvora2;

public sealed class ObstacleWaterMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleWaterMinion";
}

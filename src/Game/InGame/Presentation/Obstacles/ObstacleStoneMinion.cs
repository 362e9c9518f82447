namespace Zemvora2;

public sealed class ObstacleStoneMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleStoneMinion";
}

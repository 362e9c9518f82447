namespace Zemvora2;

public sealed class ObstacleGreedyMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleGreedyMinion";
}

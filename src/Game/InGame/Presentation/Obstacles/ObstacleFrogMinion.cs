namespace Zemvora2;

public sealed class ObstacleFrogMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleFrogMinion";
}

namespace Zemvora2;

public sealed class ObstacleIceMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleIceMinion";
}

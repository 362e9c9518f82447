namespace Zemvora2;

public sealed class ObstacleAlienMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleAlienMinion";
}

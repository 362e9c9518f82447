namespace Zemvora2;

public sealed class ObstacleWeedMinion : ObstacleMinion
{
    protected override string FigureName => "ObstacleWeedMinion";
}

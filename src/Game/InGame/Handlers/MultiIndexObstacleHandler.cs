namespace Zemvora2;

/// <summary>Acts for obstacles that cover several cells. Each of these takes hits, under lock as well.</summary>
public abstract class MultiIndexObstacleHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }

    public override void CheckHit(int index, ERemoveBlockInfo kind)
    {
        if (GetCovering(index) is { } obstacle)
            CheckHit(obstacle, kind);
    }

    protected MultiIndexObstacle? GetCovering(int index) =>
        GetObstacleList().OfType<MultiIndexObstacle>().FirstOrDefault(obstacle => obstacle.Data.HasIndex(index));
}

namespace Zemvora2;

/// <summary>An obstacle that covers several cells.</summary>
public abstract class MultiIndexObstacleData(MultiIndexObstacleData.ESize size) : ObstacleData
{
    public enum ESize
    {
        NONE = 0,
        TWO_BY_TWO = 1,
    }

    public ESize size = size;
    public List<int> indexList = [];

    /// <summary>Places it with its first cell, on a board as wide as the played one unless another width is given.</summary>
    public void SetIndexList(int cell, int? boardWidth = null)
    {
        index = cell;
        if (size == ESize.TWO_BY_TWO)
            indexList.AddRange(Coordinate.SquareFrom(cell, boardWidth ?? EConfig.Screen.HORIZONTAL));
    }

    public bool HasIndex(int cell) => indexList.Contains(cell);

    public Vector2 GetCenterPos()
    {
        var first = Coordinate.ToPosition(indexList.FirstOrDefault(-1));
        return size == ESize.TWO_BY_TWO ? first + Coordinate.ToMiddleOfSquare : first;
    }
}

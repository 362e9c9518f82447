using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Data.Obstacles;

public sealed class GearData : ObstacleData
{
    public const int CCW = 0,
        CW = 1;

    /// <summary>A gear comes to rest in one of eight places.</summary>
    const int Places = 8;

    /// <summary>Gears turn one after another, the lowest first.</summary>
    public int priority;

    [WhenMissing(CW)]
    public int rotateDirection = CW;

    /// <summary>The place where it rests, from 1, counted the way it turns.</summary>
    [WhenMissing(1)]
    public int angle = 1;

    public bool isCW => rotateDirection == CW;

    public void SetRotatedAngle() => angle = angle % Places + 1;

    public void Flip()
    {
        rotateDirection = isCW ? CCW : CW;
        if (angle > 1)
            angle = Places + 2 - angle;
    }
}

/// <summary>A pipe leads stripes round a corner.</summary>
public sealed class PipeData : ObstacleData
{
    /// <summary>The two sides that each shape joins.</summary>
    static readonly (EDirection, EDirection)[] _shapes =
    [
        (EDirection.LEFT, EDirection.TOP),
        (EDirection.RIGHT, EDirection.TOP),
        (EDirection.RIGHT, EDirection.BOTTOM),
        (EDirection.LEFT, EDirection.BOTTOM),
    ];

    public int direction;

    /// <summary>Where something leaves that travels this way; none when it doesn't come in by one of the ends.</summary>
    public EDirection GetOutDir(EDirection travelling)
    {
        var (one, other) = _shapes[Math.Clamp(direction, 0, _shapes.Length - 1)];
        return travelling == Opposite(one) ? other
            : travelling == Opposite(other) ? one
            : EDirection.NONE;
    }

    static EDirection Opposite(EDirection direction) => (EDirection)(((int)direction + 4) % 8);
}

/// <summary>A turtle and the way to its nest.</summary>
public sealed class TurtleData : ObstacleData
{
    public List<string> path = [];

    /// <summary>The cells of its way, from where it starts.</summary>
    public List<int> movePath = [];
    public int moveIndex;

    public bool IsLastPath => moveIndex + 1 >= movePath.Count;

    public override bool IsStoredIn(LocalStageData stage)
    {
        movePath = stage.CellsOf(string.Join(',', path));
        stage.LayPath(movePath, static _ => new PathTileBoardData { type = (int)EBoardType.TURTLE_TILE });
        return true;
    }
}

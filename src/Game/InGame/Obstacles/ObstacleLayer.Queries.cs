using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Handlers.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2;

// What stands where. The board asks this for every cell of every fall, so nothing here makes a list without need.
partial class ObstacleLayer
{
    public List<EObstacleType> GetAllObstacleType() => [.. _handlers.Kinds];

    public T? GetHandler<T>()
        where T : ObstacleHandler => _handlers.Find<T>();

    public ObstacleHandler? GetHandler(EObstacleType kind) => _handlers.Find(kind);

    public T? GetHandler<T>(EObstacleType kind)
        where T : ObstacleHandler => GetHandler(kind) as T;

    /// <summary>The first obstacle of the cell, else the one that covers it from another cell.</summary>
    public Obstacle? GetSingleObstacle(int index)
    {
        Obstacle? covering = null;
        foreach (var obstacle in _obstacles)
        {
            if (obstacle.Index == index)
                return obstacle;
            if (obstacle.Covers(index))
                covering ??= obstacle;
        }
        return covering;
    }

    public MultiIndexObstacle? GetMultiIndexObstacle(int index) =>
        _obstacles.OfType<MultiIndexObstacle>().FirstOrDefault(large => large.Data.HasIndex(index));

    public EObstacleType GetObstacleTypeByIndex(int index) => GetSingleObstacle(index)?.Type ?? EObstacleType.NONE;

    /// <summary>Whether a large obstacle of the record's kind covers its cell; if not, the record gets its cells.</summary>
    public bool CheckAlreadyAddedInMultiIndexObstacle(ObstacleData record)
    {
        if (record is not MultiIndexObstacleData large)
            return false;
        if (GetMultiIndexObstacle(record.index)?.Type == record.Kind)
            return true;
        large.SetIndexList(record.index);
        return false;
    }

    public bool IsExist(int index) => GetSingleObstacle(index) is not null;

    public bool IsClickable(int index) => !IsExist(index);

    /// <summary>All that stands on the cell and has every one of the attributes.</summary>
    public List<Obstacle> GetObstacle(int index, EObstacleAttributeType mask = EObstacleAttributeType.Default)
    {
        List<Obstacle> found = [];
        foreach (var obstacle in _obstacles)
            if (obstacle.Covers(index) && obstacle.HasAttribute(mask))
                found.Add(obstacle);
        return found;
    }

    public Obstacle? GetObstacle(EObstacleType kind, int index)
    {
        foreach (var obstacle in _obstacles)
            if (obstacle.Type == kind && obstacle.Index == index)
                return obstacle;
        return null;
    }

    /// <summary>The records of those whose own cell it is.</summary>
    public List<ObstacleData> GetObstacleData(int index) =>
        [.. _obstacles.Where(obstacle => obstacle.Index == index).Select(static obstacle => obstacle.Data!)];

    /// <summary>Those of a kind, or of all kinds from inFirstType to that one.</summary>
    public List<Obstacle> GetObstacleListByType(EObstacleType kind, EObstacleType inFirstType = EObstacleType.NONE)
    {
        var first = inFirstType == EObstacleType.NONE ? kind : inFirstType;
        return _obstacles.FindAll(obstacle => obstacle.Type >= first && obstacle.Type <= kind);
    }

    /// <summary>A limit of 1 or more ends the count there.</summary>
    public int GetCount(EObstacleType kind, int limitCount = 0)
    {
        var count = _obstacles.Count(obstacle => obstacle.Type == kind);
        return limitCount > 0 ? Math.Min(count, limitCount) : count;
    }

    public bool IsUnderSteam(int index) => GetObstacle(EObstacleType.STEAM, index) is not null;

    public bool IsUnderSteam(List<int> cells) => cells.Exists(IsUnderSteam);

    /// <summary>Whether one obstacle of the cell has all these attributes.</summary>
    public EAttributeResult IsIncludeAttribute(int index, EObstacleAttributeType mask)
    {
        var result = EAttributeResult.NullOrEmpty;
        foreach (var obstacle in _obstacles)
        {
            if (!obstacle.Covers(index))
                continue;
            if (obstacle.HasAttribute(mask))
                return EAttributeResult.Yes;
            result = EAttributeResult.No;
        }
        return result;
    }

    /// <summary>Everything on the cell encloses its block.</summary>
    public bool CheckObstacleIncludingObject(int index)
    {
        var encloses = false;
        foreach (var obstacle in _obstacles)
        {
            if (!obstacle.Covers(index))
                continue;
            if (!obstacle.HasAttribute(EObstacleAttributeType.IncludeBlock))
                return false;
            encloses = true;
        }
        return encloses;
    }

    /// <summary>Something on the cell stays where it is when blocks fall.</summary>
    public bool HasObstacleNotSlidable(int index)
    {
        foreach (var obstacle in _obstacles)
            if (obstacle.Covers(index) && !obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
                return true;
        return false;
    }

    // --- lightning ---------------------------------------------------------------

    public static bool CheckUnHittableObstacle(List<Obstacle> obstacles) =>
        obstacles.Exists(static obstacle => InGameTypeHelper.CheckNotHittableObstacle(obstacle.Type));

    /// <summary>Where lightning may strike for a kind; gift boxes are a kind of their own here. An hp other than 0 asks for exactly that strength.</summary>
    public List<int> GetObstacleIndiceByType(EObstacleType kind, int hp)
    {
        var ofKind = _obstacles.Where(obstacle => KindForLightning(obstacle) == kind);
        var ofStrength = ofKind.Where(obstacle => hp == 0 || obstacle.HpValue == hp);
        return [.. ofStrength.Where(IsLightningTarget).Select(static obstacle => obstacle.Index)];
    }

    static EObstacleType KindForLightning(Obstacle obstacle) =>
        obstacle.Data is GlassBoxData { IsGift: true } ? EObstacleType.GIFT_BOX_1 : obstacle.Type;

    /// <summary>He drops one ball between two slides, so he is offered once.</summary>
    bool TakeSnowManAsTarget(ObstacleSnowMan snowMan)
    {
        var index = snowMan.Index;
        var lightning = gameEngine.blockBoard!.LightningHandler;
        if (
            !GetHandler<SnowManHandler>()!.CheckEnableMakeSnowBallIndex(snowMan)
            || lightning?.CheckAlreadyHitedTarget(index) == true
        )
            return false;
        lightning?.AddAlreadyHitedTargets(index);
        return true;
    }

    bool IsLightningTarget(Obstacle obstacle) =>
        obstacle.Type switch
        {
            _ when !obstacle.IsActive => false,
            EObstacleType.SNOW_MAN => TakeSnowManAsTarget((ObstacleSnowMan)obstacle),
            EObstacleType.GERM => obstacle.HpValue != 0,
            _ => !CheckUnHittableObstacle(GetObstacle(obstacle.Index)),
        };
}

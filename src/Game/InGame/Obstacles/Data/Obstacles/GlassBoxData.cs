using static Zemvora2.EObstacleType;

namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A box of glass or wrapping paper, with one to three layers, around whatever stands on its cell.</summary>
public sealed class GlassBoxData : LockableObstacleData
{
    /// <summary>What the stage file calls it; on the board all are one kind.</summary>
    public int subType;

    /// <summary>It hides what it holds.</summary>
    public bool IsGift => subType >= (int)GIFT_BOX_1;

    public override void BindCustomData()
    {
        (subType, type) = (type, (int)GLASS_BOX);
        hp = subType - (int)(IsGift ? GIFT_BOX_1 : GLASS_BOX) + 1;
    }

    /// <summary>Holds the block of its cell, or without one the other obstacles there.</summary>
    public override void SetLockedObj(Block?[] blocks, ObstacleLayer obstacles)
    {
        if (blocks[index] is { } block)
            SetLockedObj(block);
        else
            foreach (var obstacle in obstacles.GetObstacle(index))
                if (!InGameTypeHelper.IsLockableObstacle(obstacle.Data!))
                    SetLockedObj(obstacle);
        if (IsGift)
            lockedObj?.Object.SetActive(false);
    }

    public void ReleaseObj()
    {
        if (!lockedObj.Exists())
            return;
        lockedObj.Object.SetActive(true);
        lockedObj.SetLock(false);
        if (lockedObj is BlockMagnetic magnet)
            magnet.SetActivatedAtThisTurnTrue();
        lockedObj = null;
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["className"] = "GlassBoxObstacleData";
    }
}

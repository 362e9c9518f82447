/*
 * Ties a lock to the object it holds and writes both into one stage entry. The object must be set
 * before Export, because the create_block keys are read from lockedObj, while the inner entry
 * appears only if otherObstacleInfos has a first element.
 */
namespace Zemvora2;

/// <summary>An obstacle that holds something else under lock.</summary>
public abstract class LockableObstacleData : ObstacleData
{
    /// <summary>The key of its entry under which the obstacle inside stands.</summary>
    public const string LockedObjectKey = "lockedObject";

    public List<OtherObstacleInfo>? otherObstacleInfos;
    protected TileObject? lockedObj;
    public List<Obstacle>? lockableObstacles;

    public override bool HasCumtomDataForExport => true;

    /// <summary>
    /// The lock is set on each object given, while lockedObj keeps the last one.
    /// </summary>
    public virtual void SetLockedObj(TileObject locked)
    {
        lockedObj = locked;
        locked.SetLock(true);
    }

    /// <summary>Finds what it locks, once the whole board stands.</summary>
    public virtual void SetLockedObj(Block?[] blocks, ObstacleLayer obstacles) { }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        // Neither null nor an empty list matches this pattern, so both leave out the inner entry.
        if (otherObstacleInfos is [var first, ..])
        {
            var inner = JsonNode.Object();
            first.Export(inner);
            (lockedObj?.Data as ObstacleData)?.Export(inner);
            json[LockedObjectKey] = inner;
        }

        switch (lockedObj?.Data)
        {
            case BlockData block:
                var (code, special) = LegacyConvertHelper.GetLegacyBlockType(block);
                json["create_block_type"] = code.ToString();
                json["create_block_sptype"] = special.ToString();
                break;
            case ObstacleData obstacle:
                // The added offset tells an obstacle from a block, whose code goes under the same
                // key.
                json.SetText("create_block_type", obstacle.type + ObjectCreationData.ObstacleCodes);
                json["create_block_sptype"] = "0";
                break;
            default:
                // With nothing held, none of the three create keys is written.
                return;
        }
        json["create_turn_block"] = "0";
    }
}

namespace Zemvora2;

/// <summary>Makes the block or obstacle of a spawn record, for board features that put new things on the board.</summary>
public sealed class ObjectCreationHelper(GameEngine engine)
{
    /// <summary>With addToList it is on the board from now on; none when the record holds nothing.</summary>
    public TileObject? CreateObject(ObjectCreationData record, int index, bool addToList)
    {
        record.TargetData?.index = index;
        if (record.TargetData?.CreateClone() is not BaseData data)
            return null;
        if (data is ObstacleData obstacle)
            return engine.obstacleLayer.CreateObstacleHasData(obstacle, addToList);
        var block = engine.blockBoard!.CreateSingleBlock((BlockData)data);
        if (block is not null)
            engine.blockBoard.OfferToLightning(block);
        if (addToList)
            engine.blockBoard.SetBlock(index, block);
        return block;
    }

    /// <summary>The object grows to its size; the callback also comes when there is none.</summary>
    public TileObject? CreateObjectWithAnimation(
        ObjectCreationData record,
        int index,
        Action? callback,
        float initScale,
        float animationTime,
        bool addToList
    )
    {
        if (CreateObject(record, index, addToList) is not { } made)
        {
            callback?.Invoke();
            return null;
        }
        made.Object.SetScale(initScale);
        var growth = made.Object.ScaleTo(1, animationTime);
        if (callback is not null)
            growth.OnDone(callback);
        return made;
    }
}

using Zemvora2;

namespace KzmGameService;

// Keeps what the game changes by itself for a later report. No feature feeds it: the server works out all goods.
public abstract partial class KzmServerModel
{
    const double StampSpan = 1000;

    readonly HashSet<EServerModelUpdateEventKey> _updatingModelKeysOnClient = [];
    readonly List<GoodsActionLog> _goodsActionLogs = [];
    int _subIndex;
    double _prevTimestamp;

    public virtual bool offlineSuccess => success;

    /// <summary>The package that is being gathered.</summary>
    ModelFile OfflineDataFile => ModelFile.Named("offline_data_" + user_id);

    /// <summary>The package that was handed out and is not confirmed yet.</summary>
    ModelFile OfflinePackageFile => ModelFile.Named("update_offline_data_" + user_id);
    ModelFile CapturedChangesFile => ModelFile.Named("captured_server_model_" + user_id);

    /// <summary>Puts the member that the message names into the package.</summary>
    public virtual void ResponseUpdatingModelOnClient(KzmCollectionMessage message)
    {
        var name = message.Message ?? "";
        if (!ApiSpec.CheckServerModelAutoUpdateEnable(name))
            return;
        if (!Enum.IsDefined(typeof(EServerModelUpdateEventKey), name))
        {
            Log.Error($"EServerModelUpdateEventKey is unusable.({name})");
            return;
        }
        _updatingModelKeysOnClient.Add(Enum.Parse<EServerModelUpdateEventKey>(name));
        UpdateOfflineData();
    }

    // --- the goods log ---------------------------------------------------------

    /// <summary>The entries of one span of time are numbered through, so that no two have the same stamp.</summary>
    public void AddGoodsActionLog(int actionId, int id, int subId, long resultCount, long countDiff)
    {
        var spanStart = Math.Floor(GetUnixTimeStamp() / StampSpan) * StampSpan;
        _subIndex = spanStart == _prevTimestamp ? _subIndex + 1 : 0;
        _prevTimestamp = spanStart;
        _goodsActionLogs.Add(new(actionId, id, subId, resultCount, countDiff, spanStart + _subIndex));
        UpdateOfflineData();
    }

    /// <summary>With isSync the number is the new amount, not a change. A time of 0 leaves the hearts' time as it is.</summary>
    public void UpdateHeartActionLog(int actionId, long countDiff, double heartChangeTime, bool isSync)
    {
        const int Heart = (int)EGoods.HEART;
        if (countDiff == 0 && !isSync)
        {
            Log.Error($"inCountDiff == 0 && !inSync (ActionId: {actionId}, goods:{Heart}:0:0)");
            return;
        }
        var before = user_attr.heart;
        var after = isSync ? countDiff : before + countDiff;
        if (after < 0)
        {
            Log.Error(
                $"action_id: {actionId}, item_id: {Heart}, sub: 0, count: {after}, count_diff: {countDiff}, prev_count: {before}"
            );
            return;
        }
        if (after == before)
            return;
        user_attr.heart = after;
        if (heartChangeTime > 0)
            user_attr.heart_last_changed = heartChangeTime;
        CommitGoodsChange(actionId, Heart, 0, after, after - before);
    }

    /// <summary>For the goods that a game has of its own.</summary>
    public virtual void UpdateAddtionalGoodsActionLog(int actionId, int id, int subId, long countDiff) { }

    /// <summary>Rubies and items change on the server only, so nothing is logged.</summary>
    public void UpdateGoodsActionLog(int actionId, int id, int subId, int countDiff) { }

    /// <summary>The entries that are in no package yet.</summary>
    public string GetGoodsActionLogString() => string.Concat(_goodsActionLogs);

    /// <summary>Logs a change that user_attr already holds, announces it as an answer would, and stores the model.</summary>
    protected void CommitGoodsChange(int actionId, int id, int subId, long resultCount, long countDiff)
    {
        AddGoodsActionLog(actionId, id, subId, resultCount, countDiff);
        Broker.Publish(EServerModelUpdateEventKey.user_attr);
        SaveAsFile();
    }

    // --- the package -----------------------------------------------------------

    /// <summary>Moves the waiting members and entries into the stored package.</summary>
    public void UpdateOfflineData()
    {
        var package = LoadOfflineData(OfflineDataFile.Path);
        var changes = JsonNode.Object();
        ConvertAsJson(changes, _updatingModelKeysOnClient);
        package.Update(
            GetGoodsActionLogString(),
            changes,
            GetUnixTimeStamp(),
            user_attr.heart_last_changed,
            user_attr.tie + 1
        );
        if (OfflineDataFile.Save(package) != FileIOExtension.EReturn.SUCCESS)
            return; // they wait for the next change
        _goodsActionLogs.Clear();
        _updatingModelKeysOnClient.Clear();
    }

    /// <summary>An empty one when the file is missing or damaged.</summary>
    public OfflineData LoadOfflineData(string path) => new ModelFile(path).Load<OfflineData>() ?? new();

    /// <summary>The same package until it is confirmed; what changes meanwhile gathers in the next.</summary>
    public virtual IOfflineData GetOfflineData()
    {
        var handedOut = LoadOfflineData(OfflinePackageFile.Path);
        if (handedOut.IsVailed())
            return handedOut;
        var gathered = LoadOfflineData(OfflineDataFile.Path);
        if (gathered.IsVailed() && OfflinePackageFile.Save(gathered) == FileIOExtension.EReturn.SUCCESS)
            OfflineDataFile.Delete();
        return gathered;
    }

    public virtual void RemoveOfflineData() => OfflinePackageFile.Delete();

    /// <summary>The server has taken the package.</summary>
    public virtual void DoAfterOfflineDataUpdated()
    {
        RemoveOfflineData();
        user_attr.tie++;
        SaveAsFile();
    }

    // --- the changed members in a file of their own ------------------------------

    /// <summary>A <see cref="FileIOExtension.EReturn"/>.</summary>
    public int SaveUpdatedServerModelOnClientAsFile()
    {
        var captured = LoadUpdatedServerModelOnClientFromFile() ?? JsonNode.Object();
        ConvertAsJson(captured, _updatingModelKeysOnClient);
        _updatingModelKeysOnClient.Clear();
        return (int)CapturedChangesFile.Save(captured.ToString());
    }

    public JsonNode? LoadUpdatedServerModelOnClientFromFile() => CapturedChangesFile.LoadJson();

    public void DeleteUpdatedServerModelOnClient() => CapturedChangesFile.Delete();
}

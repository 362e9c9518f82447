using ServerStatics;

namespace Zemvora2.ClientDatas;

/// <summary>A stage as the player sees it: what its table row asks, how the player did, and which friends stand there.</summary>
public sealed class Stage(Episode? episode, IStage row)
{
    public const int StageCountByEpisode = 20;

    const string TooltipPrefix = "STAGE_TOOLTIP_";

    /// <summary>The mark of a replaced block in a stage of the qep character.</summary>
    const int QepMark = 13;
    const int OnlyTooltip = 10000,
        UsualTooltip = -1;

    readonly Dictionary<string, ServerDatas.FriendStage> _friends = [];
    ServerDatas.Stage? _serverData;

    public enum EStar3State
    {
        Challenging,
        Completed,
        Rewarded,
    }

    public int StageId => row.StageId;

    /// <summary>None for stages of episodes that aren't open yet.</summary>
    public Episode? Episode => episode;
    public int EpisodeId => episode?.EpisodeId ?? -1;
    public Season? Season => episode?.Season;

    // --- what it asks ----------------------------------------------------------

    /// <summary>-1 when the table has none, as its count.</summary>
    public int MissionId => row.MissionId > 0 ? row.MissionId : -1;
    public int MissionCount => row.MissionCount > 0 ? row.MissionCount : -1;

    /// <summary>Separated by commas, as their counts.</summary>
    public string SubMissionIds => row.SubMissionIds;
    public string SubMissionCounts => row.SubMissionCounts;
    public bool HasSubMission => SubMissionsEnumerator.Any();

    /// <summary>The count for each further goal; none when the two lists don't match.</summary>
    public IEnumerable<KeyValuePair<int, int>> SubMissionsEnumerator
    {
        get
        {
            var ids = SubMissionIds.Split(',', StringSplitOptions.RemoveEmptyEntries);
            var counts = SubMissionCounts.Split(',', StringSplitOptions.RemoveEmptyEntries);
            return ids.Length == counts.Length
                ? ids.Zip(counts, static (id, count) => KeyValuePair.Create(id.ToInt(), count.ToInt()))
                : [];
        }
    }

    public string StarScores => row.StarScores;
    public int Turn => row.Turn;

    public bool IsTutorialStage => row.DetailMessage == 0;

    /// <summary>An item that helps here; -1 for none.</summary>
    public int RecommendedItemId =>
        row.DetailMessage != 0 && Enum.IsDefined((EItemSubType)row.DetailMessage) ? row.DetailMessage : -1;

    public bool IsQepStage => GetQepReplaceBlockType() != -1;

    /// <summary>The block that qeps take the place of; -1 for none.</summary>
    public int GetQepReplaceBlockType() =>
        row.ReplaceBlock.Split(':') is [var block, var mark] && mark.ToInt() == QepMark ? block.ToInt() : -1;

    public bool HasDisableItems => DisablesAllItems || DisabledItems.Any();

    public bool IsDisabledItem(int itemSubId) => DisablesAllItems || DisabledItems.Contains(itemSubId);

    bool DisablesAllItems => row.DisableItems.Replace(" ", "").Equals("all", StringComparison.OrdinalIgnoreCase);

    IEnumerable<int> DisabledItems =>
        row
            .DisableItems.Split(',', StringSplitOptions.TrimEntries)
            .Select(static item => item.ToInt())
            .Where(static id => id != 0);

    public bool HasOnlyOneToolTip => row.DetailMessage is > OnlyTooltip or UsualTooltip;

    public string TooltipMessage => GetRandomToolTip();

    /// <summary>One of its tips, another each time.</summary>
    public string GetRandomToolTip()
    {
        if (HasOnlyOneToolTip)
            return $"{TooltipPrefix}{row.DetailMessage}".Locale();
        var keys = Statics.Instance.locale.GetContainText(TooltipPrefix) ?? [];
        var tips = keys.Where(key => key.Split('_') is [_, _, var kind, ..] && kind.ToInt() == row.DetailMessage)
            .ToList();
        return (tips.Count > 0 ? RandomHelper.Range(tips) : $"{TooltipPrefix}{UsualTooltip}").Locale();
    }

    // --- how the player did ------------------------------------------------------

    public bool HasServerData => _serverData is not null;
    public int StarCount => _serverData?.star_cnt.ToInt() ?? 0;
    public int Score => _serverData?.score.ToInt() ?? 0;

    /// <summary>How often it was cleared or lost.</summary>
    public int PlayTime => _serverData?.play_time.ToInt() ?? 0;
    public DateTime LastCleardAt => _serverData?.UpdatedAt ?? KZMCommon.Time1970;

    public ItemIdsData Star3RewardItem => new(row.Star3Reward);
    public bool Star3Rewarded => _serverData?.Star3Rewarded == true;
    public EStar3State Star3State =>
        StarCount < 3 ? EStar3State.Challenging
        : Star3Rewarded ? EStar3State.Rewarded
        : EStar3State.Completed;

    /// <summary>Before the latest record came.</summary>
    public EStar3State OldStar3State { get; private set; }

    /// <summary>Its record has changed since its episode's cache was written.</summary>
    public bool HasLocalDirty { get; internal set; }

    /// <summary>Takes the server's record, if it is this stage's. True when it says something new.</summary>
    public bool Set(ServerDatas.Stage record)
    {
        if (record.stage_num.ToInt() != StageId)
            return false;
        var before = (HasServerData, Score, StarCount, PlayTime, Star3Rewarded);
        OldStar3State = Star3State;
        _serverData = record;
        var isNew = before != (HasServerData, Score, StarCount, PlayTime, Star3Rewarded);
        HasLocalDirty |= isNew;
        return isNew;
    }

    public static bool AvailableJson(JsonNode? cached) => CachedRecord.IsWhole(cached);

    /// <summary>False while it wasn't played.</summary>
    public bool Serialize(JsonNode cached) => CachedRecord.Write(cached, StageId, _serverData);

    public bool Deserialize(JsonNode cached)
    {
        if (!AvailableJson(cached))
        {
            Log.Warning("[ClientDatas.Stage.Deserialize] Invalid json.");
            return false;
        }
        if (CachedRecord.IdOf(cached) is var id && id != StageId)
        {
            Log.Warning(
                $"[ClientDatas.Stage.Deserialize] Invalid stage_id. json stage_id:{id}, static stage_id:{StageId}"
            );
            return false;
        }
        _serverData = CachedRecord.Read<ServerDatas.Stage>(cached);
        HasLocalDirty = false;
        OldStar3State = Star3State;
        return true;
    }

    // --- the friends who stand here ------------------------------------------------

    public bool HasFriends => _friends.Count > 0;
    public int FriendsCount => _friends.Count;

    /// <summary>By platform id.</summary>
    public IEnumerable<KeyValuePair<string, ServerDatas.FriendStage>> FriendSetEnumerator => _friends;

    public void UpdateFriend(string platformId, ServerDatas.FriendStage record) => _friends[platformId] = record;

    public void RemoveFriend(string platformId) => _friends.Remove(platformId);
}

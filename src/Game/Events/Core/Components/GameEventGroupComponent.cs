using ServerDatas;
using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>The players that the player competes with.</summary>
public sealed class GameEventGroupComponent : GameEventBaseComponent
{
    const double UpdateIntervalMinutes = 1;
    const string HiddenName = "...";

    public sealed record MemberData
    {
        public int UserId { get; init; }

        /// <summary>From 1.</summary>
        public int Rank { get; init; }
        public int Score { get; init; }
        public bool IsMyData { get; init; }

        /// <summary>The member lets others see name and picture.</summary>
        public bool isVisible { get; init; } = true;
        public string ProfileUrl { get; init; } = "";
        public string Name { get; init; } = "";

        /// <summary>When the score was reached.</summary>
        public long TimeStamp { get; init; }
    }

    /// <summary>By rank, with free places filled; none until the server has sent the group.</summary>
    public List<MemberData>? Members => GetRealMembers() is { } members ? WithDummies(members) : null;

    /// <summary>From 1; -1 when it isn't known.</summary>
    public int CurrentRank => GetRealMembers()?.Find(member => member.IsMyData)?.Rank ?? -1;

    /// <summary>The rank that the player has seen last; 0 for none.</summary>
    public int OldRank => (int)GameEventDataManager.Instance.Get(OldRankKey);

    string OldRankKey => _DataKey + "_oldrank";

    public void SetOldRankFromCurrentRank()
    {
        var rank = CurrentRank;
        if (!IsLive || rank == -1)
            return;
        GameEventDataManager.Instance.Set(OldRankKey, rank);
        Zemvora2Debug.Log($"<color=#ffff00>[QWER]</color> event: {EventId}, id: {Id}, oldRank: {rank}");
    }

    /// <summary>Fetches the group, at most once a minute unless it is forced. A failed try counts too.</summary>
    public void RequestUpdateGroup(Callback? done = null, bool force = false)
    {
        if (!IsInited)
        {
            done?.Invoke(false);
            return;
        }

        var lastUpdateTimes = GameEventDataManager.Instance.lastUpdateTimes;
        var now = TimeManager.localServerTime;
        var minutes = (now - lastUpdateTimes.GetValueOrDefault(EventId, KZMCommon.Time1970)).TotalMinutes;
        if (!force && minutes is >= 0 and < UpdateIntervalMinutes)
        {
            LogUpdate($"in cooltime. {minutes * 100:00.00}%");
            done?.Invoke(true);
            return;
        }

        lastUpdateTimes[EventId] = now;
        LogUpdate("Request.");
        var finish = BehindOverlay(done);
        Server.Instance.batch(
            isSuccess =>
            {
                LogUpdate("Responsed.");
                finish(isSuccess);
            },
            GroupCalls([ServerKey])
        );
    }

    /// <summary>The entries of a batch that fetch the groups of those contests.</summary>
    internal static List<JsonNode> GroupCalls(string[] eventIds) =>
        [
            Server.Instance.contest_group(null, eventIds, isBatch: true),
            Server.Instance.contest_group_profile(null, eventIds, isBatch: true),
        ];

    void LogUpdate(string text) =>
        Zemvora2Debug.Log($"<color=#55ff88>[GameEventGroupComponent.RequestUpdateGroup] {EventId} {text}</color>");

    /// <summary>The higher score is first, and of equal ones the earlier. A member without a profile is left out.</summary>
    List<MemberData>? GetRealMembers()
    {
        var model = ServerModel.Instance;
        if (!model.contest_member_set_set.TryGetValue(ServerKey, out var members))
            return null;
        if (!model.contest_profile_set_set.TryGetValue(ServerKey, out var profiles))
            return null;

        return members
            .Where(member => profiles.ContainsKey(member.Key))
            .Select(member => MemberOf(member.Key, member.Value, profiles[member.Key]))
            .OrderByDescending(member => member.Score)
            .ThenBy(member => member.TimeStamp)
            .Select((member, place) => member with { Rank = place + 1 })
            .ToList();
    }

    static MemberData MemberOf(string userId, ContestMember member, ContestProfile profile)
    {
        var isMe = userId == Me.Instance.UserId;
        var isVisible = isMe ? Me.Instance.IsVisibleImage : profile.img_visible.ToInt() == 1;
        var isShown = isVisible && !profile.name.IsNullOrEmpty();
        return new()
        {
            UserId = userId.ToInt(),
            Score = member.score.ToInt(),
            TimeStamp = member.timestamp.ToLong(),
            IsMyData = isMe,
            isVisible = isVisible,
            Name = isShown ? Nickname.InLists(profile.name) : HiddenName,
            ProfileUrl = isShown ? profile.img_url : "",
        };
    }

    /// <summary>Fills free places of the group.</summary>
    List<MemberData> WithDummies(List<MemberData> members)
    {
        var names = "CONTEST_DUMMIES".Locale().Split(' ');
        var places = Statics.Instance.contest.GetValueOrDefault((int)EventId)?.group_member ?? 0;
        for (var dummy = 0; members.Count < places; dummy++)
            members.Add(new() { Name = names[dummy % names.Length], Rank = members.Count + 1 });
        return members;
    }
}

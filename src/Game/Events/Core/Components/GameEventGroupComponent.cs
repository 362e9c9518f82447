using System.Globalization;
using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>The players that the player competes with.</summary>
public sealed class GameEventGroupComponent : GameEventBaseComponent
{
    const double UpdateMinutes = 1;

    /// <summary>Who fills a group that has free places.</summary>
    static readonly string[] FillerNames = ["하늘", "구름", "별이", "달이", "바다", "새싹", "도토리", "조약돌"];

    // A machine lives only until the scheduler makes the next.
    static readonly Dictionary<EGameEventId, DateTime> s_lastUpdateTimes = [];
    static readonly Dictionary<string, int> s_oldRanks = [];

    static GameEventGroupComponent() =>
        App.Resetting += static () =>
        {
            s_lastUpdateTimes.Clear();
            s_oldRanks.Clear();
        };

    public sealed record MemberData(
        string Name,
        int Rank,
        int Score = 0,
        int UserId = 0,
        bool IsMyData = false,
        string ProfileUrl = ""
    );

    /// <summary>By rank, with free places filled.</summary>
    public List<MemberData> Members
    {
        get
        {
            var members = GetMembers();
            var places =
                members.Count == 0 ? 0 : Statics.Instance.contest.GetValueOrDefault((int)EventId)?.group_member ?? 0;
            for (var filler = 0; members.Count < places; filler++)
                members.Add(new(FillerNames[filler % FillerNames.Length], members.Count + 1));
            return members;
        }
    }

    /// <summary>From 1; -1 when it isn't known.</summary>
    public int CurrentRank => GetMembers().Find(member => member.IsMyData)?.Rank ?? -1;

    string OldRankKey => string.Create(CultureInfo.InvariantCulture, $"{Me.Instance.UserId}_{EventId}_{Machine.id}");

    /// <summary>The rank that the player has seen last; 0 for none.</summary>
    public int OldRank => s_oldRanks.GetValueOrDefault(OldRankKey);

    public void SetOldRankFromCurrentRank()
    {
        if (CurrentRank is > 0 and var rank)
            s_oldRanks[OldRankKey] = rank;
    }

    /// <summary>Fetches the group, at most once a minute unless it is forced.</summary>
    public void RequestUpdateGroup(Action<bool>? done = null, bool force = false)
    {
        var now = TimeManager.localServerTime;
        if (
            !force
            && s_lastUpdateTimes.TryGetValue(EventId, out var last)
            && (now - last).TotalMinutes is >= 0 and < UpdateMinutes
        )
        {
            done?.Invoke(true);
            return;
        }
        s_lastUpdateTimes[EventId] = now;
        var wait = SimpleLoading.Wait();
        Server.Instance.batch(
            isSuccess =>
            {
                wait.Dispose();
                done?.Invoke(isSuccess);
            },
            [
                Server.Instance.contest_group(null, [ServerKey], isBatch: true),
                Server.Instance.contest_group_profile(null, [ServerKey], isBatch: true),
            ]
        );
    }

    /// <summary>The higher score is first, and of equal ones the earlier.</summary>
    List<MemberData> GetMembers()
    {
        if (
            !ServerModel.Instance.contest_member_set_set.TryGetValue(ServerKey, out var members)
            || !ServerModel.Instance.contest_profile_set_set.TryGetValue(ServerKey, out var profiles)
        )
            return [];
        return
        [
            .. members
                .Where(member => profiles.ContainsKey(member.Key))
                .OrderByDescending(member => member.Value.score.ToInt())
                .ThenBy(member => member.Value.timestamp.ToLong())
                .Select(
                    (member, place) =>
                    {
                        var (profile, isMe) = (profiles[member.Key], member.Key == Me.Instance.UserId);
                        var isVisible =
                            (isMe ? Me.Instance.IsVisibleImage : profile.img_visible == "1")
                            && !profile.name.IsNullOrEmpty();
                        return new MemberData(
                            isVisible ? profile.name : "...",
                            place + 1,
                            member.Value.score.ToInt(),
                            member.Key.ToInt(),
                            isMe,
                            isVisible ? profile.img_url : ""
                        );
                    }
                ),
        ];
    }
}

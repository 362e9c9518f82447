using System.Globalization;

namespace GameServer;

/// <summary>The call's player in the present season of one contest. This is what a side game works with.</summary>
sealed class Contest(Call call, EventRun run, ContestEntry entry)
{
    /// <summary>
    /// A client never forgets a member, so the others of a group go by the same few ids in every season, whoever they are.
    /// </summary>
    const long FirstOtherId = 2_000_000_001;

    /// <summary>A group takes players only while they can still catch up with it.</summary>
    const long GroupOpenFor = 6 * 3_600_000;

    public EventRun Run => run;
    public EventKind Kind => run.Kind;
    public ContestEntry Entry => entry;

    /// <summary>Its row in the table "contest".</summary>
    public Row Rules => RulesOf(call, run);

    /// <summary>Under this key, and keys that begin with it, a side game keeps in <see cref="Call.Shared"/> what a group shares.</summary>
    public string GroupKey => KeyOf(run, entry.Group);
    public ContestGroup Group => GroupOf(call, run, entry.Group);

    public bool IsInPlay => call.Now < run.RewardAt;
    public long Score => Me.Score;

    ContestMember Me => Group.Players.First(member => member.PlayerId == call.Player.Id);

    /// <summary>Null unless the contest is on, perhaps in its reward time, and the player has joined this season.</summary>
    public static Contest? Find(Call call, EventKind kind)
    {
        var entry = call.Player.Contests.GetValueOrDefault(kind);
        var run = entry == null ? null : call.Tables.Calendar.Live(kind, call.Now);
        return run != null && run.Season == entry!.Season ? new Contest(call, run, entry) : null;
    }

    /// <summary>For a call that plays the contest: refused unless the player has joined and play has not ended.</summary>
    public static Contest InPlay(Call call, EventKind kind) =>
        Find(call, kind) is { IsInPlay: true } contest
            ? contest
            : throw new Refusal(ErrorCode.EventClosed, $"the player is not playing {kind} now");

    /// <summary>All that <see cref="Find"/> finds.</summary>
    public static List<Contest> Joined(Call call) =>
        [.. call.Player.Contests.Keys.Select(kind => Find(call, kind)).OfType<Contest>()];

    /// <summary>Seats the player in the newest group of the season, or in a new one.</summary>
    public static Contest Join(Call call, EventRun run)
    {
        var door = call.Shared.Get<ContestDoor>($"contest/{(int)run.Kind}/{run.Season}");
        var group = GroupOf(call, run, door.Group);
        if (group.Players.Count >= group.Size || call.Now > group.RivalsStart + Rivals.HeadStart + GroupOpenFor)
        {
            group = GroupOf(call, run, ++door.Group);
            group.Size = Math.Max(1, RulesOf(call, run).Number("group_member"));
            group.Seed = HashSeed(run, door.Group, call.Player);
            group.RivalsStart = Math.Max(run.Start, call.Now - Rivals.HeadStart);
        }
        group.Players.Add(new ContestMember { PlayerId = call.Player.Id, Reached = call.Now });
        var before = call.Player.Contests.GetValueOrDefault(run.Kind);
        before?.Before = null;
        var entry = call.Player.Contests[run.Kind] = new ContestEntry
        {
            Before = before,
            Season = run.Season,
            Group = door.Group,
            LookedAt = call.Now,
        };
        return new Contest(call, run, entry);
    }

    /// <summary>
    /// For a player whom a wrong clock has led into another season and back: the seat is still theirs, and the gifts of joining don't
    /// come again.
    /// </summary>
    public static bool TakeOldSeat(Call call, EventRun run)
    {
        var contests = call.Player.Contests;
        if (contests.GetValueOrDefault(run.Kind) is not { Before: { } seat } other || seat.Season != run.Season)
            return false;
        (seat.Before, other.Before) = (other, null);
        contests[run.Kind] = seat;
        return true;
    }

    /// <summary>Raises the player's score, at most to the system value "contest_max_score", and shows it.</summary>
    public void AddScore(long points)
    {
        var score = Math.Min(Score + Math.Max(0, points), call.Tables.System("contest_max_score", 999_999));
        if (score > Score)
            (Me.Score, Me.Reached) = (score, call.Now);
        Group.AddLead(score, call.Now);
        call.Answer.Show("contest_member_set_set");
    }

    /// <summary>The group, best first, with the rivals as they stood at a moment. They stop when play ends.</summary>
    public List<Standing> Ranking(long time) =>
        [
            .. Enumerable
                .Range(0, Group.Size)
                .Select(seat => StandingOf(seat, Math.Min(time, run.RewardAt)))
                .OrderByDescending(standing => standing.Score)
                .ThenBy(standing => standing.Reached),
        ];

    /// <summary>The player's place, from 1.</summary>
    public int Rank(long time) => Ranking(time).FindIndex(standing => standing.PlayerId == call.Player.Id) + 1;

    Standing StandingOf(int seat, long time)
    {
        var mySeat = Group.Players.IndexOf(Me);
        var userId = seat == mySeat ? call.Player.Id : FirstOtherId + (seat < mySeat ? seat : seat - 1);
        if (Group.Players.ElementAtOrDefault(seat) is { } member)
            return new Standing(userId, member.PlayerId, seat, member.Score, member.Reached);
        var (score, reached) = Rivals.ScoreAt(Group, seat, Rules, Run.Settings, time);
        return new Standing(userId, PlayerId: 0, seat, score, reached);
    }

    static ContestGroup GroupOf(Call call, EventRun run, int group) =>
        call.Players.ContestGroups.Get<ContestGroup>(KeyOf(run, group));

    static string KeyOf(EventRun run, int group) =>
        string.Create(CultureInfo.InvariantCulture, $"contest/{(int)run.Kind}/{run.Season}/{group}");

    static Row RulesOf(Call call, EventRun run) =>
        call.Tables.Find("contest", "id", (int)run.Kind)
        ?? throw new InvalidDataException($"the table contest has no row for {run.Kind}");

    /// <summary>Differs from player to player, yet comes again when a test plays the same moment again.</summary>
    static int HashSeed(EventRun run, int group, Player founder) =>
        unchecked((run.Id * 31 + group) * 31 + (int)(founder.Created / 1000));
}

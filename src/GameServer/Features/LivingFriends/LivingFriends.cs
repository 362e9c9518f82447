namespace GameServer;

/// <summary>
/// The platform's made-up people as players of this server. Nothing runs in the background: whenever a friend of theirs
/// asks, they catch up with the clock.
/// </summary>
static class LivingFriends
{
    public const string DevicePrefix = "device of ";

    const long Minute = TimeSpan.MillisecondsPerMinute;
    const long Hour = TimeSpan.MillisecondsPerHour;
    const long Never = long.MaxValue;

    /// <summary>So long a sleeper plays once they were called; then there is somebody to wake again.</summary>
    const int DaysAwake = 5;
    const double SpacePace = 0.7;

    /// <summary>The living friends of the call's player, as they are now.</summary>
    public static List<(Player Friend, Life Life)> CatchUp(Call call)
    {
        var living = new List<(Player, Life)>();
        foreach (var id in call.Player.Friends.Keys)
        {
            if (!call.Tables.Lives.TryGetValue(id, out var life))
                continue;
            if ((call.Players.FindByPlatform(id) ?? Join(call, life)) is not { PlayedFrom: not null } friend)
                continue;
            DozeOff(call, friend, life);
            ShowUp(call, friend, life);
            Play(call, friend, life);
            living.Add((friend, life));
        }
        return living;
    }

    public static bool IsAwake(Call call, Player friend) => AwakeSince(call, friend) <= call.Now;

    /// <summary>Nobody gets up later than an hour after a call, unless the clock was wrong.</summary>
    static long AwakeSince(Call call, Player friend)
    {
        var since = friend.PlayedFrom!.Value;
        return since == Never || since <= call.Now + Hour ? since : call.Clock.Past(since);
    }

    static void DozeOff(Call call, Player friend, Life life)
    {
        if (!life.IsSleeper || !IsAwake(call, friend) || DaysSince(call, friend) < DaysAwake)
            return;
        friend.DaysPlayed += DaysAwake;
        friend.PlayedFrom = Never;
    }

    static double DaysSince(Call call, Player friend) =>
        (double)(call.Now - AwakeSince(call, friend)) / TimeSpan.MillisecondsPerDay;

    [Hook]
    static void GetUp(Call call, FriendWoken woken)
    {
        if (woken.Friend.PlayedFrom != Never)
            return;
        var isDeep = call.Tables.Lives.GetValueOrDefault(woken.Friend.PlatformId)?.Habit == Life.SleepsDeeply;
        woken.Friend.PlayedFrom = call.Now + (isDeep ? Hour : 10 * Minute);
    }

    /// <summary>A person who logs in under such an id plays for themselves from then on.</summary>
    [Hook]
    static void HandOver(Call call, LoggedIn loggedIn) => call.Player.PlayedFrom = null;

    /// <summary>None while the friend still waits for an invitation, or thinks it over.</summary>
    static Player? Join(Call call, Life life)
    {
        var joined = call.Now;
        if (life.JoinsAfter is { } delay)
        {
            if (!call.Player.Invited.TryGetValue(life.PlatformId, out var invited))
                return null;
            joined = call.Clock.Past(invited) + (long)delay.TotalMilliseconds;
            if (joined > call.Now)
                return null;
        }
        var friend = call.Players.Add();
        friend.PlatformId = life.PlatformId;
        friend.DeviceId = DevicePrefix + life.PlatformId; // no guest may be taken for them
        friend.Created = friend.Updated = friend.Profile.Updated = friend.HeartLastChanged = joined;
        friend.PlayedFrom = life.IsSleeper ? Never : joined;
        call.Players.LinkPlatform(life.PlatformId, friend);
        if (life.JoinsAfter != null)
            FriendLetters.ThankForInvitation(call, friend);
        return friend;
    }

    static void ShowUp(Call call, Player friend, Life life)
    {
        friend.Profile.Name = life.Name.In(call.Tables.PeopleLanguage());
        friend.Profile.MyWord = life.Word.In(call.Tables.PeopleLanguage());
        friend.Profile.ImgUrl = life.Picture;
        friend.Settings.MessagesBlocked = life.Habit == Life.BlocksMessages;

        // By the hour, so that not every question changes the friend's record.
        var away = IsAwake(call, friend) ? 0 : Sleep.Span(call.Tables, isDeep: life.Habit == Life.SleepsDeeply) + Hour;
        friend.Settings.LastSeen = call.Now / Hour * Hour - away;
    }

    static void Play(Call call, Player friend, Life life)
    {
        var days = friend.DaysPlayed + (IsAwake(call, friend) ? DaysSince(call, friend) : 0);
        var stages = days * life.StagesADay;
        Reach(call, friend, life, Season.Island, life.IslandStage + stages);
        Reach(call, friend, life, Season.Space, life.SpaceStage + stages * SpacePace);
    }

    static void Reach(Call call, Player friend, Life life, int world, double goal)
    {
        var season = friend.Seasons[world];
        var lastStage = call.Tables.LastStage(world);
        var target = (int)Math.Min(goal, lastStage + 1);
        for (; season.CurrentStage < target; season.CurrentStage++)
            season.Stages[season.CurrentStage] = ResultOf(call, life, world, season.CurrentStage);
        season.CurrentEpisode = Season.EpisodeOf(Math.Min(season.CurrentStage, lastStage));
    }

    /// <summary>The score lies between the mark of the stars won and the next one.</summary>
    static StageResult ResultOf(Call call, Life life, int world, int stage)
    {
        var form = life.Skill + life.Luck($"stars in {world}", stage) - 0.5;
        var stars = Math.Clamp(1 + (int)(form * 3), 1, 3);
        var marks = StarMarks(call.Tables, world, stage);
        var least = marks[stars - 1];
        var most = stars < 3 ? marks[stars] : least * 5 / 4;
        var score = least + (long)((most - least) * life.Luck($"score in {world}", stage)) / 10 * 10;
        return new StageResult
        {
            Score = score,
            Stars = stars,
            Plays = 1,
            Updated = call.Now,
        };
    }

    static long[] StarMarks(Tables tables, int world, int stage)
    {
        var column = tables.Find($"stage_s{world}", "stage_id", stage)?.Text("star_score") ?? "";
        long[] marks = [.. column.Split(',').Select(mark => long.TryParse(mark, out var score) ? score : 0)];
        return marks.Length >= 3 ? marks : [10_000, 20_000, 30_000];
    }
}

using GameServer;

namespace Zemvora2.Play.Days;

/// <summary>One restless player, day after day. The seed decides their habits and what becomes of their account.</summary>
static class Life
{
    enum Fate
    {
        HasClearedAll,
        Plain,
        SkipsDays,
        FarOn,
        Banned,
        InDeletion,
        AtLastStages,
    }

    const int DayOfFate = 2,
        DaysOfBan = 2,
        FarStage = 33,
        PrizeLetter = 1014;

    /// <summary>A round of the calendar begins, and the title has a notice to show.</summary>
    static readonly DateTimeOffset _firstDay = new(2026, 12, 21, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Seeds begin on different days, within ten years.</summary>
    const int FirstDays = 3650;

    /// <summary>Of an account that has come far: some letters come only after weeks.</summary>
    static readonly TimeSpan _age = TimeSpan.FromDays(60);

    public static int Live(DayOptions options, Sns.Platform platform)
    {
        var seed = options.Seed * 2 + (platform == Sns.Platform.YELKO ? 1 : 0);
        var fate = (Fate)(options.Seed % Enum.GetValues<Fate>().Length);
        var die = new Random(seed);
        Rand.Game.Seed(seed);
        Rand.Looks.Seed(seed);
        var start = _firstDay.AddDays((options.Seed - 1) % FirstDays);
        Time.Clock.Simulate(start);

        var journal = new Journal(options.Traces);
        using var computer = new Computer(seed, journal, isHaunted: options.Kills > 0);
        var (hand, watch) = (new Hand(die, journal), new Watch(computer, journal));
        var language = die.Next(2) == 0 ? "ko" : "en";
        var stages = 0;
        long barred = 0;
        for (var day = 1; day <= options.Days; day += fate == Fate.SkipsDays ? die.Next(1, 10) : 1)
        {
            journal.Day = day;
            if (day == DayOfFate + DaysOfBan && barred != 0)
                computer.Visit(
                    Interlocked.Exchange(ref barred, 0),
                    static player => player.Status = AccountStatus.Normal
                );
            if (day == DayOfFate)
                barred = Befall(fate, computer);

            foreach (var minute in MinutesOfDay(die))
            {
                var time = start.AddDays(day - 1).AddMinutes(minute);
                Time.Clock.Simulate(time > Time.Clock.GetUtcNow() ? time : Time.Clock.GetUtcNow());
                var sitting = new Sitting(computer, hand, watch, journal, die, platform)
                {
                    MayJoin = day > options.Days * 3 / 4,
                    IsBarred = barred != 0,
                };
                sitting.Play(rounds: die.Next(1, 4), language);
                stages += sitting.Stages;
            }
            if (options.Kills > 0 && computer.Kills >= options.Kills)
                break;
        }

        Console.WriteLine($"  {fate}, {language}: {stages} stages begun, killed {computer.Kills} times");
        journal.TellMeetings();
        return journal.IsClean ? 0 : 1;
    }

    /// <summary>When the program is started, once or twice; often just before a full hour, at which events begin and end.</summary>
    static IEnumerable<int> MinutesOfDay(Random die)
    {
        var hours = new[] { die.Next(1, 24), die.Next(1, 24) }.Distinct().Order().Take(die.Next(1, 3)).ToList();
        return hours.ConvertAll(hour => hour * 60 - die.Next(1, 6));
    }

    /// <summary>Says which account is barred from now on, or 0.</summary>
    static long Befall(Fate fate, Computer computer)
    {
        long barred = 0;
        computer.Visit(player =>
        {
            switch (fate)
            {
                case Fate.Banned:
                    player.Status = AccountStatus.Banned;
                    barred = player.Id;
                    break;
                case Fate.InDeletion:
                    player.Status = AccountStatus.DeletionRequested;
                    break;
                case Fate.FarOn:
                    MakeVeteran(player, static _ => FarStage);
                    break;
                case Fate.AtLastStages:
                    MakeVeteran(player, LastStage);
                    break;
                case Fate.HasClearedAll:
                    MakeVeteran(player, static season => LastStage(season) + 1);
                    break;
            }
        });
        return barred;
    }

    /// <summary>An old, rich account that has won a prize, for which it owes its address.</summary>
    static void MakeVeteran(Player player, Func<int, int> stageInSeason)
    {
        foreach (var (number, season) in player.Seasons)
            Advance(season, stageInSeason(number));
        player.Cash += 3000;
        player.Coin += 100_000;
        player.Created -= (long)_age.TotalMilliseconds;
        player.Mailbox.Add(
            new()
            {
                Id = $"{int.MaxValue}",
                Type = PrizeLetter,
                Sent = Time.Clock.GetUtcNow().ToUnixTimeMilliseconds(),
                Details = new() { ["event_id"] = (int)EventKind.Payment33000, ["gift_id"] = 1 },
            }
        );
    }

    static int LastStage(int season) => Managers.StageManager.Instance.GetSeason((EWorldType)season).MaxStageId;

    static void Advance(GameServer.Season season, int stage)
    {
        for (var cleared = 1; cleared < stage; cleared++)
            season.Stages[cleared] = new()
            {
                Stars = 3,
                Score = 50_000,
                Plays = 1,
                Rewarded = season.Stages.GetValueOrDefault(cleared)?.Rewarded ?? 0,
            };
        season.CurrentStage = stage;
        season.CurrentEpisode = GameServer.Season.EpisodeOf(stage - 1);
    }
}

/*
 * Simulates one player in one contest by calling the server's handlers directly, on a clock that
 * only this class moves. Play lays out the sittings and sets the time to each; Sit then plays
 * stages, each followed by the side game and a look at the ranking, and the side game learns how
 * long the player stays away. Requests are stamped with _now, so the time has to be moved on
 * before anything is asked.
 */
using System.Globalization;
using GameServer;
using GameServer.Content;
using GameServer.Wire;
using ContestSeason = GameServer.Season;

namespace Zemvora2.Play.Contests;

/// <summary>Plays one contest from its first day to its last, so many minutes a day, against the real rules of the server.</summary>
sealed class Contestant
{
    const long Minute = 60_000,
        Hour = 60 * Minute;

    /// <summary>With its popups, and with what the side game takes.</summary>
    const int MinutesForAStage = 3;
    const int MinutesInASitting = 20;

    /// <summary>Most people have their time in the evening. Who plays for long also comes at noon, and again before the night.</summary>
    static readonly (double From, double Until)[] _hours = [(18, 20), (12, 14), (21.5, 23)];

    readonly Tables _tables;
    readonly EventRun _run;
    readonly Random _luck;
    readonly SideGame _sideGame;
    readonly PlayerStore _players = new(new Database(Database.InMemory));
    readonly ClockHistory _clock = new();
    readonly ServerOptions _options;
    long _now;
    int _stage = 1;

    public Contestant(Tables tables, EventRun run, int seed)
    {
        (_tables, _run, _luck) = (tables, run, new Random(seed));
        // The server draws from the same Random as the player, so the order of calls influences
        // what either of them draws.
        _options = new() { ContentFolder = tables.ContentFolder, Luck = _luck };
        // The side game receives this object before Player is set, so its constructor may only
        // keep the reference.
        _sideGame = SideGame.Of(run.Kind, this);
        Player = _players.Add();
        Player.Created = seed * 1_000_003L;
    }

    public Player Player { get; }
    public Tables Tables => _tables;
    public Random Luck => _luck;
    public long Now => _now;
    public Row Settings => _run.Settings;

    /// <summary>How often the first place has passed to the player or from them, as far as they saw it.</summary>
    public int ChangesOfLead { get; private set; }
    /// <summary>
    /// Starts as false, so holding the first place at the very first look already counts as a
    /// change.
    /// </summary>
    bool _isFirst;

    public (int Rank, long Score, long BestRival) Play(int minutesADay)
    {
        // Rounds up: 10 minutes make one sitting, 30 make two and 60 make three, which is all that
        // _hours offers.
        var sittings = Sittings((minutesADay + MinutesInASitting - 1) / MinutesInASitting);
        double stagesLeft = 0;
        // Pairs each sitting with the start of the next one, and the last with the moment of the
        // rewards.
        foreach (var (start, next) in sittings.Zip([.. sittings.Skip(1), _run.RewardAt]))
        {
            _now = start;
            // Spreads the stages of all days evenly over the sittings and carries the fraction on.
            // Ten minutes a day over whole days give about 3.33 stages a sitting: 3 are played and
            // 0.33 is left for the next.
            stagesLeft += (double)minutesADay / MinutesForAStage / sittings.Count * DaysOfPlay;
            stagesLeft -= Sit((int)stagesLeft);
            _sideGame.Leave((int)((next - _now) / 1000));
        }
        var contest = Contest.Find(CallOf("contest"), _run.Kind)!;
        var ranking = contest.Ranking(_run.RewardAt);
        // Rivals are the entries with player id 0. Max throws when there are none.
        return (
            contest.Rank(_run.RewardAt),
            contest.Score,
            ranking.Where(other => other.PlayerId == 0).Max(other => other.Score)
        );
    }

    int Sit(int stages)
    {
        Ask("contest/start", ("event_ids", (int)_run.Kind));
        LookAtRanking();
        for (var i = 0; i < stages; i++)
        {
            _now += MinutesForAStage * Minute;
            PlayStage(Outcome.All[_luck.Next(Outcome.All.Count)]);
            _sideGame.Play();
            LookAtRanking();
        }
        return stages;
    }

    double DaysOfPlay => (double)(_run.RewardAt - _run.Start) / (24 * Hour);

    /// <summary>
    /// Take picks by preference, evening first, and Order then puts the picked hours in the order
    /// of the day, since Play needs rising times: two a day give noon, then evening. Hours count
    /// from the start of the run.
    /// </summary>
    List<long> Sittings(int eachDay) =>
        [
            .. from day in Enumerable.Range(0, (int)Math.Ceiling(DaysOfPlay))
            from hours in _hours.Take(eachDay).Order()
            let hour = hours.From + (hours.Until - hours.From) * _luck.NextDouble()
            select _run.Start + (long)((24 * day + hour) * Hour),
        ];

    /// <summary>Always a new stage: whoever has cleared all begins again.</summary>
    void PlayStage(Outcome outcome)
    {
        Player.Heart = 5;
        var world = Player.Seasons[ContestSeason.Island];
        if (_stage > _tables.LastStage(ContestSeason.Island))
        {
            _stage = 1;
            world.Stages.Clear();
        }
        world.CurrentStage = _stage;
        var stage = ("season", (object)ContestSeason.Island);
        // Only a win moves on: the call gets the stage just played, and _stage is one higher
        // afterwards. A lost stage is played again.
        if (outcome.IsWon)
            Ask("stageext/attr/set", stage, ("stage", _stage++), ("attr_set", """{"score":"100","star_cnt":"1"}"""));
        else
            Ask("stageext/fail", stage, ("stage_id", _stage), ("attr_set", "{}"));
        if (_sideGame.PointsOf(outcome) is > 0 and var points)
            Ask("contest/score/add", ("score_set", $$"""{"{{(int)_run.Kind}}":{{points}}}"""));
    }

    void LookAtRanking()
    {
        Ask("contest/group", ("event_ids", (int)_run.Kind));
        var isFirst = Contest.Find(CallOf("contest"), _run.Kind)!.Rank(_now) == 1;
        ChangesOfLead += isFirst == _isFirst ? 0 : 1;
        _isFirst = isFirst;
    }

    public void Ask(string api, params (string Name, object Value)[] arguments) =>
        Features.Calls[api](CallOf(api, arguments));

    public Call CallOf(string api, params (string Name, object Value)[] arguments)
    {
        _clock.Latest = _now;
        var texts = arguments.ToDictionary(
            argument => argument.Name,
            argument => Convert.ToString(argument.Value, CultureInfo.InvariantCulture)!
        );
        return new(
            new Entry(api, texts),
            Player,
            new() { PlayerId = Player.Id },
            _tables,
            _players,
            _options,
            _clock,
            _now
        );
    }
}

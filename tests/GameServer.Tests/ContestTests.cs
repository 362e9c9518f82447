/*
 * Tests a contest in which a player competes with rivals that the server plays itself.
 * InitializeAsync writes the tables, starts a server on them, moves the clock to the start of a
 * season and logs the player in, so the tests begin where play begins. From there they move the
 * clock by hand: play lasts 7 days, the time for rewards 3 more, and the next season starts after
 * 14. Clear reports a stage together with its points, and Members, Score, BestScore and MyScore
 * read the answers.
 */
using System.Text.Json;
using GameServer.Content;

namespace GameServer.Tests;

public sealed class ContestTests : IAsyncLifetime
{
    const int Day = 86_400;

    readonly TestServer _world = new();
    LocalServer _server = null!;
    TestClient _client = null!;
    /// <summary>
    /// Goes into play_time, so that one stage result differs from the next. A test that wants to
    /// send the same result again takes one off first.
    /// </summary>
    int _plays;

    /// <summary>
    /// The order matters: the tables have to be there before the server starts, and the server has
    /// to run before it can tell when the next event begins.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        _world.WriteTable(
            "server_event_plan",
            """[{"id":10,"event_id":3,"contest_id":3,"round_days":14,"start":0,"play":604800,"reward":259200,"settings":"race","conn_data_ids":"1,2","etc":"{\"attendance_end_at\":3600}"}]"""
        );
        _world.WriteTable("race", """[{"id":1,"result_reward_group_id":7},{"id":2,"result_reward_group_id":7}]""");
        _world.WriteTable(
            "contest",
            """[{"id":3,"group_member":5,"most_per_stage":900,"rival_gains":"10,20","rival_goes_per_day":"1-8","goods":"1"}]"""
        );
        _world.WriteTable("event_reward", """[{"id":1,"group_id":7,"grade":1,"item_ids":"1:0:50,15:1:4"}]""");
        _world.WriteTable(
            "server_rival",
            """[{"id":1,"event_id":3,"name":"Mochi","name_ko":"모찌","img_url":"{server}/pictures/mochi.png"},{"id":2,"event_id":4,"name":"Coco"}]"""
        );
        _server = await _world.Start();
        MoveTo(_server.NextEvent(EventKind.Running)!.Start);
        _client = TestClient.Of(_server);
        await _client.LogIn();
    }

    public ValueTask DisposeAsync() => _world.DisposeAsync();

    [Fact]
    public async Task The_calendar_reaches_weeks_ahead_on_any_date_and_its_plan_stays_on_the_server()
    {
        _world.Move(5000 * Day);
        var tables = (await _client.LogIn()).At("statics");

        var rows = tables.At("game_event", "data").EnumerateArray().ToList();
        var starts = rows.Select(row => DateTime.Parse(row.At("start_at").GetString()!)).ToList();
        Assert.All(starts, start => Assert.Equal((DayOfWeek.Monday, 0), (start.DayOfWeek, start.Hour)));
        Assert.True(
            starts.Min() < _world.GetUtcNow().DateTime && starts.Max() > _world.GetUtcNow().DateTime.AddDays(27)
        );
        Assert.Distinct(rows.Select(row => row.At("season").GetInt32()));
        // Neighbouring rounds take different entries of conn_data_ids, which is "1,2" here.
        Assert.NotEqual(rows[0].At("conn_data_id").GetString(), rows[1].At("conn_data_id").GetString());
        // The plan's etc has no reward_at; the value is that of the plan's reward column.
        Assert.Equal("""{"attendance_end_at":3600,"reward_at":259200}""", rows[0].At("etc").GetString());
        Assert.False(tables.TryGetProperty("server_event_plan", out _));
    }

    [Fact]
    public async Task Rivals_go_on_while_the_server_is_down_and_stop_when_play_ends()
    {
        var joined = await Call("contest/start");
        // Of the 5 seats one is the player's. The other 4 are called Mochi, the only rival listed
        // for event 3; Coco belongs to event 4.
        Assert.Equal(4, Members(joined, "profile").Count(member => member.Value.At("name").GetString() == "Mochi"));

        _world.Move(3 * Day);
        // Nobody has called for three days and a newly started server answers, so the rivals'
        // points can't come from the memory of the first one.
        _client = TestClient.Of(await _world.Start());
        await _client.LogIn();
        var group = await Call("contest/group");
        Assert.All(Members(group), member => Assert.Equal(0, Score(member.Value) % 5));
        var afterThreeDays = BestScore(group);
        // This makes 7 days, the end of play. The 2 days added next lie within the time for
        // rewards, in which the best score has to stay as it is.
        _world.Move(4 * Day);
        var final = BestScore(await Call("contest/group"));
        _world.Move(2 * Day);

        Assert.InRange(afterThreeDays, 100, 700);
        Assert.InRange(final, afterThreeDays + 1, 1500);
        Assert.Equal(final, BestScore(await Call("contest/group")));
        Assert.Equal("1105", (await Call("contest/reward")).At("error", "code").GetString()); // without a point
    }

    [Fact]
    public async Task Rivals_chase_a_player_who_leads_and_never_fall_back()
    {
        await Call("contest/start");
        // Five clears of 100 put the player at 500. In the end the second highest of the five
        // scores must exceed 400, which takes at least one rival beyond 400.
        for (var stage = 0; stage < 5; stage++)
            await Clear(points: 100);

        Dictionary<string, long> before = [];
        for (var hour = 0; hour < 3 * 24; hour++)
        {
            var now = Members(await Call("contest/group"))
                .ToDictionary(member => member.Name, member => Score(member.Value));
            Assert.All(before, member => Assert.True(now[member.Key] >= member.Value));
            before = now;
            _world.Move(3600);
        }

        // By themselves they would have some 360 points at the most.
        Assert.True(before.Values.Order().ElementAt(3) > 400);
    }

    /// <summary>
    /// Asks Rivals.ScoreAt directly, without a call to the server or a move of the clock, which
    /// makes it cheap to try 300 seeds.
    /// </summary>
    [Fact]
    public void A_rival_ends_a_long_chase_before_it_sits_down_again()
    {
        const long Minute = 60_000;
        var rules = new Row(JsonElement.Parse("""{"rival_gains":"1","rival_goes_per_day":"60-60"}"""));
        var group = new ContestGroup { Size = 10, RivalsStart = Records.StartOf(20_000) };
        group.AddLead(3_000, group.RivalsStart);
        for (group.Seed = 0; group.Seed < 300; group.Seed++)
        {
            // Takes the score once a minute from hour 15 to hour 19, 240 values in all. A go
            // brings 1 point, so a step above 1 would mean several goes within a minute, and one
            // below 0 a lost point.
            var scores = Enumerable
                .Range(15 * 60, 4 * 60)
                .Select(minute => Rivals.ScoreAt(group, 9, rules, rules, group.RivalsStart + minute * Minute).Score)
                .ToList();
            Assert.All(scores.Zip(scores.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0, 1));
        }
    }

    [Fact]
    public async Task Whoever_plays_in_Korean_reads_the_rivals_names_in_Korean()
    {
        // The login in InitializeAsync is already over, so the names have to follow the language
        // at a later call.
        _world.Language = "ko";

        var joined = await Call("contest/start");

        Assert.Equal(4, Members(joined, "profile").Count(member => member.Value.At("name").GetString() == "모찌"));
    }

    [Fact]
    public async Task A_second_player_takes_the_seat_of_a_rival_under_the_same_id()
    {
        var before = Members(await Call("contest/start")).Select(member => member.Name).Order();
        var other = TestClient.Of(_server, "cd34");
        await other.LogIn();
        await other.Call("userprofile/update", ("name", "Ann"));
        await other.Call("contest/start", ("event_ids", "3"));

        var after = Members(await Call("contest/group/profile"), "profile");

        // The same ids as before mean that the newcomer sits on a rival's id and hasn't become a
        // sixth member.
        Assert.Equal(before, after.Select(member => member.Name).Order());
        Assert.Single(after, member => member.Value.At("name").GetString() == "Ann");
        await other.Call("userprofile/update", ("img_visible", "0"));
        after = Members(await Call("contest/group/profile"), "profile");
        Assert.Single(after, member => member.Value.At("name").GetString() == ""); // strangers don't learn it
    }

    [Fact]
    public async Task A_stage_reports_one_bounded_score_also_when_its_result_comes_twice()
    {
        await Call("contest/start");

        Assert.Equal(12, MyScore(await Clear(points: 12)));
        // The next Clear now sends the same play_time as the last one. It counts as the same
        // result, and the score stays at 12.
        _plays--;
        Assert.Equal(12, MyScore(await Clear(points: 12)));
        // Points that come without a stage result add nothing.
        Assert.Equal(12, MyScore(await _client.Call("contest/score/add", ("score_set", """{"3":50}"""))));
        // Of the 100000 points only most_per_stage counts, so the score is 12 + 900 = 912.
        var greedy = await Clear(points: 100_000);
        Assert.Equal(912, MyScore(greedy));
        // The time of day is cut off, so the answer gives away only the date.
        Assert.EndsWith("00:00:00", greedy.At("event_flag", "last_stage_clear").GetString());
    }

    [Fact]
    public async Task The_final_rank_is_paid_once_and_the_next_season_starts_afresh()
    {
        await Call("contest/start");
        for (var stage = 0; stage < 3; stage++)
            await Clear(points: 900);
        Assert.Equal("1105", (await Call("contest/reward")).At("error", "code").GetString());

        // Play is over after 7 days: the 5 points of the next clear are lost, and the reward that
        // was refused with 1105 a moment ago is paid.
        _world.Move(7 * Day);
        Assert.Equal(2700, MyScore(await Clear(points: 5)));
        var paid = await Call("contest/reward");
        // The second request isn't refused but pays nothing more: the letters bring 4 of good 1,
        // as in "15:1:4", and not 8.
        var again = await Call("contest/reward");

        Assert.Equal("1:0:50,15:1:4", paid.At("reward_list")[0].At("item_ids").GetString());
        Assert.Equal("1", again.At("contest_info_set", "3", "reward_received").GetString());
        var letters = again.At("message_set").EnumerateObject().Select(letter => letter.Name);
        var taken = await _client.Call("message/accept", ("msg_id", string.Join(',', letters)));
        Assert.Equal(150, taken.At("user_attr", "cash").GetInt32());
        Assert.Equal("4", taken.At("contest_item_set", "1", "count").GetString());

        // With these 7 days the round of 14 is full, and the new season starts without the old
        // points and goods.
        _world.Move(7 * Day);
        var next = await Call("contest/start");
        Assert.Equal(0, MyScore(next));
        Assert.Equal("0", next.At("contest_item_set", "1", "count").GetString());
    }

    [Fact]
    public async Task A_group_takes_five_players_who_come_within_thirty_hours_and_later_rivals_have_a_start()
    {
        async Task<string> GroupOf(int player)
        {
            var client = TestClient.Of(_server, $"device{player}");
            await client.LogIn();
            var joined = await client.Call("contest/start", ("event_ids", "3"));
            // The player has just joined without a point, so a best score other than 0 must be a
            // rival's.
            if (player == 7)
                Assert.NotEqual(0, BestScore(joined));
            return joined.At("contest_info_set", "3", "group_id").GetString()!;
        }
        var groups = new List<string>();
        for (var player = 1; player <= 6; player++)
            groups.Add(await GroupOf(player));
        // The first five players fill a group and the sixth opens another. That one still has
        // seats, but after 31 hours it is closed to newcomers, so the seventh opens a third.
        _world.Move(31 * 3600);
        groups.Add(await GroupOf(7));

        Assert.Equal([5, 1, 1], groups.CountBy(group => group).Select(group => group.Value));
    }

    [Fact]
    public async Task Of_equal_scores_the_earlier_ranks_higher()
    {
        await Call("contest/start");
        var other = TestClient.Of(_server, "cd34");
        await other.LogIn();
        await other.Call("contest/start", ("event_ids", "3"));
        await Clear(other, points: 800);
        _world.Move(60);
        await Clear(points: 800);
        _world.Move(60);
        // A clear worth 0 points must not make the other player's 800 count as reached later;
        // otherwise the rank below would be 1.
        await Clear(other, points: 0);

        Assert.Equal("2", (await Call("contest")).At("contest_info_set", "3", "rank").GetString());
    }

    [Fact]
    public async Task Nobody_joins_in_the_last_hour_of_play()
    {
        // Leaves 3599 seconds of play, one less than an hour.
        _world.Move(7 * Day - 3599);

        Assert.Equal("1130", (await Call("contest/start")).At("error", "code").GetString());
    }

    void MoveTo(DateTimeOffset time) => _world.Move((int)(time - _world.GetUtcNow()).TotalSeconds);

    Task<JsonElement> Call(string api) => _client.Call(api, ("event_ids", "3"));

    Task<JsonElement> Clear(int points) => Clear(_client, points);

    /// <summary>
    /// Sends the stage result and its points in one batch, the result first, since points count
    /// only along with a result.
    /// </summary>
    Task<JsonElement> Clear(TestClient client, int points) =>
        client.Batch(
            client.Entry(
                "stageext/attr/set",
                ("season", 1),
                ("stage", 1),
                ("attr_set", $$"""{"score":"100","star_cnt":"1","play_time":"{{++_plays}}"}""")
            ),
            client.Entry("contest/score/add", ("score_set", $$"""{"3":{{points}}}"""))
        );

    /// <summary>
    /// The record names the part of the answer to read: "member" holds the scores, "profile" the
    /// names.
    /// </summary>
    static List<JsonProperty> Members(JsonElement answer, string record = "member") =>
        [.. answer.At($"contest_{record}_set_set", "3").EnumerateObject()];

    static long Score(JsonElement member) => long.Parse(member.At("score").GetString()!);

    static long BestScore(JsonElement answer) => Members(answer).Max(member => Score(member.Value));

    long MyScore(JsonElement answer) => Score(answer.At("contest_member_set_set", "3", _client.UserId));
}

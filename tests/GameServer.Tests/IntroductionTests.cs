/*
 * Tests which events a player finds in the calendar, depending on the stage reached and on how
 * long the player was away. InitializeAsync sets up three events that are on together and moves
 * the clock to a minute after their start. The tests then go on stage by stage with Clear, or jump
 * with SkipTo, and KindsOn turns an answer into the ids of the events that are on. A test with
 * other tables writes them first and then starts a new server.
 */
using System.Text.Json;

namespace GameServer.Tests;

/// <summary>A race from stage 3 on, a shop from stage 4 on and free hearts for everybody, all at the same time.</summary>
public sealed class IntroductionTests : IAsyncLifetime
{
    const int Day = 86_400;

    readonly TestServer _world = new() { AllowsSkipping = true };
    TestClient _client = null!;
    int _plays;

    public async ValueTask InitializeAsync()
    {
        _world.WriteTable(
            "server_event_plan",
            $$"""
            [{"id":10,"event_id":3,"contest_id":3,"from_stage":3,"round_days":14,"start":0,"play":604800,"reward":259200,"settings":"race","conn_data_ids":"1","etc":"{}"},
             {{AlmostAllRound(1101, fromStage: 4)}},{{AlmostAllRound(2001, fromStage: 0)}}]
            """
        );
        _world.WriteTable("race", """[{"id":1,"result_reward_group_id":7}]""");
        _world.WriteTable("contest", """[{"id":3,"group_member":5,"rival_gains":"10","rival_goes_per_day":"1-8"}]""");
        _world.WriteTable(
            "systems",
            """[{"key":"sleep_user_interval","value":"10080"},{"key":"heart_max","value":"99"}]"""
        );
        var server = await _world.Start();
        MoveTo(server.NextEvent(EventKind.Running)!.Start);
        _client = TestClient.Of(server);
    }

    public ValueTask DisposeAsync() => _world.DisposeAsync();

    [Fact]
    public async Task A_new_player_meets_one_event_after_the_other_and_has_the_whole_calendar_at_the_end()
    {
        Assert.Equal("2001", KindsOn(await _client.LogIn()));
        // The race opens at stage 3; before that, joining is refused although its season has
        // begun.
        Assert.Equal("1130", (await JoinRace()).At("error", "code").GetString());
        Assert.Equal("", KindsOn(await Clear(1)));

        // Clearing stage 2 puts the player on stage 3, the race's from_stage. Clear(1) brought no
        // calendar, because nothing new opened.
        Assert.Equal("3 2001", KindsOn(await Clear(2)));
        // The same request sent again has to bring the calendar again, as the player may have
        // missed the first answer.
        Assert.Equal("3 2001", KindsOn(await _client.Send(_client.Last.Path, _client.Last.Body)));
        await JoinRace();

        var all = await Clear(3);
        Assert.Equal("3 1101 2001", KindsOn(all));
        Assert.Equal(3 * 5, Rows(all).Count); // of all rounds that a client knows
        Assert.Equal("", KindsOn(await Clear(4)));
    }

    [Theory]
    [InlineData(1, "1101 1102")]
    [InlineData(3, "1101 1102 1103")] // the last one of a beginner
    public async Task What_begins_later_comes_one_by_one_too_until_the_last_stage_is_passed(int stage, string kinds)
    {
        _world.WriteTable("server_event_plan", Shops);
        const int ToNextRound = 600;
        // The clock already stands a minute after the start, so this is 1209060 seconds into the
        // round. The shops closed at 1206000, so none is on during the login and the first clear.
        _world.Move(14 * Day - ToNextRound);
        _client = TestClient.Of(await _world.Start());
        await _client.LogIn();
        Assert.Equal("", KindsOn(await Clear(1)));

        _world.Move(ToNextRound);
        // The player is now on stage 3 and has reached the from_stage of all three shops, yet only
        // the first one shows. The next clear adds one more, or both if it is that of stage 3.
        Assert.Equal("1101", KindsOn(await Clear(2)));
        Assert.Equal(kinds, KindsOn(await Clear(stage)));
    }

    [Fact]
    public async Task Who_comes_back_after_a_long_absence_finds_their_race_and_then_meets_the_others_again()
    {
        await _client.LogIn();
        Assert.Equal("3 1101 2001", KindsOn(await SkipTo(30)));
        await JoinRace();

        // After 8 days the race's play is over, but its time for rewards runs until day 10, so the
        // race that the player joined is still listed. The shop has to wait for the next clear.
        _world.Move(8 * Day);
        Assert.Equal("3 2001", KindsOn(await _client.LogIn()));
        Assert.Equal("3 1101 2001", KindsOn(await Clear(1)));
        Assert.Equal("", KindsOn(await Clear(1)));
    }

    [Fact]
    public async Task Who_comes_back_meets_no_more_at_once_for_a_beginners_last_stage_in_the_other_world()
    {
        _world.WriteTable("server_event_plan", Shops);
        _client = TestClient.Of(await _world.Start());
        await _client.LogIn();
        await SkipTo(30);
        // Puts the player on stage 3 of season 2, so that the clear below is the one that brings a
        // beginner all the shops. Here it must bring only the first, as the player is far ahead in
        // season 1.
        await SkipTo(3, season: 2);

        _world.Move(8 * Day);
        Assert.Equal("", KindsOn(await _client.LogIn()));
        Assert.Equal("1101", KindsOn(await Clear(3, season: 2)));
    }

    [Fact]
    public async Task Each_of_two_players_gets_their_own_calendar()
    {
        await _client.LogIn();
        await Clear(1);
        await Clear(2);
        // Keeps the request that brought the race, to send it again after another player has
        // logged in.
        var form = _client.Last;
        await TestClient.Of(await _world.Start(), "cd34").LogIn();

        // The client is new and hasn't logged in, and the server has been started anew. The
        // repeated request still has to bring the first player's calendar, not that of the player
        // who came last.
        Assert.Equal("3 2001", KindsOn(await TestClient.Of(await _world.Start()).Send(form.Path, form.Body)));
    }

    [Fact]
    public async Task A_contest_is_news_on_its_first_day_for_who_has_met_it_and_not_joined()
    {
        // The first notice hangs on the race, the second on no event. The second one is therefore
        // the 1 that remains in the counts below.
        _world.WriteTable("server_notice", """[{"id":1,"event_id":3},{"id":2,"start_at":"2020-01-01"}]""");
        var server = await _world.Start();
        var (anna, ben) = (TestClient.Of(server, "a"), TestClient.Of(server, "b"));
        Assert.Equal((1, 1), (await CountNotices(anna), await CountNotices(ben)));

        // SkipTo and JoinRace act for whoever _client is, so the order of the players decides who
        // joins afterwards.
        foreach (var player in (TestClient[])[anna, ben])
        {
            _client = player;
            await SkipTo(30);
        }
        Assert.Equal((2, 2), (await CountNotices(anna), await CountNotices(ben)));

        await JoinRace(); // ben
        Assert.Equal((2, 1), (await CountNotices(anna), await CountNotices(ben)));
        // Anna hasn't joined, but the race's first day is over, and its notice goes.
        _world.Move(Day);
        Assert.Equal(1, await CountNotices(anna));

        static async Task<int> CountNotices(TestClient player) =>
            (await player.LogIn()).At("statics", "notice", "data").GetArrayLength();
    }

    /// <summary>Three shops, which open with the first three stages.</summary>
    static string Shops =>
        $"[{string.Join(',', Enumerable.Range(1, 3).Select(number => AlmostAllRound(1100 + number, fromStage: number)))}]";

    /// <summary>
    /// Play lasts 1206000 of the round's 1209600 seconds, which leaves an hour's gap before the
    /// next round.
    /// </summary>
    static string AlmostAllRound(int kind, int fromStage) =>
        $$"""{"id":{{kind}},"event_id":{{kind}},"from_stage":{{fromStage}},"round_days":14,"start":0,"play":1206000,"conn_data_ids":"","etc":"{}"}""";

    /// <summary>
    /// The extra minute puts the clock safely past the start, not right on it.
    /// </summary>
    void MoveTo(DateTimeOffset time) => _world.Move((int)(time - _world.GetUtcNow()).TotalSeconds + 60);

    Task<JsonElement> JoinRace() => _client.Call("contest/start", ("event_ids", "3"));

    /// <summary>
    /// Jumps without clearing anything, which takes force and a server that allows skipping. There
    /// are 20 stages to an episode: stage 30 gives 29 / 20 + 1 = 2.
    /// </summary>
    Task<JsonElement> SkipTo(int stage, int season = 1) =>
        _client.Call(
            "stageext/info/set",
            ("season", season),
            ("stage", stage),
            ("episode", (stage - 1) / 20 + 1),
            ("force", "true")
        );

    /// <summary>
    /// Reports the stage as cleared and moves on to the next in one batch. Clear(2) therefore
    /// leaves the player on stage 3, and that is the number to hold against from_stage.
    /// </summary>
    Task<JsonElement> Clear(int stage, int season = 1) =>
        _client.Batch(
            _client.Entry(
                "stageext/attr/set",
                ("season", season),
                ("stage", stage),
                ("attr_set", $$"""{"score":"100","star_cnt":"1","play_time":"{{++_plays}}"}""")
            ),
            _client.Entry(
                "stageext/info/set",
                ("season", season),
                ("stage", stage + 1),
                ("episode", 1),
                ("force", false)
            )
        );

    static List<JsonElement> Rows(JsonElement answer) =>
        answer.TryGetProperty("statics", out var tables) && tables.TryGetProperty("game_event", out var events)
            ? [.. events.At("data").EnumerateArray()]
            : [];

    /// <summary>The kinds of the events that the answer lists as being on now; empty when it brings no calendar.</summary>
    string KindsOn(JsonElement answer)
    {
        // The calendar's dates run nine hours ahead of UTC, so the clock is moved to the same time
        // before they are compared.
        var now = _world.GetUtcNow().AddHours(9).DateTime;
        return string.Join(
            ' ',
            Rows(answer)
                .Where(row => Date(row, "start_at") <= now && now <= Date(row, "end_at"))
                .Select(row => row.At("event_id").GetInt32())
                .Order()
        );
    }

    static DateTime Date(JsonElement row, string column) => DateTime.Parse(row.At(column).GetString()!);
}

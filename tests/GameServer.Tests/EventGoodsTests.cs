/*
 * Plays four contests at once and checks how many goods each call brings. InitializeAsync writes
 * the tables and stops the clock a minute before the season, so that a test can also play too
 * early. Gained makes a call, fetches the goods held and returns what was added since the last
 * time, in the order of Goods; Play does this for a stage.
 */
namespace GameServer.Tests;

/// <summary>What days and stages bring in the contests that are played with goods. All four are on at once, and every reason has a number of its own.</summary>
public sealed class EventGoodsTests : IAsyncLifetime
{
    const string Contests = "4,6,7,8";
    const int Hour = 3600;

    /// <summary>Lures, eggs, dice and juice.</summary>
    static readonly string[] Goods = ["1", "101", "2", "5"];

    readonly TestServer _world = new();
    TestClient _client = null!;
    /// <summary>
    /// The counts after the last Gained, in the order of Goods. Goods won by a call outside Gained
    /// would show up in the next result.
    /// </summary>
    int[] _held = [0, 0, 0, 0];
    int _plays;

    public async ValueTask InitializeAsync()
    {
        string[] settings = ["fishing_event", "bakery_event", "wonderland_event", "candy_factory_event"];
        // Pairs ids and settings by position: 4 with fishing, 6 with bakery, 7 with wonderland and
        // 8 with the candy factory. The two lists must keep the same order.
        var plan = Contests
            .Split(',')
            .Zip(settings)
            .Select(line =>
                $$"""{"id":{{line.First}},"event_id":{{line.First}},"contest_id":{{line.First}},"round_days":14,"start":0,"play":604800,"reward":3600,"settings":"{{line.Second}}","conn_data_ids":"1","etc":"{}"}"""
            );
        _world.WriteTable("server_event_plan", $"[{string.Join(',', plan)}]");
        _world.WriteTable(
            "contest",
            $"[{string.Join(',', Contests.Split(',').Select(id => $$"""{"id":{{id}},"group_member":1}"""))}]"
        );
        _world.WriteTable(
            "fishing_event",
            """[{"id":1,"pond_fish_max":9,"event_start_lure":1000,"login_lure":100,"first_clear_lure":7,"clear_lure":5,"fail_lure":3}]"""
        );
        _world.WriteTable(
            "bakery_event",
            """[{"id":1,"attend_reward":"15:101:100","first_stage_clear_reward":"15:101:7","stage_clear_reward":"15:101:5","stage_fail_reward":"15:101:3"}]"""
        );
        _world.WriteTable(
            "wonderland_event",
            """[{"id":1,"init_dice":1000,"login_dice":100,"first_clear_dice":7,"re_clear_dice":5,"fail_dice":3}]"""
        );
        _world.WriteTable("wonderland_board", """[{"id":1,"board_id":1,"index":1,"type":4,"sub":"10"}]""");
        _world.WriteTable(
            "candy_factory_event",
            """[{"id":1,"init_juice":1000,"login_juice":100,"first_clear_juice":7,"clear_juice":5,"fail_juice":3}]"""
        );
        var server = await _world.Start();
        // The 60 seconds that are left out here are made up for in the test, after its first
        // clear.
        _world.Move((int)(server.NextEvent(EventKind.Fishing)!.Start - _world.GetUtcNow()).TotalSeconds - 60);
        _client = TestClient.Of(server);
        await _client.LogIn();
    }

    public ValueTask DisposeAsync() => _world.DisposeAsync();

    [Fact]
    public async Task A_stage_brings_goods_by_how_it_ended_and_the_first_clear_of_a_day_twice_the_lures()
    {
        await Play(1); // a clear before the season is none of its first day
        _world.Move(60);
        // Lures and dice come as 1000 for the start and 100 for the day. The bakery's table has no
        // gift for the start, so there are 100 eggs, and juice brings its 1000 without the 100 of
        // the first day.
        Assert.Equal("1100, 100, 1100, 1000", await Gained("contest/start"));

        // The first clear of stage 2 is worth 7, and the lures are doubled as it is also the first
        // clear of the day. The next clear brings 5 and a failure 3.
        Assert.Equal("14, 7, 7, 7", await Play(2));
        Assert.Equal("5, 5, 5, 5", await Play(2));
        Assert.Equal("3, 3, 3, 3", await Play(2, isCleared: false));

        _world.Move(24 * Hour);
        // Any of the contest's calls may bring the gift of a new day, here contest/group, but the
        // second call on that day adds nothing.
        Assert.Equal("100, 100, 100, 100", await Gained("contest/group"));
        Assert.Equal("0, 0, 0, 0", await Gained("contest/group"));
        _world.Move(9 * Hour);
        // Stage 2 was cleared the day before, so it is worth 5 and no longer 7, but as the day's
        // first clear it still doubles the lures to 10.
        Assert.Equal("10, 5, 5, 5", await Play(2));
    }

    Task<string> Play(int stage, bool isCleared = true) =>
        Gained(
            isCleared ? "stageext/attr/set" : "stageext/fail",
            ("season", 1),
            (isCleared ? "stage" : "stage_id", stage),
            ("attr_set", $$"""{"score":"100","star_cnt":"1","play_time":"{{++_plays}}"}""")
        );

    /// <summary>What a call has added to each of the goods.</summary>
    async Task<string> Gained(string api, params (string Key, object? Value)[] args)
    {
        await _client.Call(api, [.. args, ("event_ids", Contests)]);
        var held = (await _client.Call("contest/item")).At("contest_item_set");
        // A good that the answer doesn't list counts as 0.
        int[] now =
        [
            .. Goods.Select(id => held.TryGetProperty(id, out var good) ? int.Parse(good.At("count").GetString()!) : 0),
        ];
        var before = _held;
        _held = now;
        return string.Join(", ", now.Zip(before, (count, earlier) => count - earlier));
    }
}

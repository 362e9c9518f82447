namespace GameServer.Tests;

/// <summary>The contests that are played with goods. All four are on at once, and every reason to get some has a number of its own.</summary>
public sealed class SideGameTests : IAsyncLifetime
{
    const string Contests = "4,6,7,8";
    const int Hour = 3600;

    /// <summary>Lures, eggs, dice and juice.</summary>
    static readonly string[] Goods = ["1", "101", "2", "5"];

    readonly TestServer _world = new() { AllowsSkipping = true };
    TestClient _client = null!;
    int[] _held = [0, 0, 0, 0];
    int _plays;

    public async ValueTask InitializeAsync()
    {
        string[] settings = ["fishing_event", "bakery_event", "wonderland_event", "candy_factory_event"];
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
        WriteBakery(perfectPercent: 0);
        _world.WriteTable(
            "wonderland_event",
            """[{"id":1,"init_dice":1000,"login_dice":100,"first_clear_dice":7,"re_clear_dice":5,"fail_dice":3,"roulette_ruby":10}]"""
        );
        _world.WriteTable(
            "wonderland_board",
            """[{"id":1,"board_id":1,"index":1,"type":3,"sub":"49"},{"id":5,"board_id":1,"index":2,"type":4,"sub":"100"},{"id":6,"board_id":1,"index":3,"type":6,"sub":""},{"id":7,"board_id":1,"index":7,"type":4,"sub":"-20"},{"id":8,"board_id":1,"index":4,"type":5,"sub":"3"},{"id":9,"board_id":1,"index":5,"type":4,"sub":"-500"},{"id":10,"board_id":1,"index":16,"type":4,"sub":"7"},{"id":2,"board_id":1,"index":9,"type":4,"sub":"10"},{"id":4,"board_id":1,"index":50,"type":2,"sub":""},{"id":11,"board_id":1,"index":11,"type":4,"sub":"20"},{"id":3,"board_id":2,"index":9,"type":4,"sub":"99"}]"""
        );
        _world.WriteTable("wonderland_card", """[{"id":8,"value":"3"}]""");
        _world.WriteTable(
            "wonderland_mission",
            """[{"id":1,"type":1,"condition":1,"reward":"2:0:1"},{"id":2,"type":1,"condition":1,"reward":"2:0:1"},{"id":11,"type":2,"condition":300,"reward":"2:0:1"},{"id":12,"type":2,"condition":500,"reward":"2:0:1"},{"id":13,"type":2,"condition":1,"reward":"2:0:1"}]"""
        );
        _world.WriteTable("wonderland_roulette", """[{"id":1,"rate":1,"type":2,"reward":"300"}]""");
        _world.WriteTable(
            "bakery_cook_data",
            """[{"id":1,"group_id":1,"material":"15:101:1","cook_duration":0,"reward_hat":100}]"""
        );
        _world.WriteTable(
            "bakery_advanced_reward",
            $"[{string.Join(',', Enumerable.Range(101, 5).Select(id => $$"""{"id":{{id}},"group_id":1,"item_id":{{id}},"range":"1","weight":1}"""))}]"
        );
        _world.WriteTable(
            "candy_factory_event",
            """[{"id":1,"init_juice":1000,"login_juice":100,"first_clear_juice":7,"clear_juice":5,"fail_juice":3,"juice_need":3,"juice_ruby":10,"buy_juice_count":2,"repackaging_ruby":"1:0:1,1:0:4","change_candy_ruby":"1:0:1,1:0:2","clean_time":100,"clean_ruby_max":10}]"""
        );
        _world.WriteTable(
            "candy_factory_candy",
            $"[{string.Join(',', Enumerable.Range(1, 5).Select(id => $$"""{"id":{{id}},"color":"{{id}}","grade":1,"chance":1,"score":10}"""))}]"
        );
        _world.WriteTable(
            "candy_factory_mission",
            """[{"id":1,"type":1,"step":1,"count":10,"item_ids":"2:0:1"},{"id":2,"type":1,"step":2,"count":15,"item_ids":"2:0:1"}]"""
        );
        var server = await _world.Start();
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
        Assert.Equal("1100, 100, 1100, 1000", await Gained("contest/start"));

        Assert.Equal("14, 7, 7, 7", await Play(2));
        Assert.Equal("5, 5, 5, 5", await Play(2));
        Assert.Equal("3, 3, 3, 3", await Play(2, isCleared: false));

        _world.Move(24 * Hour);
        Assert.Equal("100, 100, 100, 100", await Gained("contest/group"));
        Assert.Equal("0, 0, 0, 0", await Gained("contest/group"));
        _world.Move(9 * Hour);
        Assert.Equal("3, 3, 3, 3", await Play(2, isCleared: false));
        Assert.Equal("10, 5, 5, 5", await Play(2));
    }

    [Fact]
    public async Task Who_has_no_new_stage_left_earns_the_most_in_the_last_episode_and_in_the_daily_stages()
    {
        var stages = Enumerable.Range(1, 60).Select(id => $$"""{"id":{{id}},"stage_id":{{id}}}""");
        _world.WriteTable("stage_s2", $"[{string.Join(',', stages)}]");
        _world.WriteTable("daily_stage", """[{"id":1,"stage_num":2,"event_reward_group_id":1}]""");
        _world.WriteTable(
            "event_reward",
            """[{"id":1,"group_id":1,"grade":1,"item_ids":"2:0:1"},{"id":2,"group_id":1,"grade":2,"item_ids":"2:0:1"}]"""
        );
        await StartAgain();
        await _client.Call("stageext/info/set", ("season", 2), ("stage", 61), ("episode", 3), ("force", "true"));
        var daily = (await _client.Call("dailystage")).At("daily_stage_info_set").EnumerateObject();
        var dailyStage = daily.Select(stage => int.Parse(stage.Name)).Min();
        int[] played = [55, dailyStage, dailyStage == 30 ? 31 : 30];
        foreach (var stage in played)
            await Play(stage, world: 2);

        List<string> gains = [];
        foreach (var stage in played)
            gains.Add(await Play(stage, world: 2));
        Assert.Equal(["7, 7, 7, 7", "7, 7, 7, 7", "5, 5, 5, 5"], gains);
    }

    [Theory]
    [InlineData(0, "100 100 100 100 150 100")]
    [InlineData(100, "150 150 150 150 150 150")]
    public async Task A_set_has_four_materials_and_every_fifth_dessert_is_perfect_at_the_latest(int percent, string won)
    {
        WriteBakery(percent);
        await StartAgain();
        var set = (await _client.Call("bakery/material/buy", ("is_free", "true"))).At("reward_list")[0].At("item_ids");
        Assert.Equal(4, set.GetString()!.Split(',').Distinct().Count());

        List<string?> scores = [];
        for (var dessert = 1; dessert <= 6; dessert++)
        {
            await _client.Call("bakery/cook/start", ("oven_id", 0), ("cook_id", 1));
            var served = await _client.Call("bakery/cook/complete", ("oven_id", 0));
            scores.Add(served.At("bakery_cook_result", "score").GetString());
        }
        Assert.Equal(won, string.Join(' ', scores));
    }

    [Fact]
    public async Task The_wheel_at_the_finish_turns_twice_for_free_and_three_times_for_rubies()
    {
        _world.Move(60);
        await _client.Call("contest/start", ("event_ids", Contests));
        foreach (var tile in (int[])[1, 50])
            await _client.Call("wonderland/update/index", ("index", tile));
        List<int> rubies = [];
        for (var spin = 0; spin < 5; spin++)
        {
            await _client.Call("wonderland/roulette", ("is_paid", spin == 0 ? 0 : 1));
            rubies.Add((await _client.Call("userattr")).At("user_attr", "cash").GetInt32());
        }
        Assert.Equal([100, 100, 90, 80, 70], rubies);
        Assert.Equal(
            "1105",
            (await _client.Call("wonderland/roulette", ("is_paid", 1))).At("error", "code").GetString()
        );

        await _client.Call("wonderland/finish");
        List<string> claims = [];
        foreach (var mission in (int[])[1, 2, 11, 12, 13])
            claims.Add(await Outcome("wonderland/mission", ("static_id", mission)));
        Assert.Equal(["70", "1105", "70", "70", "1105"], claims); // each comes on top of those before it

        var garden = await _client.Call("wonderland");
        Assert.Equal("2:1", garden.At("wonderland_info", "board_id").GetString()); // the boards take turns
        Assert.Equal("800", garden.At("contest_member_set_set", "7", _client.UserId, "score").GetString());
    }

    [Theory]
    [InlineData(1, "3", "1500 points, 5000 coins")]
    [InlineData(2, "300", "800 points, 5000 coins")]
    [InlineData(3, "2:0:70", "500 points, 5070 coins")]
    public async Task The_wheel_multiplies_the_points_adds_to_them_or_gives_goods(int type, string reward, string won)
    {
        _world.WriteTable("wonderland_roulette", $$"""[{"id":1,"rate":1,"type":{{type}},"reward":"{{reward}}"}]""");
        await StartAgain();
        foreach (var tile in (int[])[1, 50])
            await _client.Call("wonderland/update/index", ("index", tile));
        await _client.Call("wonderland/roulette", ("is_paid", 0));
        await _client.Call("wonderland/finish");

        var group = (await _client.Call("contest/group", ("event_ids", 7))).At("contest_member_set_set", "7");
        var coins = (await _client.Call("userattr")).At("user_attr", "coin");
        Assert.Equal(won, $"{group.At(_client.UserId, "score")} points, {coins} coins");
    }

    [Fact]
    public async Task No_card_is_dealt_that_leads_to_another_card()
    {
        _world.WriteTable("wonderland_card", """[{"id":1,"value":"1,1,1,1,1,1,1,1,1,3"}]""");
        _world.WriteTable(
            "wonderland_board",
            """[{"id":1,"board_id":1,"index":3,"type":6},{"id":2,"board_id":1,"index":4,"type":6},{"id":3,"board_id":1,"index":9,"type":4,"sub":"1"}]"""
        );
        await StartAgain();
        var thrown = await _client.Call("wonderland/update/index", ("index", 3));
        Assert.Equal("6", thrown.At("wonderland_info", "index").GetString());
    }

    /// <summary>The first throw scores 100 points, the second draws the card.</summary>
    [Theory]
    [InlineData(1, 4, "2 3", "tile 7, 80 points, 2 dice")]
    [InlineData(2, 1, "2 3", "tile 2, 100 points, 2 dice")] // which has been used
    [InlineData(3, 30, "2 3", "tile 3, 130 points, 2 dice")]
    [InlineData(4, 30, "2 3", "tile 3, 70 points, 2 dice")]
    [InlineData(5, 2, "2 3 8 9", "tile 9, 110 points, 3 dice")] // an even way only
    [InlineData(6, 0, "2 3 9", "tile 9, 110 points, 2 dice")] // one more throw is free
    [InlineData(7, 0, "2 3", "tile 50, 600 points, 2 dice")]
    [InlineData(9, 3, "2 3", "tile 3, 300 points, 2 dice")]
    public async Task A_card_of_the_dice_board_does_what_it_says(int card, int value, string tiles, string outcome)
    {
        _world.WriteTable("wonderland_card", $$"""[{"id":{{card}},"value":"{{value}}"}]""");
        await StartAgain();
        var before = await DiceLeft();
        foreach (var tile in tiles.Split(' '))
            await _client.Call("wonderland/update/index", ("index", tile));

        var run = (await _client.Call("wonderland")).At("wonderland_info");
        var thrown = int.Parse(before) - int.Parse(await DiceLeft());
        Assert.Equal(outcome, $"tile {run.At("index")}, {run.At("score")} points, {thrown} dice");

        async Task<string> DiceLeft() =>
            (await _client.Call("contest/item")).At("contest_item_set", "2", "count").GetString()!;
    }

    [Theory]
    [InlineData("2 3 7", "100 100 80")] // the card that trebles points leaves losses as they are
    [InlineData("2 3 9 11", "100 100 130 150")] // and holds for one throw
    [InlineData("2 4 7", "100 300 280")]
    [InlineData("2 5", "100 0")] // nobody has less than nothing
    [InlineData("7 2 9 4 5 17 16 28", "refused 100 refused 300 refused refused 307 refused")] // every third throw has two dice
    public async Task A_walk_over_the_dice_board_scores(string tiles, string scores)
    {
        _world.Move(60);
        await _client.Call("contest/start", ("event_ids", Contests));
        List<string?> heard = [];
        foreach (var tile in tiles.Split(' '))
        {
            var thrown = await _client.Call("wonderland/update/index", ("index", tile));
            heard.Add(
                thrown.TryGetProperty("error", out _) ? "refused" : thrown.At("wonderland_info", "score").GetString()
            );
        }
        Assert.Equal(scores, string.Join(' ', heard));
    }

    [Fact]
    public async Task The_factory_sells_two_makes_a_day_asks_more_for_each_repack_and_adds_up_its_missions()
    {
        const string Batch = "1,2,3,4,5";
        _world.Move(60);
        await _client.Call("contest/start", ("event_ids", Contests));
        async Task<string> Make(int type)
        {
            var made = await Outcome("candyfactory/candy/make", ("type", type), ("candy", Batch));
            await _client.Call("candyfactory/box/add", ("score", 5), ("candy", Batch));
            return made;
        }
        Task<string> Claim(int step) => Outcome("candyfactory/mission/set", ("mission_type", 1), ("step", step));
        Task<string> Repack() =>
            Outcome("candyfactory/box/repack", ("type", 1), ("box", string.Join(',', Enumerable.Repeat(Batch, 5))));

        Assert.Equal(["90", "80", "1003"], [await Make(1), await Make(1), await Make(1)]);
        Assert.Equal(["80", "80", "80"], [await Claim(1), await Make(0), await Make(0)]);
        Assert.Equal("1105", await Claim(2)); // 20 are there, and the first step has used 10
        _world.Move(24 * Hour);
        Assert.Equal(["70", "70"], [await Make(1), await Claim(2)]);
        Assert.Equal(["69", "65", "1003"], [await Repack(), await Repack(), await Repack()]);
    }

    void WriteBakery(int perfectPercent) =>
        _world.WriteTable(
            "bakery_event",
            $$"""[{"id":1,"attend_reward":"15:101:100","first_stage_clear_reward":"15:101:7","stage_clear_reward":"15:101:5","stage_fail_reward":"15:101:3","perfect_ratio":{{perfectPercent}},"perfect_cnt":5,"cook_data_group_id":1,"bakery_advanced_reward_group_id":1}]"""
        );

    /// <summary>With the tables as they are now, and in all contests.</summary>
    async Task StartAgain()
    {
        _world.Move(60);
        _client = TestClient.Of(await _world.Start());
        await _client.LogIn();
        await _client.Call("contest/start", ("event_ids", Contests));
    }

    [Theory]
    [InlineData(1, "90")]
    [InlineData(45, "94")]
    [InlineData(100, "100")] // it has ended by itself
    public async Task After_a_box_the_factory_is_cleaned_and_to_end_that_costs_by_what_is_left(
        int seconds,
        string rubies
    )
    {
        const string Batch = "1,2,3,4,5";
        await StartAgain();
        Task<string> Make() => Outcome("candyfactory/candy/make", ("type", 0), ("candy", Batch));
        for (var batch = 0; batch < 5; batch++)
        {
            await Make();
            await _client.Call("candyfactory/box/add", ("score", 5), ("candy", Batch));
        }
        // The box has three lines in each column, and each adds the score of all candies once more.
        Assert.Equal("100", await Outcome("candyfactory/box/finish", ("score", 25 * 16)));
        Assert.Equal("1003", await Make());

        _world.Move(seconds);
        Assert.Equal([rubies, rubies], [await Outcome("candyfactory/clean"), await Make()]);
    }

    [Fact]
    public async Task Each_batch_and_each_box_begins_again_with_the_first_price()
    {
        const string Batch = "1,2,3,4,5",
            Changed = "1,2,3,4,4";
        await StartAgain();
        Task<string> Change(string candy) => Outcome("candyfactory/candy/remake", ("type", 1), ("candy", candy));
        Task<string> Repack() =>
            Outcome("candyfactory/box/repack", ("type", 1), ("box", string.Join(',', Enumerable.Repeat(Batch, 5))));

        List<string> rubies = [];
        for (var batch = 1; batch <= 10; batch++)
        {
            await Outcome("candyfactory/candy/make", ("type", 0), ("candy", Batch));
            rubies.AddRange([await Change(Changed), await Change(Batch), await Change(Changed)]);
            await _client.Call("candyfactory/box/add", ("score", 5), ("candy", Batch));
            if (batch % 5 != 0)
                continue;
            rubies.AddRange([await Repack(), await Repack(), await Repack()]);
            await _client.Call("candyfactory/box/finish", ("score", 25 * 16));
            _world.Move(100);
        }
        const string Refused = "1003";
        Assert.Equal(
            [
                .. (string[])["99", "97", Refused, "96", "94", Refused, "93", "91", Refused],
                .. (string[])["90", "88", Refused, "87", "85", Refused, "84", "80", Refused],
                .. (string[])["79", "77", Refused, "76", "74", Refused, "73", "71", Refused],
                .. (string[])["70", "68", Refused, "67", "65", Refused, "64", "60", Refused],
            ],
            rubies
        );
    }

    /// <summary>The rubies that are left after a call, or the code of its refusal.</summary>
    async Task<string> Outcome(string api, params (string Key, object? Value)[] args)
    {
        var answer = await _client.Call(api, args);
        return answer.TryGetProperty("error", out var error)
            ? error.At("code").GetString()!
            : (await _client.Call("userattr")).At("user_attr", "cash").ToString();
    }

    Task<string> Play(int stage, bool isCleared = true, int world = 1) =>
        Gained(
            isCleared ? "stageext/attr/set" : "stageext/fail",
            ("season", world),
            (isCleared ? "stage" : "stage_id", stage),
            ("attr_set", $$"""{"score":"100","star_cnt":"1","play_time":"{{++_plays}}"}""")
        );

    /// <summary>What a call has added to each of the goods.</summary>
    async Task<string> Gained(string api, params (string Key, object? Value)[] args)
    {
        await _client.Call(api, [.. args, ("event_ids", Contests)]);
        var held = (await _client.Call("contest/item")).At("contest_item_set");
        int[] now =
        [
            .. Goods.Select(id => held.TryGetProperty(id, out var good) ? int.Parse(good.At("count").GetString()!) : 0),
        ];
        var before = _held;
        _held = now;
        return string.Join(", ", now.Zip(before, (count, earlier) => count - earlier));
    }
}

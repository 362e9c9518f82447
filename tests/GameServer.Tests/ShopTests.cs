using System.Text.Json;

namespace GameServer.Tests;

public class ShopTests
{
    /// <summary>The test content sells 2 of item 11 for 30 rubies, a continue for 100 coins, and 30 minutes of hearts for 10 coins.</summary>
    [Theory]
    [InlineData(1, 3, "cash 10, coin 5000, item 9")]
    [InlineData(1, 4, "error 1101")]
    [InlineData(2, 1, "cash 100, coin 4900, item 3")]
    [InlineData(2, 51, "error 1102")]
    [InlineData(4, 1, "cash 100, coin 4900, item 3")]
    [InlineData(3, 2, "cash 100, coin 4980, item 3, hearts free for 60 minutes")]
    [InlineData(5, 1, "error 1003")] // it comes with a payment only
    [InlineData(9, 1, "error 1003")]
    [InlineData(1, -5, "error 1003")]
    public async Task A_package_costs_its_price(int package, int count, string outcome)
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var answer = await client.Call("payment/package", ("package_id", package), ("count", count));
        if (answer.TryGetProperty("error", out var error))
        {
            Assert.Equal(outcome, $"error {error.At("code")}");
            return;
        }
        answer = await client.LogIn();
        var result =
            $"cash {answer.At("user_attr", "cash")}, coin {answer.At("user_attr", "coin")}, item {answer.At("item_set", "11", "count")}";
        if (answer.At("item_set").TryGetProperty("26", out var hearts))
            result +=
                $", hearts free for {(hearts.At("expire_at").GetInt64() - test.GetUtcNow().ToUnixTimeMilliseconds()) / 60_000} minutes";
        Assert.Equal(outcome, result);
    }

    [Fact]
    public async Task A_payment_is_credited_once()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "payment",
            """[{"id":7,"market_item_id":"ruby.80","count":80,"won":3900},{"id":8,"market_item_id":"ruby.900","count":900,"won":39000}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var ticket = (await client.Call("payment/cash/ticket", ("payment_id", 8), ("gift_target_id", "")))
            .At("payment_ticket")
            .GetString()!;
        Assert.Equal("1003", (await Accept("ruby.80")).At("error", "code").GetString());
        for (var i = 0; i < 2; i++) // the answer to the first may have been lost
        {
            var player = (await Accept("ruby.900")).At("user_attr");
            Assert.Equal(
                (1000, "1", "39000"),
                (player.At("cash").GetInt32(), player.At("pay_count").GetString(), player.At("pay_total").GetString())
            );
        }

        Task<JsonElement> Accept(string product) =>
            client.Call(
                "payment/cash/accept",
                ("payment_ticket", ticket),
                ("purchase_data", $$"""{"tid":"1","signature":"","signedData":"{\"productId\":\"{{product}}\"}"}""")
            );
    }

    [Fact]
    public async Task A_code_pays_once_until_the_end_of_its_last_day()
    {
        await using var test = new TestServer(); // it is nine o'clock on New Year's Day in Korea
        test.WriteTable(
            "server_coupon",
            """[{"id":1,"code":"toys","item_ids":"2:0:1","end_at":"2026-01-01"},{"id":2,"code":"more","item_ids":"2:0:1","end_at":"2026-01-01"}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        async Task<string> Use(string code) =>
            (await client.Call("coupon/use", ("coupon_code", code))).At("coupon_result", "result").GetString()!;

        Assert.Equal("200", await Use(" TOYS "));
        Assert.Equal("502", await Use("toys"));
        test.Move(15 * 3600);
        Assert.Equal("503", await Use("more"));
        Assert.Equal("400", await Use("none"));
    }

    [Fact]
    public async Task Goods_with_a_range_come_in_each_of_its_numbers()
    {
        await using var test = new TestServer();
        test.WriteTable("item_package", """[{"id":1,"category":11,"item_ids":"3:11:1-2","cash":1}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        List<int> held = [3];
        for (var purchase = 0; purchase < 40; purchase++)
        {
            var bought = await client.Call("payment/package", ("package_id", 1));
            held.Add(bought.At("item_set", "11", "count").GetInt32());
        }
        Assert.Equal([1, 2], held.Zip(held.Skip(1), (before, after) => after - before).Distinct().Order());
    }

    [Fact]
    public async Task A_second_box_costs_less_and_its_booster_takes_the_place_of_the_first()
    {
        await using var test = new TestServer();
        test.WriteTable("roulette_reward", """[{"id":1,"event_id":5,"rate":1,"item_ids":"3:12:1"}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        foreach (var (holdsOne, coins) in new[] { (1, 3500), (1, 2700), (0, 1200) })
        {
            var answer = await client.Call(
                "zvroulette/pick",
                ("event_id", 5),
                ("condition", $$"""{"last_item":{{holdsOne}}}""")
            );
            Assert.Equal(coins, answer.At("user_attr", "coin").GetInt32());
            Assert.Equal(1, answer.At("item_set", "12", "count").GetInt32());
        }
    }

    [Fact]
    public async Task A_second_endless_heart_begins_when_the_first_ends()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        await client.Call("payment/package", ("package_id", 3));
        var answer = await client.Call("payment/package", ("package_id", 3));
        Assert.Equal(
            test.GetUtcNow().AddMinutes(60).ToUnixTimeMilliseconds(),
            answer.At("item_set", "26", "expire_at").GetInt64()
        );
    }

    [Fact]
    public async Task A_video_without_goods_pays_for_one_roll()
    {
        await using var test = new TestServer();
        test.WriteTable("ads_placement", """[{"id":1,"placement":3,"view_per_day":9}]""");
        test.WriteTable(
            "server_event_plan",
            """[{"id":1,"event_id":10003,"round_days":14,"start":0,"play":1209600,"conn_data_ids":"7","etc":"{}"}]"""
        );
        test.WriteTable("roulette_reward", """[{"id":1,"event_id":7,"rate":1,"item_ids":"2:0:1"}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        Task<System.Text.Json.JsonElement> Roll() =>
            client.Call("zvroulette/pick", ("event_id", 7), ("condition", """{"cnt":999}"""));

        await client.Call("ads/reward", ("placement", 3));
        Assert.Equal(5001, (await Roll()).At("user_attr", "coin").GetInt32());
        Assert.Equal("1105", (await Roll()).At("error", "code").GetString());
    }

    [Fact]
    public async Task Each_new_and_each_daily_stage_brings_one_ticket_for_one_roll()
    {
        await using var test = new TestServer { AllowsSkipping = true };
        test.WriteTable(
            "server_event_plan",
            """[{"id":1,"event_id":10003,"round_days":14,"start":0,"play":1209600,"conn_data_ids":"7","etc":"{}"}]"""
        );
        test.WriteTable("roulette_reward", """[{"id":1,"event_id":7,"rate":1,"item_ids":"1:0:1"}]""");
        test.WriteTable("stage_s2", """[{"id":1,"stage_id":21}]""");
        test.WriteTable("daily_stage", """[{"id":1,"stage_num":1,"event_reward_group_id":1}]""");
        test.WriteTable("event_reward", """[{"id":1,"group_id":1,"grade":1,"item_ids":"2:0:1"}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        await client.Call("stageext/info/set", ("season", 2), ("stage", 22), ("episode", 2), ("force", "true"));

        await ClearTwice();
        Assert.Equal(101, (await Roll()).At("user_attr", "cash").GetInt32());
        Assert.Equal("1103", (await Roll()).At("error", "code").GetString());

        await client.Call("dailystage");
        await ClearTwice();
        Assert.Equal(102, (await Roll()).At("user_attr", "cash").GetInt32());
        Assert.Equal("1103", (await Roll()).At("error", "code").GetString());

        async Task ClearTwice()
        {
            for (var stars = 1; stars <= 2; stars++)
                await client.Call(
                    "stageext/attr/set",
                    ("season", 2),
                    ("stage", 21),
                    ("attr_set", $$"""{"score":"100","star_cnt":"{{stars}}"}""")
                );
        }

        Task<JsonElement> Roll() => client.Call("zvroulette/pick", ("event_id", 7), ("condition", """{"cnt":1}"""));
    }

    [Fact]
    public async Task Adverts_pay_so_often_a_day()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "ads_placement",
            """[{"id":1,"placement":4,"reward":"2:0:50","view_per_day":1},{"id":2,"placement":100,"type":2,"view_per_day":9}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        Assert.Equal(
            "ads/rwd/4",
            (await client.Call("ads/reward", ("placement", 4))).At("reward_list")[0].At("reason").GetString()
        );
        Assert.Equal("1105", (await client.Call("ads/reward", ("placement", 4))).At("error", "code").GetString());
        Assert.Equal("1003", (await client.Call("ads/reward", ("placement", 100))).At("error", "code").GetString()); // no video
        test.Move(86_400);
        Assert.Equal(0, (await client.Call("ads")).At("ads_info_set", "4", "view").GetInt32());
        Assert.Equal(5100, (await client.Call("ads/reward", ("placement", 4))).At("user_attr", "coin").GetInt32());
    }
}

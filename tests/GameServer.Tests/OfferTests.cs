/*
 * Checks offers that depend on an event, a coupon or a letter: when they are on sale, what they
 * pay and when they are used up. A test writes its own linked tables before it starts the server,
 * then logs in one client and watches balances, letters and refusals. The static Buy goes through
 * a cash payment in two steps, first a ticket and then its receipt, and tells by the ticket
 * whether the product was on sale.
 */
using System.Text.Json;

namespace GameServer.Tests;

public class OfferTests
{
    /// <summary>The mine pays 1, 10 and 100 rubies, for three days and the nine hours by which the client's clock is ahead.</summary>
    [Theory]
    [InlineData(80, 111)]
    [InlineData(82, 11)]
    public async Task A_ruby_mine_pays_a_step_for_each_new_stage_until_its_time_is_over(int hoursToThird, int rubies)
    {
        await using var test = new TestServer();
        // The event plays for 1209600 seconds, which is the whole fourteen days of its round, so
        // it is the mine's own three days that run out here. Those days and the nine hours make 81
        // hours, between the 80 and 82 of the two cases.
        test.WriteTable(
            "server_event_plan",
            """[{"id":1,"event_id":1008,"round_days":14,"start":0,"play":1209600,"settings":"ruby_mine","conn_data_ids":"1","etc":"{\"expire_day\":3}"}]"""
        );
        // Group 5 leads to the three rewards below and standard 70 to the payment, so these
        // numbers have to agree across the tables.
        test.WriteTable(
            "ruby_mine",
            """[{"id":1,"conn_id":1,"offer":1,"group_id":5,"max_step":3,"payment_standard_id":70}]"""
        );
        test.WriteTable(
            "event_reward",
            """[{"id":1,"group_id":5,"grade":1,"item_ids":"1:0:1"},{"id":2,"group_id":5,"grade":2,"item_ids":"1:0:10"},{"id":3,"group_id":5,"grade":3,"item_ids":"1:0:100"}]"""
        );
        test.WriteTable("payment", """[{"id":7,"standard_id":70,"event_id":"ge_1008","market_item_id":"any"}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var plays = 0;
        Assert.True(await Buy());

        // Claim gives the rubies gained so far, not those of one step. Nothing is paid before a
        // clear, nor for step 2 after one new stage; step 1 then pays 1, once. Playing stage 1
        // again opens no step, and clearing stage 2 lets step 2 add 10, which makes 11.
        List<int> paid = [await Claim(1)]; // before there was a new stage
        await Clear(1);
        paid.AddRange([await Claim(2), await Claim(1), await Claim(1)]);
        await Clear(1);
        paid.Add(await Claim(2));
        await Clear(2);
        paid.Add(await Claim(2));
        Assert.Equal([0, 0, 1, 1, 1, 11], paid);

        // While the mine still has a step to pay, it can't be bought again.
        Assert.False(await Buy());
        test.Move(hoursToThird * 3600);
        await Clear(3);
        // After 80 hours the third step adds 100 to the 11; after 82 it comes too late.
        Assert.Equal(rubies, await Claim(3));
        // It is on sale again in both cases, whether the mine has been emptied or its time is
        // over.
        Assert.True(await Buy());

        Task<bool> Buy() => OfferTests.Buy(client, payment: 7);

        async Task Clear(int stage)
        {
            // The play count goes up with each result, so that a second clear of stage 1 is a new
            // play and not a repeat of the first.
            var result = $$"""{"score":"100","star_cnt":"1","play_time":"{{++plays}}"}""";
            await client.Call("stageext/attr/set", ("season", 2), ("stage", stage), ("attr_set", result));
            await client.Call("stageext/info/set", ("season", 2), ("stage", stage + 1), ("episode", 1));
        }

        async Task<int> Claim(int step)
        {
            await client.Call("zvevent/offer/reward/step", ("event_ids", "1008"), ("steps", step));
            // The answer to the claim is not looked at: a refused claim shows as an unchanged
            // balance. The player starts with 100 rubies, which are taken off here.
            return (await client.Call("userattr")).At("user_attr", "cash").GetInt32() - 100;
        }
    }

    [Fact]
    public async Task Coupons_for_packages_are_used_up_letter_by_letter()
    {
        await using var test = new TestServer();
        test.WriteTable("item_package", """[{"id":5,"category":22,"item_ids":"3:11:1","cash":1}]""");
        test.WriteTable("coupon", """[{"id":1,"item_package_id":5,"message_count":2}]""");
        // The space at the start keeps the text's first quote apart from the three that open the
        // literal.
        const string Letter = """ "day":1,"m_type":1002,"details":{"offer_id":1,"count":2}""";
        test.WriteTable("server_letter", $$"""[{"id":1,{{Letter}}},{"id":2,{{Letter}}}]""");
        var client = TestClient.Of(await test.Start());
        await client.LogIn();

        // Two letters of 2 coupons make 4. Buying 3 empties one letter, which disappears, and
        // leaves 1 in the other. Buying 2 is then refused without using up that one, so buying 1
        // still works and no letter remains.
        Assert.Equal("1", await CouponsAfterBuying(3));
        Assert.Equal("1103", await CouponsAfterBuying(2));
        Assert.Equal("", await CouponsAfterBuying(1));

        async Task<string> CouponsAfterBuying(int count)
        {
            var answer = await client.Call(
                "payment/package",
                ("package_id", 5),
                ("count", count),
                ("shop_type", "SPECIAL_OFFER_AFFORD_PACAKGE")
            );
            if (answer.TryGetProperty("error", out var error))
                return error.At("code").GetString()!;
            var letters = (await client.Call("message/list")).At("message_set").EnumerateObject();
            return string.Join(' ', letters.Select(letter => letter.Value.At("count").ToString()));
        }
    }

    [Fact]
    public async Task A_discount_coupon_covers_one_payment_and_comes_once_in_a_season()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "server_event_plan",
            """[{"id":1,"event_id":1003,"round_days":14,"start":0,"play":1209600,"conn_data_ids":"1","etc":"{}"}]"""
        );
        // The first row, with pu 0, offers payments 1 and 2, and the second, with pu 1, offers 3
        // and 4.
        test.WriteTable(
            "discount_coupon",
            """[{"id":1,"group":1,"pu":0,"payment_standard_id_1":1,"payment_standard_id_2":2},{"id":2,"group":1,"pu":1,"payment_standard_id_1":3,"payment_standard_id_2":4}]"""
        );
        test.WriteTable(
            "payment",
            $"[{string.Join(',', Enumerable.Range(1, 4).Select(id => $$"""{"id":{{id}},"standard_id":{{id}},"event_id":"ge_1003","market_item_id":"any","won":1000}"""))}]"
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        Assert.False(await Buy(client, payment: 1));
        await AskForCoupon();
        Assert.False(await Buy(client, payment: 3)); // for those who have paid before
        // Either payment of the row would do, and this one uses up the coupon for both.
        Assert.True(await Buy(client, payment: 2));
        // The player has now paid, so the second row might apply, but the same season gives no
        // second coupon and all four payments stay closed.
        await AskForCoupon();
        foreach (var payment in (int[])[1, 2, 3, 4])
            Assert.False(await Buy(client, payment));

        Task AskForCoupon() => client.Call("message/send", ("receiver_id", client.UserId), ("m_type", 1001));
    }

    /// <summary>Says whether the product was on sale.</summary>
    static async Task<bool> Buy(TestClient client, int payment)
    {
        var answer = await client.Call("payment/cash/ticket", ("payment_id", payment));
        if (!answer.TryGetProperty("payment_ticket", out var ticket))
            return false;
        // The receipt names the ticket as its order and the market item from the payment table as
        // its product. It is then wrapped as text inside another JSON object, hence the second
        // serialization.
        var signedData = $$"""{"orderId":"{{ticket}}","productId":"any"}""";
        await client.Call(
            "payment/cash/accept",
            ("payment_ticket", ticket),
            ("purchase_data", JsonSerializer.Serialize(new { signedData }))
        );
        return true;
    }
}

using System.Net;
using System.Text.Json;

namespace GameServer.Tests;

/// <summary>What no game would send.</summary>
public class RefusalTests
{
    const string BadRequest = "1003";

    [Fact]
    public async Task Hearts_go_only_to_friends_who_take_them_and_not_within_the_cool_time()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "systems",
            """[{"key":"heart_send_interval","value":"3600"},{"key":"register_item_ids","value":"-2:0:1"}]""" // a letter that takes no room
        );
        var server = await test.Start();
        var (anna, ben, stranger) = (
            TestClient.Of(server, "a"),
            TestClient.Of(server, "b"),
            TestClient.Of(server, "c")
        );
        await anna.LogIn("anna");
        await ben.LogIn("ben");
        await stranger.LogIn("carl");
        await anna.Call("friend/list/update", ("friend_added", "anna,ben"));

        Assert.Equal(BadRequest, await Send(anna.UserId));
        Assert.Equal(BadRequest, await Send(stranger.UserId));
        Assert.Equal(BadRequest, await Send($"{ben.UserId},{ben.UserId}"));
        Assert.Null(await Send(ben.UserId));
        Assert.Equal(BadRequest, await Send(ben.UserId));
        Assert.Null(await Send(ben.UserId, type: 2));

        for (var letters = 2; letters < 200; letters++)
        {
            test.Move(3600);
            Assert.Null(await Send(ben.UserId));
        }
        test.Move(3600);
        Assert.Equal(BadRequest, await Send(ben.UserId));
        var letter = (await ben.Call("message/list")).At("message_set").EnumerateObject().Last().Name;
        Assert.Equal(
            "200", // with the present
            (await ben.Call("message/accept", ("msg_id", letter))).At("message_stat", "total_cnt").GetString()
        );

        await ben.Call("register/msg/block", ("msg_blocked", true));
        Assert.Equal(BadRequest, await Send(ben.UserId));
        await ben.Call("register/msg/block", ("msg_blocked", false));
        Assert.Null(await Send(ben.UserId));

        async Task<string?> Send(string to, int type = 1) =>
            ErrorOf(await anna.Call("message/send", ("receiver_id", to), ("m_type", type)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_receipt_pays_for_one_ticket_unless_it_comes_without_a_store(bool isForDevelopment)
    {
        await using var test = new TestServer { AcceptsStorelessReceipts = isForDevelopment };
        test.WriteTable("payment", """[{"id":7,"market_item_id":"ruby.80","count":80}]""");
        var server = await test.Start();
        var (anna, ben) = (TestClient.Of(server, "a"), TestClient.Of(server, "b"));
        await anna.LogIn();
        await ben.LogIn();

        const string Receipt = """{"orderId":"1","productId":"ruby.80"}""";
        Assert.Null(await Buy(anna, Receipt));
        Assert.Equal(BadRequest, await Buy(anna, Receipt));
        Assert.Equal(BadRequest, await Buy(ben, Receipt));
        Assert.Equal(isForDevelopment ? null : BadRequest, await Buy(anna, "plinova_editor_signed_data"));
        Assert.Equal(isForDevelopment ? null : BadRequest, await Buy(anna, "plinova_editor_signed_data"));

        static async Task<string?> Buy(TestClient client, string signedData)
        {
            var ticket = (await client.Call("payment/cash/ticket", ("payment_id", 7))).At("payment_ticket");
            var purchase = JsonSerializer.Serialize(new { signedData });
            return ErrorOf(
                await client.Call("payment/cash/accept", ("payment_ticket", ticket), ("purchase_data", purchase))
            );
        }
    }

    [Fact]
    public async Task What_is_too_large_or_no_text_is_a_bad_request()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        await client.Call("userflag/update", ("key", "A"), ("value", new string('a', 600_000)));
        JsonElement[] answers =
        [
            await client.Call("userflag/update", ("key", "B"), ("value", new string('b', 600_000))),
            await client.Call("friend/list/update", ("friend_added", string.Join(',', Enumerable.Range(0, 1001)))),
            await client.Batch([.. Enumerable.Repeat(client.Entry("userflag"), 101)]),
            await client.Batch(AskFor(1000), AskFor(2000)),
            await client.Call("item/use", ("items_count_set", """{"11":"\ud800"}""")),
            await client.Call("item/use", ("items_count_set", """{"\ud800":1}""")),
            await client.Call("friend/attr/update", ("friend_set", """{"ben":{"heart_send_tm":["\udc00"]}}""")),
            await client.Call("batch", ("batch_list", """[{"api":"/userflag/v1","args":{"key":"\ud800"}}]""")),
        ];
        Assert.All(answers, answer => Assert.Equal(BadRequest, ErrorOf(answer)));
        Assert.Empty(test.Errors);

        System.Text.Json.Nodes.JsonNode AskFor(int firstStranger) =>
            client.Entry("userprofile/multi", ("user_ids", string.Join(',', Enumerable.Range(firstStranger, 1000))));
    }

    [Theory]
    [InlineData("Origin", "http://games.example", HttpStatusCode.Forbidden)]
    [InlineData("Origin", "null", HttpStatusCode.Forbidden)]
    [InlineData("Host", "games.example:PORT", HttpStatusCode.Forbidden)]
    [InlineData("Host", "localhost:PORT", HttpStatusCode.OK)]
    public async Task A_web_page_gets_no_answer(string header, string value, HttpStatusCode status)
    {
        await using var test = new TestServer();
        var address = (await test.Start(port: 0)).BaseAddress;
        using var web = new HttpClient();
        web.DefaultRequestHeaders.Add(header, value.Replace("PORT", $"{address.Port}"));
        var answer = await web.PostAsync(address + "init/v1", null, TestContext.Current.CancellationToken);
        Assert.Equal(status, answer.StatusCode);
    }

    [Fact]
    public async Task A_form_of_more_than_a_megabyte_is_not_read()
    {
        await using var test = new TestServer();
        var address = (await test.Start(port: 0)).BaseAddress;
        using var web = new HttpClient();
        web.DefaultRequestHeaders.ExpectContinue = true; // or the refusal may break off the sending
        var form = new ByteArrayContent(new byte[1_100_000]);
        var answer = await web.PostAsync(address + "init/v1", form, TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, answer.StatusCode);
    }

    static string? ErrorOf(JsonElement answer) =>
        answer.TryGetProperty("error", out var error) ? error.At("code").GetString() : null;
}

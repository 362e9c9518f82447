/*
 * Runs the game server with a clock that the tests move, and talks to it as one or more clients,
 * each with its own device. A test writes the tables it needs before the server starts, logs in,
 * then calls the server and reads the JSON answers. Time passes only through Move in these checks
 * of deadlines, so limits can be tested to the second. The moves add up within a test, and the
 * order of logins often decides which account a client gets.
 */
namespace GameServer.Tests;

public class AccountTests
{
    [Fact]
    public async Task A_guest_keeps_the_account_on_a_platform_and_the_next_user_gets_another()
    {
        await using var test = new TestServer();
        var server = await test.Start();
        var client = TestClient.Of(server);
        string Id(System.Text.Json.JsonElement login) => login.At("user_info", "id").GetString()!;

        var guest = await client.LogIn();
        // The order matters. The guest's account is bound to anna by her first login on this
        // device and follows her to another one. It is then taken, so ben gets a new account on
        // the same device, while the guest's own platform id still finds the first.
        Assert.Equal(Id(guest), Id(await client.LogIn()));
        Assert.Equal(Id(guest), Id(await client.LogIn(platform: "anna")));
        Assert.Equal(Id(guest), Id(await TestClient.Of(server, "other").LogIn(platform: "anna")));
        Assert.NotEqual(Id(guest), Id(await client.LogIn(platform: "ben")));
        Assert.Equal(Id(guest), Id(await client.LogIn(platform: guest.At("user_info", "platform_id").GetString()!)));
    }

    [Fact]
    public async Task An_account_moves_to_another_device_and_a_deletion_can_be_taken_back()
    {
        await using var test = new TestServer();
        var server = await test.Start();
        await TestClient.Of(server, "old").LogIn(platform: "anna");
        var client = TestClient.Of(server, "new");
        await client.Call("register/un", ("platform_id", "anna"));
        var login = (await client.LogIn(platform: "anna")).At("user_info");
        // Logging in neither moves an account marked for deletion nor takes the deletion back: it
        // still names the old device and has status 6. Only the next call, init/re, changes both.
        Assert.Equal(("old", "6"), (login.At("device_id").GetString(), login.At("status").GetString()));
        login = (await client.Call("init/re", ("platform_id", "anna"), ("os", "a"))).At("user_info");
        Assert.Equal(("new", "1"), (login.At("device_id").GetString(), login.At("status").GetString()));
    }

    [Theory]
    [InlineData("anna")]
    [InlineData("")]
    public async Task A_deletion_that_is_not_taken_back_for_a_week_makes_way_for_a_new_account(string platform)
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        var old = await client.LogIn(platform);
        await client.Call("payment/package", ("package_id", 1));
        test.Move(86_400);
        // Uses the id from the login answer, so the call also fits an account whose platform id
        // the server chose.
        await client.Call("register/un", ("platform_id", old.At("user_info", "platform_id").GetString()));
        // One second short of the week, counted from the request: 604,799 of 604,800 seconds. The
        // login here must not start the week anew, or the one second moved below would not be
        // enough.
        test.Move(7 * 86_400 - 1);
        Assert.Equal("6", (await client.LogIn(platform)).At("user_info", "status").GetString());
        // Kept now, because the next login gives the client the id of the new account.
        var oldId = client.UserId;

        test.Move(1);
        var fresh = await client.LogIn(platform);
        Assert.Equal(
            ("1", 100),
            (fresh.At("user_info", "status").GetString(), fresh.At("user_attr", "cash").GetInt32())
        );
        Assert.NotEqual(oldId, client.UserId);
        // The old account is no longer served under its id, not just hidden from the login.
        Assert.Equal("1002", (await client.Call("userattr", ("user_id", oldId))).At("error", "code").GetString());
    }

    [Fact]
    public async Task Who_has_a_thousand_friends_loses_an_old_one_for_each_new_one()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        // The ids 0 to 999 fill the list exactly, then "new" would be number 1001 and pushes one
        // out.
        foreach (var added in new[] { string.Join(',', Enumerable.Range(0, 1000)), "new" })
        {
            var friends = (await client.Call("friend/list/update", ("friend_added", added))).At("friend_set");
            Assert.Equal(1000, friends.GetPropertyCount());
            // The lookup itself is the check. As "new" has to be among the thousand, the one that
            // went is an old one.
            Assert.All(added.Split(','), id => friends.At(id));
        }
    }

    /// <summary>
    /// The limits are in minutes and have to be passed, not just reached: exactly 10 is still type
    /// 0 and exactly 20 still type 1.
    /// </summary>
    [Theory]
    [InlineData(10, "0")]
    [InlineData(11, "1")]
    [InlineData(20, "1")]
    [InlineData(21, "2")]
    public async Task Who_was_away_for_long_is_a_returning_player_and_after_longer_a_dearer_one(
        int minutesAway,
        string type
    )
    {
        await using var test = new TestServer();
        test.WriteTable(
            "systems",
            """[{"key":"sleep_user_interval","value":"10"},{"key":"deep_sleep_user_interval","value":"20"}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        test.Move(minutesAway * 60);
        // The second login ends the time away, and the type asked for afterwards must still tell
        // how long it was.
        await client.LogIn();

        Assert.Equal(type, (await client.Call("zvsleep")).At("sleep_info", "type").GetString());
    }

    [Fact]
    public async Task Calling_a_friend_pays_if_they_sleep_and_not_again_at_once()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "systems",
            """[{"key":"sleep_user_interval","value":"10"},{"key":"sleep_user_send_interval","value":"3600"},{"key":"wakeup_item_ids","value":"2:0:500"}]"""
        );
        var server = await test.Start();
        var anna = TestClient.Of(server, "a");
        // Ben logs in only here, so his sleep is counted from this moment.
        await TestClient.Of(server, "b").LogIn("ben");
        await anna.LogIn("anna");
        await anna.Call("friend/list/update", ("friend_added", "ben"));

        // Ben was here just now, so the call is accepted but pays nothing. An hour later he is
        // past the 10 minutes and it pays; the next call at once runs into the cool time of 3600
        // seconds.
        Assert.Equal("0 letters", await Wake());
        test.Move(3600);
        Assert.Equal("1 letters", await Wake());
        Assert.Equal("error 1105", await Wake());

        async Task<string> Wake()
        {
            var answer = await anna.Call("friend/wakeup", ("friend_platform_id", "ben"));
            // The pay comes as a letter to the caller, so anna's own letters are counted, not
            // ben's.
            return answer.TryGetProperty("error", out var error)
                ? $"error {error.At("code")}"
                : $"{(await anna.Call("message/list")).At("message_stat", "total_cnt")} letters";
        }
    }

    [Fact]
    public async Task An_invitation_pays_and_the_next_to_the_same_friend_after_the_cool_time()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "systems",
            """[{"key":"invite_item_ids","value":"2:0:200"},{"key":"invite_request_interval","value":"172800"}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn("anna");
        await client.Call("friend/list/update", ("friend_added", "ben"));

        // Carl is no friend, so he is refused with 1003. Ben pays 200 once, and the second
        // invitation in the same moment is too early.
        List<string> heard = [await Invite("carl"), await Invite("ben"), await Invite("ben")];
        test.Move(86_400);
        heard.Add(await Invite("ben"));
        // Two days, 172,800 seconds, have now passed since the paid invitation. The refused one
        // after the first day must not have begun the cool time again.
        test.Move(86_400);
        heard.Add(await Invite("ben"));
        Assert.Equal(["error 1003", "200 coins", "error 1105", "error 1105", "400 coins"], heard);

        async Task<string> Invite(string friend) =>
            (await client.Call("reward/invite", ("friend_platform_id", friend))).TryGetProperty("error", out var error)
                ? $"error {error.At("code")}"
                : $"{(await client.Call("userattr")).At("user_attr", "coin")} coins";
    }

    [Fact]
    public async Task Letters_come_on_their_day_and_lie_there_until_they_expire()
    {
        await using var test = new TestServer(); // it is nine o'clock in the morning in Korea
        // Only letters 1 and 2 can arrive: 3 and 4 point to the two notices below, which are
        // withdrawn and over.
        test.WriteTable(
            "server_letter",
            """
            [{"id":1,"day":1,"m_type":1},{"id":2,"day":2,"m_type":1},
             {"id":3,"day":1,"m_type":4001,"details":{"msg_notice_id":1}},{"id":4,"day":1,"m_type":4001,"details":{"msg_notice_id":2}}]
            """
        );
        test.WriteTable(
            "msg_notice", // one is withdrawn, the other over
            """[{"id":1,"is_open":0,"notice_end":2000000000},{"id":2,"is_open":1,"notice_end":1700000000}]"""
        );
        test.WriteTable("message", """[{"id":1,"expiry_date":1}]""");
        var client = TestClient.Of(await test.Start());
        // Moves on from the last call, not from the start, and logs in before counting so that
        // letters due by then are there.
        async Task<string> CountAfter(int seconds)
        {
            test.Move(seconds);
            await client.LogIn();
            return (await client.Call("message/list")).At("message_stat", "total_cnt").GetString()!;
        }

        Assert.Equal("1", await CountAfter(0));
        // From nine o'clock, 15 hours less a second is 23:59:59, still day 1. The next second is
        // midnight in Korea and brings the letter of day 2.
        Assert.Equal("1", await CountAfter(15 * 3600 - 1));
        Assert.Equal("2", await CountAfter(1));
        // Exactly 24 hours after the first letter came it is still there, and a second later it
        // has expired, which leaves the one of day 2.
        Assert.Equal("2", await CountAfter(9 * 3600));
        Assert.Equal("1", await CountAfter(1));
    }

    [Fact]
    public async Task Friends_see_each_other_and_send_hearts()
    {
        await using var test = new TestServer();
        var server = await test.Start();
        var anna = TestClient.Of(server, "a");
        var ben = TestClient.Of(server, "b");
        await anna.LogIn(platform: "anna");
        await ben.LogIn(platform: "ben");
        Task Play(TestClient player, int score) =>
            player.Call(
                "stageext/attr/set",
                ("season", 1),
                ("stage", 1),
                ("attr_set", $$"""{"score":"{{score}}","star_cnt":"1","play_time":"1"}""")
            );
        async Task<System.Text.Json.JsonElement> Scores() =>
            (await anna.Call("stageext/friend/score", ("season", 1), ("stage", 1))).At("friend_score_set_set", "1");

        await anna.Call("friend/list/update", ("friend_added", "ben"));
        await Play(anna, 200);
        // A failed try leaves no score, so the list still holds anna alone.
        await ben.Call("stageext/fail", ("season", 1), ("stage_id", 1), ("attr_set", "{}"));
        Assert.Equal(200, Assert.Single((await Scores()).EnumerateObject()).Value.At("score").GetInt32());
        await Play(ben, 300);

        var friends = (
            await anna.Call(
                "friend/list/update",
                ("friend_added", "ben,carl"),
                ("friend_removed", ""),
                ("result_type", "all")
            )
        ).At("friend_set");
        // Ben is named a second time without harm. Carl has no account, so he is listed with an
        // empty user id instead of being left out.
        Assert.Equal(
            (ben.UserId, ""),
            (friends.At("ben", "user_id").GetString(), friends.At("carl", "user_id").GetString())
        );
        async Task<string> BothScores()
        {
            var scores = await Scores();
            return $"{scores.At("anna", "score")} {scores.At("ben", "score")}";
        }
        Assert.Equal("200 300", await BothScores());
        // A better score takes the place of the old one: 300 becomes 400.
        await Play(ben, 400);
        Assert.Equal("200 400", await BothScores());
        Assert.Equal(
            "1",
            (await anna.Call("stageext/friend/stage", ("seasons", "1,2")))
                .At("friend_stage_set_set", "ben", "1", "star1_cnt")
                .GetString()
        );

        await anna.Call("message/send", ("receiver_id", ben.UserId), ("m_type", 1));
        // The name of the only entry is the letter's id, which accepting it needs.
        var letter = Assert.Single((await ben.Call("message/list")).At("message_set").EnumerateObject()).Name;
        await ben.Call("message/accept", ("msg_id", letter));
        // Accepts the same letter again, now in one batch with the heart sync. After both there
        // are 6 hearts and no letter left.
        var answer = await ben.Batch(ben.Entry("message/accept", ("msg_id", letter)), ben.Entry("userattr/heart/sync"));
        Assert.Equal(
            (6, "0"),
            (answer.At("user_attr", "heart").GetInt32(), answer.At("message_stat", "total_cnt").GetString())
        );
    }
}

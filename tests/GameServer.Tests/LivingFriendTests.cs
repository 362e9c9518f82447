/*
 * Puts friends played by the server through days of moved clock time and reads back their stages,
 * ids and letters through the calls a player's client makes. Setup writes a settings table and
 * then goes through Meet, which writes the people, starts the server, logs in as anna and adds
 * those people as her friends. Meet replaces the shared server and client, so a test that calls it
 * again goes on with the new pair, while _world stays the same. The helpers at the end turn
 * answers into the texts and counts that the tests compare.
 */
using System.Text.Json;

namespace GameServer.Tests;

/// <summary>The friends whom the server plays: how they get on, sleep, join and write.</summary>
public sealed class LivingFriendTests : IAsyncLifetime
{
    const int Minute = 60,
        Hour = 60 * Minute,
        Day = 24 * Hour;

    readonly TestServer _world = new();
    /// <summary>
    /// Meet sets this and _client, and setup awaits Meet, so neither is null once a test body runs.
    /// </summary>
    LocalServer _server = null!;
    TestClient _client = null!;

    public async ValueTask InitializeAsync()
    {
        // The table must be written before Meet starts the server. Its first value comes to 15 *
        // 24 * 60 = 21600, which is fifteen days counted in minutes.
        _world.WriteTable(
            "systems",
            $$"""[{"key":"sleep_user_interval","value":"{{15 * 24 * 60}}"},{"key":"sleep_user_send_interval","value":"60"},{"key":"heart_send_interval","value":"60"},{"key":"heart_request_interval","value":"60"},{"key":"wakeup_item_ids","value":"2:0:500"}]"""
        );
        await Meet(
            """
            {"user_id":"runner","life":{"island":3,"space":5,"pace":2}},
            {"user_id":"sleeper","life":{"island":3,"pace":1,"habit":"sleeps"}},
            {"user_id":"bear","life":{"island":3,"pace":1,"habit":"sleeps_deeply"}}
            """
        );
    }

    public ValueTask DisposeAsync() => _world.DisposeAsync();

    [Theory]
    [InlineData("sleeper", 10 * Minute)]
    [InlineData("bear", Hour)]
    public async Task A_sleeper_gets_up_after_a_call_plays_for_five_days_and_goes_on_from_there_the_next_time(
        string friend,
        int secondsToGetUp
    )
    {
        // Takes five stages a round. In the first round the friend is at 3 after ten days and
        // still at 3 one second before a full day since getting up. That second brings 4, four
        // days less a second bring 7, and the last second brings 8. Ten more days asleep leave it
        // at 8, so the second round ends at 13.
        List<string> stages = [];
        foreach (var _ in (int[])[1, 2])
        {
            await Stay(10 * Day);
            await _client.Call("friend/wakeup", ("friend_platform_id", friend));
            await Stay(secondsToGetUp + Day - 1);
            await Stay(1);
            await Stay(4 * Day - 1); // by now there is nobody to wake
            Assert.Equal(0, await LettersFor("friend/wakeup", ("friend_platform_id", friend)));
            await Stay(1);
        }
        Assert.Equal("3 3 4 7 8, 8 8 9 12 13", $"{string.Join(' ', stages[..5])}, {string.Join(' ', stages[5..])}");

        async Task Stay(int seconds)
        {
            _world.Move(seconds);
            stages.Add(await StageOf(friend, world: 1));
        }
    }

    [Fact]
    public async Task Who_is_awake_goes_more_slowly_in_space_up_to_the_end_of_the_world_and_wins_stars_by_skill()
    {
        _world.Move(10 * Day);
        // The runner starts at 3 and 5 with a pace of 2. Ten days on the island give 3 + 2 * 10 =
        // 23, while space gains 14 instead of 20. After a hundred days both stand at 41, one past
        // the fortieth stage.
        Assert.Equal(("23", "19"), (await StageOf("runner", world: 1), await StageOf("runner", world: 2)));
        _world.Move(90 * Day);
        Assert.Equal(("41", "41"), (await StageOf("runner", world: 1), await StageOf("runner", world: 2)));

        await Meet(
            """{"user_id":"novice","life":{"island":41,"skill":0}},{"user_id":"master","life":{"island":41,"skill":1}}"""
        );
        async Task<int> Stars(string friend, int number) =>
            int.Parse((await Progress(friend)).At("1", $"star{number}_cnt").GetString()!);
        // At stage 41 there are forty cleared stages to share out. The ranges leave room for
        // chance, but a novice must have no stage with three stars and a master none with one.
        Assert.InRange(await Stars("novice", 1), 25, 40);
        Assert.Equal(0, await Stars("novice", 3));
        Assert.InRange(await Stars("master", 3), 15, 40);
        Assert.Equal(0, await Stars("master", 1));
    }

    [Fact]
    public async Task A_person_who_logs_in_as_a_friend_plays_for_themselves()
    {
        await _client.Call("friend/list");
        await TestClient.Of(_server, "other").LogIn("runner");
        _world.Move(10 * Day);
        // Without the person's login the runner would have reached 23 by now, as in the test
        // above.
        Assert.Equal("3", await StageOf("runner", world: 1));
    }

    [Fact]
    public async Task An_invited_friend_joins_a_while_later_and_says_thanks_once()
    {
        await Meet("", invited: """{"user_id":"newcomer","life":{"joins_after_minutes":30}}""");
        // A whole day passes first, to show that the thirty minutes count from the invitation and
        // not from the server's start.
        _world.Move(Day);
        Assert.Equal("", await IdOf("newcomer"));
        await _client.Call("reward/invite", ("friend_platform_id", "newcomer"));
        _world.Move(30 * Minute - 1);
        Assert.Equal("", await IdOf("newcomer"));
        _world.Move(1);
        Assert.NotEqual("", await IdOf("newcomer"));
        Assert.Equal(1, await CountLetters(type: 3));
        // The second look must not bring a second letter of thanks.
        Assert.Equal(1, await CountLetters(type: 3));
    }

    [Fact]
    public async Task A_request_brings_a_heart_within_ten_minutes_and_a_heart_is_just_taken()
    {
        var runner = await IdOf("runner");
        // Friends also send hearts of their own accord, so the test compares with the count from
        // before.
        var before = await CountLetters(type: 1);
        foreach (var type in (int[])[1, 2])
            await _client.Call("message/send", ("receiver_id", runner), ("m_type", type));
        _world.Move(Minute - 1);
        Assert.Equal(before, await CountLetters(type: 1));
        // Of the two messages sent, one brings a heart back, and the second visit shows that no
        // other follows later.
        for (var visit = 0; visit < 2; visit++)
        {
            _world.Move(10 * Minute);
            Assert.Equal(before + 1, await CountLetters(type: 1));
        }
    }

    [Fact]
    public async Task Each_day_a_fifth_of_the_friends_send_a_heart_and_a_tenth_ask_for_one()
    {
        // The habits go round by id, so 100 of the 200 friends have an empty one. The expected
        // numbers are a fifth and a tenth of those hundred: about 20 hearts and 10 requests a day.
        string[] habits = ["", "", "sleeps", "blocks_messages"];
        var friends = Enumerable
            .Range(0, 200)
            .Select(id => $$$"""{"user_id":"f{{{id}}}","life":{"habit":"{{{habits[id % 4]}}}"}}""");
        await Meet(string.Join(',', friends));
        await ExpectLetters(ofDays: 1);
        await ExpectLetters(ofDays: 1); // a second look brings no more
        _world.Move(Day);
        await ExpectLetters(ofDays: 2);
        // Nine days away add three days of letters to the two already there, which makes five.
        _world.Move(9 * Day); // of which the last three count
        await ExpectLetters(ofDays: 5);

        await _client.Call("register/msg/block", ("msg_blocked", "true"));
        // With messages blocked, another day must leave the counts where they were.
        _world.Move(Day);
        await ExpectLetters(ofDays: 5);

        async Task ExpectLetters(int ofDays)
        {
            // The choice of senders varies, so a range is allowed: for one day 11 to 29 hearts and
            // 4 to 16 requests, for five days 91 to 109 and 44 to 56.
            Assert.InRange(await CountLetters(type: 1), 20 * ofDays - 9, 20 * ofDays + 9);
            Assert.InRange(await CountLetters(type: 2), 10 * ofDays - 6, 10 * ofDays + 6);
        }
    }

    /// <summary>Starts anew, among these people.</summary>
    async Task Meet(string friends, string invited = "")
    {
        var people = $$"""{"app_friends_info":[{{friends}}],"friends_info":[{{invited}}]}""";
        _world.WritePeople(people);
        _server = await _world.Start();
        _client = TestClient.Of(_server);
        await _client.LogIn("anna");
        // Takes the ids from both lists, so invited people are added as friends just like those
        // who already play.
        var ids = JsonElement.Parse(people).EnumerateObject().SelectMany(static list => list.Value.EnumerateArray());
        await _client.Call(
            "friend/list/update",
            ("friend_added", string.Join(',', ids.Select(static friend => friend.At("user_id"))))
        );
    }

    async Task<JsonElement> Progress(string friend) =>
        (await _client.Call("stageext/friend/stage")).At("friend_stage_set_set", friend);

    async Task<string> StageOf(string friend, int world) =>
        (await Progress(friend)).At($"{world}", "current_stage").ToString();

    /// <summary>Empty for one who doesn't play.</summary>
    async Task<string> IdOf(string friend) =>
        (await _client.Call("friend/list")).At("friend_set", friend, "user_id").GetString()!;

    async Task<int> CountLetters(int type) =>
        (await _client.Call("message/list"))
            .At("message_set")
            .EnumerateObject()
            .Count(letter => letter.Value.At("m_type").ToString() == $"{type}");

    /// <summary>How many letters with a reward for waking somebody a call brings.</summary>
    async Task<int> LettersFor(string api, params (string, object?)[] args)
    {
        var before = await CountLetters(type: 1005);
        await _client.Call(api, args);
        return await CountLetters(type: 1005) - before;
    }
}

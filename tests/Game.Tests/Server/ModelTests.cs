/*
 * Feeds JSON answers straight to the shared ServerModel and checks what the model, its clock, its
 * heart recharge and single records hold afterwards. Take passes the text and a server time to the
 * parser, so no request is needed to bring an answer in. xUnit builds the class anew for each
 * test, and with it an Online, which writes small content tables and is disposed at the end. The
 * model itself is a singleton, so the order of the Take calls within a test matters: later answers
 * work on what earlier ones left. Hours go by through GameTest.Now, not by waiting.
 */
using KzmGameService;
using R3;
using ServerDatas;

namespace Zemvora2.Tests;

public sealed class ModelTests : IDisposable
{
    readonly Online _online = new();

    static ServerModel Model => ServerModel.Instance;

    public void Dispose() => _online.Dispose();

    /// <summary>
    /// Both arguments go in as raw JSON, so now may be any JSON number. The clock is started only
    /// if the model's stm is not 0 after parsing.
    /// </summary>
    static void Take(string data, string now = "0")
    {
        // With two dollar signs a hole is written {{now}}, and single braces stay part of the
        // JSON.
        Assert.True(Model.ParseServerResponse(0, $$"""{"_stm":{{now}},"data":{{data}}}"""));
        if (Model.stm != 0)
            Model.TimeSimulator.Start();
    }

    [Fact]
    public void An_answer_replaces_records_merges_sets_and_keeps_lists_that_it_leaves_empty()
    {
        Take(
            """
            {
              "user_attr": {"coin": 10, "heart": 3},
              "item_set": {"1": {"count": 1}, "2": {"count": "2"}},
              "reward_list": [{"reason": "a"}, {"reason": "b"}],
              "friend_score_set_set": {"5": {"x": {"score": 1}}},
              "reward_list_set": {"k": [{"reason": "c"}]}
            }
            """
        );
        // Taken before the second answer, so that the 10 expected below tells a new record from
        // one overwritten in place.
        var attr = Model.user_attr;
        // The record is replaced as a whole: coin reads the text as 20, and heart, which is not
        // named, falls from 3 to 0. In the sets item 1 stays, item 2 goes to 5, and item 3 gets no
        // entry because a bare 7 is no record; y joins x under the same key. Both empty lists
        // leave the old rewards in place.
        Take(
            """
            {
              "user_attr": {"coin": "20"},
              "item_set": {"2": {"count": 5}, "3": 7},
              "reward_list": [],
              "friend_score_set_set": {"5": {"y": {"score": 2}}},
              "reward_list_set": {"k": []},
              "something_new": {}
            }
            """
        );

        // An object where an array belongs must leave the list alone, so a and b are still
        // expected.
        Take("""{"reward_list": {"0": {"reason": "no list"}}}""");

        Assert.Equal((20, 0), (Model.user_attr.coin, Model.user_attr.heart));
        Assert.Equal(10, attr.coin); // whoever holds a record keeps it
        Assert.Equal([("1", 1), ("2", 5)], Model.item_set.Select(item => (item.Key, item.Value.count)));
        Assert.Equal(["a", "b"], Model.reward_list.Select(reward => reward.reason));
        Assert.Equal(["x", "y"], Model.friend_score_set_set["5"].Keys);
        Assert.Equal("c", Assert.Single(Model.reward_list_set["k"]).reason);

        Model.Clear();
        Assert.Equal((0, 0, 0), (Model.user_attr.coin, Model.item_set.Count, Model.reward_list.Count));
    }

    [Fact]
    public void Every_key_is_announced_once_the_whole_answer_is_in()
    {
        LoggedErrors.Expect("A listener fails");
        var heard = new List<string>();
        // The failing listener subscribes first, so the second one hears something only if the
        // failure does not end the announcement.
        using var first = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(_ => throw new InvalidOperationException("A listener fails"));
        using var second = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(key => heard.Add($"{key} {Model.success} {Model.error?.code}"));

        // Each line heard holds success and the error code as they stand at that moment. user_attr
        // comes first in the text, before error and success, yet is heard with True and 12, so the
        // model must be filled before the first key is announced. The keys error and 85 are not
        // announced.
        Take("""{"user_attr": null, "error": {"code": 12}, "item_list": [], "85": 1, "success": "1"}""");

        Assert.Equal(["user_attr True 12", "item_list True 12", "success True 12"], heard);
        // An answer without an error clears the one before it.
        Take("{}");
        Assert.Null(Model.error);
    }

    [Fact]
    public void The_clock_follows_every_answer_and_runs_on_between()
    {
        // 1767225600000 milliseconds are 2026-01-01 00:00 UTC; localServerTime is nine hours ahead
        // of that. The next answer is one hour earlier, so the clock must also follow backwards.
        Take("{}", "1767225600000");
        Assert.Equal(new(2026, 1, 1, 9, 0, 0), Model.localServerTime, TimeSpan.FromSeconds(1));
        Take("{}", "1767222000000");
        Take("{}"); // carries no time
        Assert.Equal(new(2025, 12, 31, 23, 0, 0), Model.serverTime, TimeSpan.FromSeconds(1));

        // An array as data makes the parse fail. The expected 01:00 is 23:00 plus the two hours
        // that pass, one on each side of Clear; running on from the 00:00 of the failed answer
        // would give 02:00.
        Assert.False(Model.ParseServerResponse(0, """{"_stm": 1767225600000, "data": []}"""));
        GameTest.Now += TimeSpan.FromHours(1);
        Model.Clear();
        GameTest.Now += TimeSpan.FromHours(1);
        Assert.Equal(new(2026, 1, 1, 1, 0, 0), Model.serverTime, TimeSpan.FromSeconds(1));
        // Unlike Clear, this drops the time, and serverTime falls back to DateTime.MinValue.
        Model.Initialze();
        Assert.Equal(DateTime.MinValue, Model.serverTime);
    }

    [Fact]
    public void A_released_recharge_hears_no_answer_and_a_fake_value_hides_hearts()
    {
        // Fetched before Initialze, after which the model has another simulator. The old one must
        // stay at 0 hearts, while the new one shows 7 less the fake 2, which is 5.
        var released = Model.HeartSimulator;
        Model.Initialze();
        Model.HeartSimulator.SetFakeValue(2);

        Take("""{"user_attr": {"heart": 7, "heart_last_changed": 1767225600000}}""", "1767225600000");

        Assert.Equal((0, 5), (released.HeartCount, Model.HeartSimulator.HeartCount));
    }

    /// <summary>
    /// A text that reads as an item id is written back, while event_gifts leaves the key out.
    /// sub_info is dropped in both rows, yet sender and tm, which the input lacks, are written as
    /// null.
    /// </summary>
    [Theory]
    [InlineData("3:12:5", ""","item_ids":"3:12:5","title":"Hi","day":"2"}""")]
    [InlineData("event_gifts", ""","title":"Hi","day":"2"}""")]
    public void A_message_is_written_without_what_it_lacks(string goods, string rest)
    {
        var message = new ServerDatas.Message();
        message.DecodeFromJson(
            JsonNode.Parse(
                $$"""{"id": 1, "m_type": 4, "day": 2, "title": "Hi", "sub_info": "x", "item_ids": "{{goods}}"}"""
            )
        );
        // A raw string cannot end in a quote directly before its closing quotes, hence the space
        // that TrimEnd takes off again.
        Assert.Equal(
            """{"id":"1","sender":null,"tm":null,"m_type":"4" """.TrimEnd() + rest,
            message.EncodeAsJson().ToString()
        );
    }

    [Fact]
    public void Records_read_what_they_can_and_write_texts()
    {
        var attr = new UserAttr();
        attr.DecodeFromJson(
            JsonNode.Parse(
                """{"coin": "12.5", "cash": 5000000000, "heart_last_changed": 1767225600000, "level": null, "tie": {}, "other": 1}"""
            )
        );
        // 12.5 is no whole number and gives 0, and so does the object in tie. cash goes beyond 32
        // bits and must not be cut. null in a text field becomes the word null, and the unknown
        // key other does no harm.
        Assert.Equal(
            (0, 5000000000, 1767225600000, "null", 0),
            (attr.coin, attr.cash, attr.heart_last_changed, attr.level, attr.tie)
        );
        Assert.Equal("1767225600000", attr.EncodeAsJson()["heart_last_changed"].Value);

        // Fields that were not set are written as null, and the order is that of the record, not
        // that of this initializer.
        var stage = new Stage
        {
            season = "1",
            stage_num = "7",
            score = "100",
        };
        Assert.Equal(
            """{"season":"1","score":"100","play_time":null,"star_cnt":null,"cl_rwd_normal":null,"cl_rwd_hard":null,"cl_rwd_very_hard":null,"bonus_stage_reward_level":null,"stage_num":"7","star_rewarded":null,"created":null,"updated":null}""",
            stage.EncodeAsJson().ToString()
        );
    }

    [Fact]
    public void A_friend_comes_back_from_a_cache_with_all_that_hangs_on_it()
    {
        Take("{}", "1767225600000");
        // sess_tm is in seconds and lies 600 before the server time set above. That makes the
        // friend NORMAL, while a bare Friend is INVITE.
        var friend = new Friend
        {
            user_id = "5",
            UserData = new() { sess_tm = "1767225000" },
        };
        Assert.Equal(Friend.EFriendStatus.NORMAL, friend.Status);
        friend.SetLastRequestTimeToNow(Friend.ELastRequestTimeStyle.SendHeart);

        var back = new Friend();
        // Goes through text rather than handing over the node, so the values must survive being
        // written and read.
        back.DecodeFromJson(JsonNode.Parse(friend.EncodeAsJson().ToString()));

        Assert.Equal("1767225000", back.UserData?.sess_tm);
        Assert.False(back.CheckAvailableRequestTime(Friend.ELastRequestTimeStyle.SendHeart));
        Assert.True(back.CheckAvailableRequestTime(Friend.ELastRequestTimeStyle.SendInvite));
        Assert.Equal(friend.heart_send_tm, back.heart_send_tm, TimeSpan.FromMilliseconds(1));
        // Only the request time that was set is written. Dirty is refused below although nothing
        // set a time for it.
        Assert.Equal(["heart_send_tm"], back.EncodeAsJson().Keys.Where(key => key.EndsWith("_tm")));
        Assert.False(back.CheckAvailableRequestTime(Friend.ELastRequestTimeStyle.Dirty));
        Assert.Equal(Friend.EFriendStatus.INVITE, new Friend().Status);
    }

    /// <summary>
    /// One heart takes 300 seconds and the recharge stops at 5. 301 seconds give one heart and
    /// leave 299 to the next; 5000 seconds would give 16 and are cut at 5. Seven hearts are above
    /// the limit and stay. A negative span counts as no time gone, so the full 300 remain.
    /// </summary>
    [Theory] // seconds since the hearts changed, hearts → hearts, seconds to the next, reported
    [InlineData(299, 3, 3, 1, false)]
    [InlineData(301, 3, 4, 299, true)]
    [InlineData(5000, 3, 5, 0, true)]
    [InlineData(5000, 7, 7, 0, false)]
    [InlineData(-4000, 3, 3, 300, false)] // the clock was put back
    public void Hearts_recharge_with_the_server_clock(int seconds, int hearts, int count, int next, bool isReported)
    {
        const long Start = 1767225600000;
        Statics.Instance.Parse(
            JsonNode.Parse("""{"systems":{"version":1,"data":[{"key":"heart_time","value":"300"}]}}""")
        );
        var reports = 0;
        // Counts a request and then fails it, so the gained hearts are never confirmed.
        Web.InMemory = (_, _) =>
        {
            reports++;
            throw new HttpRequestException("The server is away");
        };
        // The space between the last braces is needed, as }} would be read as the end of a hole.
        Take(
            $$"""{"user_attr": {"heart": {{hearts}}, "heart_last_changed": {{Start}} } }""",
            $"{Start + seconds * 1000}"
        );

        Model.ResetHeartSimulator();

        Assert.Equal((count, next), (Model.HeartSimulator.HeartCount, Model.HeartSimulator.NextHeartRemainSeconds));
        // Waits until the queue is idle, so that a report still under way is counted.
        Online.Until(() => !ServerRequestManager.Instance.IsWaitingForServerResponse);
        Assert.Equal(isReported ? 1 : 0, reports);

        // The report failed. That gives no heart away.
        Take("{}", $"{Start + seconds * 1000 + 10}");
        // Reckoning again must not add to a count that was already raised: after 301 seconds that
        // would turn 4 into 5.
        Model.ResetHeartSimulator();
        Assert.Equal(count, Model.HeartSimulator.HeartCount);
    }
}

/*
 * Exercises the model's own bookkeeping: which changes it announces, which records it writes, how
 * it gathers changes for the server, and how it stores itself on disk. The constructor subscribes
 * to messages and warnings and then feeds in one player through the normal parsing of an answer,
 * so the tests begin from the same state. They change the model directly, move the clock, and read
 * back messages, packages or files.
 */
using KzmGameService;
using R3;
using ServerDatas;

namespace Zemvora2.Tests;

/// <summary>What the game changes in the model by itself: its messages, its log, and the files that keep it.</summary>
public sealed class ModelChangeTests : GameTest
{
    /// <summary>
    /// Has plain values, sets, lists and sets within sets, so that the nested kinds are covered as
    /// well. The id 7 also goes into the names of the files.
    /// </summary>
    const string Player = """
        {
          "user_info": {"id": "7"},
          "user_attr": {"heart": 3, "star": 10, "tie": 4},
          "item_set": {"11": {"count": 2}},
          "user_flag_set": {"REVIEW": {"value": "1"}},
          "reward_list": [{"reason": "a"}],
          "reward_list_set": {"k": [{"reason": "b"}]},
          "friend_score_set_set": {"5": {"x": {"score": 1}, "y": {"score": 2}}, "6": {"x": {"score": 3}}},
          "success": true,
          "otp": "12"
        }
        """;

    readonly List<string?> _published = [];
    readonly List<string> _warnings = [];

    /// <summary>
    /// Listens before the player is taken in, so that anything an answer published would be caught.
    /// </summary>
    public ModelChangeTests()
    {
        Broker.Receive<KzmCollectionMessage>().Subscribe(change => _published.Add(change.Message));
        Log.Written += NoteWarning;
        Take(Player);
        Model.TimeSimulator.Start();
    }

    public override void Dispose()
    {
        // The log outlives the test and would go on calling this instance.
        Log.Written -= NoteWarning;
        base.Dispose();
    }

    void NoteWarning(LogLevel level, string text, string place)
    {
        if (level == LogLevel.Warning)
            _warnings.Add(text);
    }

    /// <summary>
    /// Wraps the data as the server does and stamps it with the test clock in milliseconds, from
    /// which the model takes its time.
    /// </summary>
    static void Take(string data) =>
        Assert.True(Model.ParseServerResponse(0, $$"""{"_stm":{{Now.ToUnixTimeMilliseconds()}},"data":{{data}}}"""));

    /// <summary>
    /// The name is a hash of prefix and user id, so it has to follow the id in Player.
    /// </summary>
    static string FileOf(string prefix) => $"{Device.DataFolder}/{(prefix + "7").MD5()}.dat";

    static void CacheFriends()
    {
        // Sets how long the cache holds. The tests show that the 10 means minutes.
        Statics.Instance.Parse(
            JsonNode.Parse("""{"systems":{"data":[{"key":"friend_set_cache_period","value":"10"}]}}""")
        );
        Model.SetDirtyFriendSet(true);
        Model.AllowUpdateTime();
        Model.CacheFriendSet();
        // The file may appear only after the call has returned, hence the wait of up to 30
        // seconds.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Model.GetFriendSetPath("7")), TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void The_game_publishes_its_changes_and_an_answer_publishes_none()
    {
        Take(Player);
        // Neither an object outside the model nor the immediate loss of a star is announced.
        new Reward().reason = "nobody holds it";
        Model.user_attr.ImmediatelyDecStar(1);
        Assert.Empty(_published);

        Model.user_attr.coin = 5;
        Model.friend_score_set_set["5"]["x"].score = "9";
        // Two rewards added at once make one message. They follow the one already there, so index
        // 2 is the last of them, and changing it makes another message under the set's name.
        Model.reward_list_set["k"].AddRange([new(), new()]);
        Model.reward_list_set["k"][2].reason = "taken in";
        // Removing a key that does not exist is announced all the same, whereas Clear at the end
        // is not.
        Model.user_flag_set.Remove("absent");
        Model.success = false;
        Model.todo = new();
        Model.todo.id = "1";
        Model.Clear();

        Assert.Equal(
            [
                "user_attr",
                "friend_score_set_set",
                "reward_list_set",
                "reward_list_set",
                "user_flag_set",
                "success",
                "todo",
                "todo",
            ],
            _published
        );
    }

    [Fact]
    public void Only_dirty_records_are_written_and_each_takes_its_inner_set_along()
    {
        // Leaves item 11 and the only score in set 6 clean, so both drop out. In set 5 only x is
        // clean: y is still dirty and takes the whole inner set along, x included.
        Model.item_set["11"].ClearDirtyFlag();
        Model.friend_score_set_set["5"]["x"].ClearDirtyFlag();
        Model.friend_score_set_set["6"]["x"].ClearDirtyFlag();

        var all = Model.ConvertAsJson();

        // Counts the top-level entries, empty ones included, so it changes when the model gains or
        // loses one.
        Assert.Equal(98, all.Count);
        Assert.Equal(0, all["item_set"].Count);
        Assert.Equal(["5"], all["friend_score_set_set"].Keys);
        Assert.Equal(["x", "y"], all["friend_score_set_set"]["5"].Keys);
        // The list has no keys of its own, so its entry is written under a generated one.
        Assert.True(Guid.TryParse(Assert.Single(all["reward_list"].Keys), out _));
        Assert.Equal(("b", "True"), (all["reward_list_set"]["k"][0]["reason"].Value, all["success"].Value));
    }

    [Fact]
    public void A_package_gathers_changes_and_stays_the_same_until_it_is_confirmed()
    {
        Assert.False(Model.GetOfflineData().IsVailed());
        Now = DateTimeOffset.FromUnixTimeSeconds(2_000_000_500);
        // Two changes to the same set count as one, and a set that belongs to the server is not
        // counted, which gives the count of 1 below.
        Model.ResponseUpdatingModelOnClient(new("user_flag_set", null));
        Model.ResponseUpdatingModelOnClient(new("user_flag_set", null));
        Model.ResponseUpdatingModelOnClient(new("item_set", null)); // the server's own
        Model.UpdateHeartActionLog(1, -1, 0, isSync: false);
        Model.UpdateHeartActionLog(1, 2, 0, isSync: true); // as many as there are
        Model.UpdateAddtionalGoodsActionLog(2, (int)EGoods.STAR, 9, 0);

        var package = Model.GetOfflineData();
        // The first entry shows 2 hearts left after a change of -1. The sync to 2 logs nothing,
        // since 2 is what there is. The last field ends in a running number, 000 and then 001, and
        // not in the clock's 500. The log index is one above the player's tie of 4.
        Assert.Equal(
            ("1:5:0:2:-1:2000000000;2:8:9:10:0:2000000001;", 1, 5),
            (package.goodsActionLog, package.count, package.logIndex)
        );
        Assert.Equal(
            "1",
            CompressedJson.Read(package.GetBase64CompressedString()!)!["user_flag_set"]["REVIEW"]["value"].Value
        );
        Assert.NotNull(ServerRequestManager.Instance.CreateOfflineData(default, null));

        // With sync the number is the new count and not a difference: going from 2 to 0 is logged
        // as -2.
        Model.UpdateHeartActionLog(3, 0, 0, isSync: true);
        // A package once handed out is frozen. The new entry waits until the confirmation, which
        // also raises tie to 5.
        Assert.Equal(package.goodsActionLog, Model.GetOfflineData().goodsActionLog);
        Model.DoAfterOfflineDataUpdated();
        Assert.Equal(("3:5:0:0:-2:2000000002;", 5), (Model.GetOfflineData().goodsActionLog, Model.user_attr.tie));
    }

    [Fact]
    public void Changes_that_make_no_sense_are_logged_and_change_nothing()
    {
        string[] complaints =
        [
            "unusable.(85)",
            "inCountDiff == 0",
            "count: -1,",
            "Invalid goods id[1]",
            "prev_count:10",
        ];
        // The complaints stand in the order of the calls below and are announced before these are
        // made.
        foreach (var complaint in complaints)
            LoggedErrors.Expect(complaint);

        Model.ResponseUpdatingModelOnClient(new("85", null));
        Model.UpdateHeartActionLog(1, 0, 0, isSync: false);
        // Three hearts less four would leave -1, so the change is dropped. The ten stars less
        // twelve below fare the same.
        Model.UpdateHeartActionLog(1, -4, 0, isSync: false);
        Model.UpdateAddtionalGoodsActionLog(1, (int)EGoods.CASH, 0, 1);
        Model.UpdateAddtionalGoodsActionLog(1, (int)EGoods.STAR, 0, -12);

        Assert.Equal((3, 10, false), (Model.user_attr.heart, Model.user_attr.star, Model.GetOfflineData().IsVailed()));
    }

    [Fact]
    public void A_snapshot_brings_the_player_back_with_the_time_that_has_passed()
    {
        var savedAt = Model.stm;
        Assert.Equal(0, Model.SaveAsFile());
        Now += TimeSpan.FromSeconds(10);
        // A later answer takes the hearts away and adds item 12. Loading must undo both, since the
        // snapshot replaces the model and is not merged into it.
        Take("""{"user_attr": {"heart": 0}, "item_set": {"12": {"count": 1}}}""");

        Assert.Equal(1, Model.LoadFromFile());

        Assert.Equal(
            (3, 2, 0, "1"),
            (Model.user_attr.heart, Model.GetItemCount(11), Model.GetItemCount(12), Model.GetUserFlag("REVIEW"))
        );
        Assert.Equal(
            ("a", "2", true),
            (Model.reward_list[0].reason, Model.friend_score_set_set["5"]["y"].score, Model.success)
        );
        Assert.Equal(("12", ""), (Model.otp, Model.fail_reason));
        // The loaded time is the saved one plus the 10 seconds that have passed, in milliseconds.
        Assert.Equal(savedAt + 10_000, Model.stm, tolerance: 1);
        Model.DeleteSaveFile();
        // Loading returns 1 when a snapshot was read and 0 when there is none.
        Assert.Equal(0, Model.LoadFromFile());
    }

    [Fact]
    public void The_cache_of_friends_holds_for_its_period()
    {
        CacheFriends();
        Now += TimeSpan.FromMinutes(10);
        // Exactly ten minutes is still within the period; one millisecond more is not.
        Assert.True(Model.LoadFriendSetFromFile());
        Now += TimeSpan.FromMilliseconds(1);
        Assert.False(Model.LoadFriendSetFromFile());
    }

    /// <summary>
    /// Three cases cut the files to 0, 16 or 21 bytes. The last keeps their length but reverses the
    /// first 32 bytes.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(16, false)]
    [InlineData(21, false)]
    [InlineData(32, true)]
    public void A_damaged_file_is_logged_and_starts_afresh(int keptBytes, bool isGarbled)
    {
        CacheFriends();
        Model.UpdateHeartActionLog(1, -1, 0, isSync: false);
        Take("""{"friend_set": {"x": {"user_id": "8"}}}""");
        string[] files = [Model.GetFriendSetPath("7"), FileOf("offline_data_"), FileOf("server_model_")];
        foreach (var file in files)
        {
            var bytes = File.ReadAllBytes(file);
            File.WriteAllBytes(
                file,
                isGarbled ? [.. bytes[..keptBytes].Reverse(), .. bytes[keptBytes..]] : bytes[..keptBytes]
            );
        }

        Assert.False(Model.LoadFriendSetFromFile());
        // A failed load leaves the friends in memory as they were: the one from the latest answer
        // stays.
        Assert.Single(Model.friend_set);
        Assert.False(Model.GetOfflineData().IsVailed());
        Assert.Equal(0, Model.LoadFromFile());
        // The warning has to name the damaged file, and this is checked for the three of them.
        Assert.All(files, file => Assert.Contains(_warnings, line => line.Contains(file)));

        Take(Player);
        Model.UpdateHeartActionLog(2, 1, 0, isSync: false);
        Assert.StartsWith("2:5:0:4:1:", Model.GetOfflineData().goodsActionLog);
        // SaveAsFile is not called here, yet a snapshot can be read again once a new change has
        // been logged.
        Assert.Equal(1, Model.LoadFromFile());
    }
}

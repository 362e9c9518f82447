/*
 * Checks how results move a player forward and what they pay, above all that a repeated, late or
 * worse result neither pays twice nor takes anything back. The tests mostly send batches built
 * from Clear, which makes a stage result, and stageext/info/set entries, which move the player on.
 * They then compare coins, hearts, stars and stages in the answer or after a new login. Some start
 * a second server from the same TestServer, to see what outlasts a restart. A new player has 5000
 * coins unless a test changes the tables, and a first clear of a stage pays 52.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace GameServer.Tests;

public class ProgressTests
{
    [Fact]
    public async Task A_daily_stage_is_done_by_its_clear_in_space_and_pays_by_its_place()
    {
        // Skipping is allowed so that the player can be put at stage 41 in both worlds without
        // playing forty stages in each.
        await using var test = new TestServer { AllowsSkipping = true };
        test.WriteTable(
            "daily_stage",
            """[{"id":1,"stage_num":2,"event_reward_group_id":1},{"id":2,"stage_num":3,"event_reward_group_id":1}]"""
        );
        // Grades run against the order of the rows, so a lookup by position instead of grade would
        // give 30 for the first stage.
        test.WriteTable(
            "event_reward",
            """[{"id":1,"group_id":1,"grade":3,"item_ids":"2:0:30"},{"id":2,"group_id":1,"grade":2,"item_ids":"2:0:20"},{"id":3,"group_id":1,"grade":1,"item_ids":"2:0:10"}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        foreach (var season in (int[])[1, 2])
            await client.Call(
                "stageext/info/set",
                ("season", season),
                ("stage", 41),
                ("episode", 3),
                ("force", "true")
            );

        var stages = await Stages();
        // The day's set may have two stages or three, so just the first two are compared: they pay
        // by grades 1 and 2.
        Assert.Equal(["2:0:10", "2:0:20"], stages.Take(2).Select(stage => stage.Value.At("item_ids").GetString()));
        var first = stages[0].Name;
        // A defeat in space comes first, and so does a clear on the island. Neither may finish the
        // daily stage; the clear in season 2 does.
        await client.Call("stageext/fail", ("season", 2), ("stage_id", first), ("attr_set", "{}"));
        Assert.Equal("0", await StatusAfterClear(season: 1));
        Assert.Equal("1", await StatusAfterClear(season: 2));

        test.Move(86_400);
        // Which set comes first depends on the day, but two days running always give 2 + 3 = 5.
        Assert.Equal(5, stages.Count + (await Stages()).Count); // two and three stages take turns

        async Task<List<System.Text.Json.JsonProperty>> Stages() =>
            [.. (await client.Call("dailystage")).At("daily_stage_info_set").EnumerateObject()];

        async Task<string> StatusAfterClear(int season)
        {
            await client.Call(
                "stageext/attr/set",
                ("season", season),
                ("stage", first),
                ("attr_set", """{"score":"1","star_cnt":"1"}""")
            );
            // Asks for the list anew, since the status is kept by the server and the list read
            // earlier would not change.
            return (await Stages())[0].Value.At("status").GetString()!;
        }
    }

    [Fact]
    public async Task A_result_counts_once_however_often_it_comes()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        var login = await client.LogIn();
        Assert.Equal(5000, login.At("user_attr", "coin").GetInt32());
        // Spends one of the five hearts, which is why CheckFirstClear expects four.
        await client.Call("userattr/heart/decr", ("count", 1), ("change_heart_last", true));

        // One finished game as the client reports it: the result, the move to stage 2 and two used
        // items of kind 11.
        JsonNode[] batch =
        [
            Clear(client, stage: 1, stars: 2, score: 700),
            client.Entry("stageext/info/set", ("season", 1), ("stage", 2), ("episode", 1), ("force", false)),
            client.Entry("item/use", ("stage", 1), ("season", 1), ("items_count_set", """{"11":2}""")),
        ];
        CheckFirstClear(await client.Batch(batch));
        // Last changes with every call, so the form is kept now to be sent again later, even after
        // the restart.
        var form = client.Last;
        CheckFirstClear(await client.Send(form.Path, form.Body)); // the same bytes
        // The same entries in a new form have other bytes, so the server must know them by what
        // they say and not just by the form.
        CheckFirstClear(await client.Batch(batch)); // a new form
        CheckFirstClear(await client.Batch(batch[..2])); // without its item uses
        // The item uses come alone this time and must be known as well, though their batch looked
        // different.
        await client.Batch(batch[2]); // which the client kept for later

        // A second server over the same data shows that both the progress and the memory of what
        // has been counted survive a restart.
        client = TestClient.Of(await test.Start());
        login = await client.LogIn();
        Assert.Equal(5052, login.At("user_attr", "coin").GetInt32());
        // One item is left because the two were taken once. Taking them at each repeat would have
        // run out of items.
        Assert.Equal(1, login.At("item_set", "11", "count").GetInt32());
        CheckFirstClear(await client.Send(form.Path, form.Body));
        CheckFirstClear(await client.Batch(batch));
    }

    [Fact]
    public async Task A_result_that_stands_three_times_in_one_batch_counts_once()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var answer = await client.Batch([.. Enumerable.Range(0, 3).Select(_ => Clear(client, stage: 1))]);
        // One clear pays 52, so 5052 shows that the two copies added nothing, although no answer
        // lay between them.
        Assert.Equal(5052, answer.At("user_attr", "coin").GetInt32());
    }

    [Fact]
    public async Task A_purchase_that_comes_back_after_many_other_changes_is_not_made_again()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        await client.Call("payment/package", ("package_id", 1), ("count", 1));
        var form = client.Last;
        // A hundred other changes come in between, so that a memory of just the last few forms
        // would have lost the purchase.
        for (var change = 0; change < 100; change++)
            await client.Call("userflag/update", ("key", "SWITCH"), ("value", change));
        // The package cost 30 of the 100 rubies. Paying again would leave 40.
        Assert.Equal(70, (await client.Send(form.Path, form.Body)).At("user_attr", "cash").GetInt32());
    }

    /// <summary>After the last heart has been played. "free" buys half an hour of hearts, "event" goes to an hour of them for all, and "wait" sees them end.</summary>
    [Theory]
    [InlineData("result", "refused")]
    [InlineData("letter start result result", "counted refused")]
    [InlineData("letter result result", "counted counted")] // one is left
    [InlineData("free result result", "counted counted")]
    [InlineData("free wait result result", "counted refused")] // the first was played in time, and came late
    [InlineData("event result result", "counted counted")]
    [InlineData("event wait result result", "counted refused")]
    public async Task Without_a_heart_a_result_needs_a_start_that_was_paid_or_free(string deeds, string results)
    {
        await using var test = new TestServer();
        test.WriteTable(
            "systems",
            """[{"key":"heart_time","value":"90000"},{"key":"register_item_ids","value":"2:0:5000,-5:0:1"}]"""
        );
        // The first event starts at 43200 seconds, which is noon, and plays for 3600, until one
        // o'clock. The second has another event_id and must not free any hearts, or the refused
        // cases would count.
        test.WriteTable(
            "server_event_plan",
            """
            [{"id":1,"event_id":2001,"round_days":1,"start":43200,"play":3600,"etc":"{}"},
             {"id":2,"event_id":2002,"round_days":1,"start":0,"play":86400,"etc":"{}"}]
            """ // hearts are free from noon on, in three hours; another event goes on all day
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var letters = (await client.Call("message/list")).At("message_set").EnumerateObject();
        // Goes up with each report, so that a later result is a new play. With the same number it
        // would pass as a repeat and hide a refusal.
        var plays = 0;
        // Each of the five starts is followed by its result, so no paid start is left over for the
        // deeds below.
        for (var hearts = 5; hearts > 0; hearts--)
        {
            await client.Call("userattr/heart/decr", ("count", 1));
            Assert.True(await Report());
        }

        List<string> heard = [];
        // A letter brings one heart. If a start spends it, that start covers one result and the
        // next is refused. If it is kept, both results count, since the player still has a heart.
        // Free hearts let results through while they last, and after they end one late result is
        // still taken.
        foreach (var deed in deeds.Split(' '))
            if (deed == "letter")
                await client.Call("message/accept", ("msg_id", letters.Single().Name));
            else if (deed == "start")
                await client.Call("userattr/heart/decr", ("count", 1));
            else if (deed == "free")
                await client.Call("payment/package", ("package_id", 3), ("count", 1));
            else if (deed == "event")
                test.Move(3 * 3600 + 60);
            else if (deed == "wait")
                test.Move(3600);
            else
                heard.Add(await Report() ? "counted" : "refused");
        Assert.Equal(results, string.Join(' ', heard));

        // A refused report has an error in its answer, and the codes don't matter here.
        async Task<bool> Report() =>
            !(await client.Batch(Clear(client, stage: 1, plays: ++plays))).TryGetProperty("error", out _);
    }

    [Fact]
    public async Task A_result_may_bring_along_one_that_got_no_answer()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        // This result is counted now. The batches below carry it again, as a client would that
        // never saw the answer.
        await client.Batch(Clear(client, stage: 1, stars: 2));
        for (var times = 0; times < 2; times++)
        {
            var player = (await client.Batch(Clear(client, stage: 1, stars: 2), Clear(client, stage: 2))).At(
                "user_attr"
            );
            // Two clears make 5000 + 2 * 52 = 5104 coins and 2 + 1 = 3 stars. The second round
            // repeats the whole batch and must find the same.
            Assert.Equal((5104, 3), (player.At("coin").GetInt32(), player.At("star").GetInt32()));
        }
    }

    [Fact]
    public async Task A_batch_with_one_bad_entry_changes_nothing()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        // The first entry is fine by itself, and the second asks for 4 items where the player has
        // 3. The error must undo the clear that came before it in the batch.
        var answer = await client.Batch(
            Clear(client, stage: 1),
            client.Entry("item/use", ("stage", 1), ("season", 1), ("items_count_set", """{"11":4}"""))
        );
        Assert.Equal("1103", answer.At("error", "code").GetString());
        // A refused batch answers with the error alone, so the client is told of no progress that
        // was not kept.
        Assert.Single(answer.EnumerateObject());
        Assert.Equal(5000, (await client.LogIn()).At("user_attr", "coin").GetInt32());
        Assert.Empty(
            (await client.Call("stageext/all", ("season", 1), ("stage_min", 1), ("stage_max", 40)))
                .At("stage_set")
                .EnumerateObject()
        );
    }

    [Fact]
    public async Task A_replay_or_a_defeat_never_takes_progress_back()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        await client.Batch(
            Clear(client, stage: 1, stars: 3, score: 900, plays: 1),
            client.Entry("stageext/info/set", ("season", 1), ("stage", 2), ("episode", 1), ("force", false))
        );
        // A worse replay that also tries to set the current stage back from 2 to 1.
        await client.Batch(
            Clear(client, stage: 1, stars: 1, score: 200, plays: 2),
            client.Entry("stageext/info/set", ("season", 1), ("stage", 1), ("episode", -1), ("force", false))
        );
        // The defeat has the highest score, 950, but no stars, so it must not replace the 900.
        var answer = await client.Batch(
            client.Entry(
                "stageext/fail",
                ("season", 1),
                ("stage_id", 1),
                ("attr_set", """{"score":"950","play_time":"3","star_cnt":"0","star_rank":1}""")
            )
        );
        // Stars and score keep their best values, while play_time takes the latest play, 3.
        Assert.Equal(
            ("3", "900", "3"),
            (
                answer.At("stage_set", "1", "star_cnt").GetString(),
                answer.At("stage_set", "1", "score").GetString(),
                answer.At("stage_set", "1", "play_time").GetString()
            )
        );
        Assert.Equal(2, answer.At("stage_info_set", "1", "current_stage").GetInt32());
        Assert.Equal("1", answer.At("stage_info_set", "1", "star3_cnt").GetString());
    }

    [Fact]
    public async Task An_episode_is_complete_with_its_last_stage_and_opens_the_next()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        // The reward for an episode's stars is refused as long as the episode has not been played.
        Assert.Equal(
            "1105",
            (await client.Call("episodeext/star/mission", ("episode", 1))).At("error", "code").GetString()
        );
        // Whole division keeps the episode at 1 for stages 1 to 19, and 20 / 20 + 1 gives 2 with
        // the last stage.
        for (var stage = 1; stage <= 20; stage++)
            await client.Batch(
                Clear(client, stage, stars: 3),
                client.Entry(
                    "stageext/info/set",
                    ("season", 1),
                    ("stage", stage + 1),
                    ("episode", stage / 20 + 1),
                    ("force", false)
                )
            );
        var answer = await client.Call("episodeext/unlock", ("season", 1), ("episode", 2), ("type", "time"));
        Assert.Equal(
            (21, 2),
            (
                answer.At("stage_info_set", "1", "current_stage").GetInt32(),
                answer.At("stage_info_set", "1", "current_episode").GetInt32()
            )
        );

        var episodes = await client.Call("episodeext/all", ("season", 1), ("episode_min", 1), ("episode_max", 2));
        // Twenty stages with three stars make 60. The text is compared as a whole, so the order of
        // the fields and the numbers written as text count too, and episode 2 must not appear yet.
        Assert.Equal(
            """{"1":{"season":"1","star_cnt":"60","star_rewarded":"","complete":"true"}}""",
            episodes.At("episode_set_set", "1").ToString()
        );

        Assert.Equal(
            "3:11:1",
            (await client.Call("stageext/star/mission", ("season", 1), ("stage_id", 5)))
                .At("reward_list")[0]
                .At("item_ids")
                .GetString()
        );
        // The stage's reward has just been given, so asking again is refused.
        Assert.Equal(
            "1105",
            (await client.Call("stageext/star/mission", ("season", 1), ("stage_id", 5))).At("error", "code").GetString()
        );
        // This is the call that was refused at the start. It now succeeds, and star_rewarded is no
        // longer empty.
        Assert.NotEqual(
            "",
            (await client.Call("episodeext/star/mission", ("episode", 1)))
                .At("episode_set_set", "1", "1", "star_rewarded")
                .GetString()
        );
    }

    /// <summary>
    /// Both orders are tried because the last gift must come with whichever world is finished
    /// second.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public async Task Each_episode_and_each_world_pay_once_and_the_last_stage_of_all_pays_most(params int[] worlds)
    {
        await using var test = new TestServer();
        test.WriteTable(
            "episode_config",
            """[{"id":1,"season":1,"unlock_reward":"1:0:5"},{"id":2,"season":2,"unlock_reward":"1:0:5"}]"""
        );
        test.WriteTable(
            "systems",
            """[{"key":"s1_stage_all_clear_reward","value":"1:0:50"},{"key":"s2_stage_all_clear_reward","value":"1:0:50"},{"key":"stage_all_clear_reward","value":"1:0:300"}]"""
        );
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        List<int> balances = [];
        foreach (var world in worlds)
            for (var stage = 1; stage <= 40; stage++)
            for (var plays = 1; plays <= 2; plays++)
            {
                var answer = await client.Batch(
                    Clear(client, stage, plays: plays, world: world),
                    client.Entry("stageext/info/set", ("season", world), ("stage", stage + 1), ("episode", -1))
                );
                balances.Add(answer.At("user_attr", "cash").GetInt32());
            }
        // Distinct keeps the steps in order. Stage 20 brings 5 and stage 40 brings 50, which makes
        // 55. In the second world stage 20 makes 60, and stage 40 adds its own 50 and the 300 for
        // both worlds: 410.
        Assert.Equal([0, 5, 55, 60, 410], balances.Distinct());

        test.Move(86_400);
        var rested = await client.Call("userattr/heart/sync");
        // A full day is enough for the hearts to fill up, and their limit has risen from 5 to 6.
        Assert.Equal(6, rested.At("user_attr", "heart").GetInt32()); // one more for the whole island
    }

    [Fact]
    public async Task Who_had_cleared_both_worlds_before_there_was_a_last_gift_gets_it_at_the_next_start()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        foreach (var world in (int[])[1, 2])
            for (var stage = 1; stage <= 40; stage++)
                await client.Batch(
                    Clear(client, stage, world: world),
                    client.Entry("stageext/info/set", ("season", world), ("stage", stage + 1), ("episode", -1))
                );

        // The gift enters the table after both worlds are done, and a new server has to be started
        // to read it. No further clear will come to set it off, so the login must.
        test.WriteTable("systems", """[{"key":"stage_all_clear_reward","value":"1:0:300"}]""");
        client = TestClient.Of(await test.Start());
        var login = await client.LogIn();
        // The gift is named in the answer to the first login, so that the client can show it.
        Assert.Equal("evt/stage_clear/all", login.At("reward_list")[0].At("reason").GetString());
        // Two more logins find 100 + 300 = 400 and not more, so the gift comes once.
        for (var start = 0; start < 2; start++)
            Assert.Equal(400, (await client.LogIn()).At("user_attr", "cash").GetInt32());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task No_stage_is_skipped_unless_a_developer_forces_it(bool isAllowed)
    {
        await using var test = new TestServer { AllowsSkipping = isAllowed };
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        // A clear without stars, a clear of stage 2 before stage 1, a move to stage 2 without a
        // clear, and a move to episode 2 from its first stage. They are sent one by one, so that
        // each has to be refused by itself.
        JsonNode[] cheats =
        [
            Clear(client, stage: 1, stars: 0),
            Clear(client, stage: 2),
            GoTo(2, 1, force: false),
            GoTo(1, 2, force: false),
        ];
        foreach (var cheat in cheats)
            Assert.Equal("1003", (await client.Batch(cheat)).At("error", "code").GetString());
        var unlocked = await client.Call("episodeext/unlock", ("season", 1), ("episode", 2));
        // Unlocking too early is answered without moving the player on.
        Assert.Equal(1, unlocked.At("stage_info_set", "1", "current_episode").GetInt32());

        // The forced move and the clear share a batch, so stage 30 can count just because the move
        // before it was accepted. Without permission the whole batch fails.
        var forced = await client.Batch(GoTo(30, 2, force: true), Clear(client, stage: 30));
        Assert.Equal(isAllowed, !forced.TryGetProperty("error", out _));

        JsonNode GoTo(int stage, int episode, bool force) =>
            client.Entry("stageext/info/set", ("season", 1), ("stage", stage), ("episode", episode), ("force", force));
    }

    [Fact]
    public async Task A_result_pays_no_more_than_the_level_of_the_players_stars()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        var answer = await client.Call(
            "stageext/attr/set",
            ("season", 1),
            ("stage", 1),
            ("attr_set", """{"star_cnt":"1","star_rank":999}""")
        );
        // A rank of 999 adds 2 to the 50, as much as the rank of 2 that Clear sends, so the server
        // must limit what the client claims.
        Assert.Equal(5000 + 50 + 2, answer.At("user_attr", "coin").GetInt32());
    }

    /// <summary>
    /// Builds a result without sending it, so that it can stand in a batch or be sent again. Tests
    /// raise plays for a new play of the same stage and keep it for a repeat. Counts are written as
    /// text, as the checks read them back, but star_rank is a number.
    /// </summary>
    static JsonNode Clear(TestClient client, int stage, int stars = 1, int score = 100, int plays = 1, int world = 1) =>
        client.Entry(
            "stageext/attr/set",
            ("season", world),
            ("stage", stage),
            (
                "attr_set",
                $$"""{"season":"{{world}}","score":"{{score}}","play_time":"{{plays}}","star_cnt":"{{stars}}","created":null,"star_rank":2}"""
            )
        );

    /// <summary>
    /// Expects the state after one start and one clear of stage 1 with 2 stars and 700 points: 5000
    /// + 52 coins and 5 - 1 hearts. A repeated result must get this full answer again and not an
    /// error or an empty one.
    /// </summary>
    static void CheckFirstClear(JsonElement answer)
    {
        var stage = answer.At("stage_set", "1");
        Assert.Equal(
            ("2", "700", "1"),
            (stage.At("star_cnt").GetString(), stage.At("score").GetString(), stage.At("play_time").GetString())
        );
        Assert.Equal(2, answer.At("stage_info_set", "1", "current_stage").GetInt32());
        Assert.Equal("2", answer.At("episode_set_set", "1", "1", "star_cnt").GetString());
        Assert.Equal(
            (5052, 4, 2),
            (
                answer.At("user_attr", "coin").GetInt32(),
                answer.At("user_attr", "heart").GetInt32(),
                answer.At("user_attr", "star").GetInt32()
            )
        );
    }
}

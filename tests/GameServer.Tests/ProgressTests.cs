using System.Text.Json;
using System.Text.Json.Nodes;

namespace GameServer.Tests;

public class ProgressTests
{
    [Fact]
    public async Task A_result_counts_once_however_often_it_comes()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        var login = await client.LogIn();
        Assert.Equal(5000, login.GetProperty("user_attr").GetProperty("coin").GetInt32());
        await client.Call("userattr/heart/decr", ("count", 1), ("change_heart_last", true));

        var batch = Clear(client, stage: 1, stars: 2, score: 700);
        CheckFirstClear(await client.Batch(batch));
        var form = client.Last;
        CheckFirstClear(await client.Send(form.Path, form.Body));                 // the same bytes
        CheckFirstClear(await client.Batch(Copy(batch)));                         // a new form
        CheckFirstClear(await client.Batch(Copy(batch)[..2]));                    // without its item uses

        client = TestClient.Of(await test.Start());
        login = await client.LogIn();
        Assert.Equal(5052, login.GetProperty("user_attr").GetProperty("coin").GetInt32());
        CheckFirstClear(await client.Send(form.Path, form.Body));
        CheckFirstClear(await client.Batch(Copy(batch)));
    }

    static JsonNode[] Clear(TestClient client, int stage, int stars, int score) =>
    [
        client.Entry("stageext/attr/set", ("season", 1), ("stage", stage),
            ("attr_set", $$"""{"season":"1","score":"{{score}}","play_time":"1","star_cnt":"{{stars}}","created":null,"star_rank":2}""")),
        client.Entry("stageext/info/set", ("season", 1), ("stage", stage + 1), ("episode", 1), ("force", false)),
        client.Entry("item/use", ("stage", stage), ("season", 1), ("items_count_set", """{"11":2}""")),
    ];

    static void CheckFirstClear(JsonElement answer)
    {
        string text = answer.ToString();
        Assert.False(answer.TryGetProperty("error", out _), text);
        var stage = answer.GetProperty("stage_set").GetProperty("1");
        Assert.Equal(("2", "700", "1"), (stage.GetProperty("star_cnt").GetString(), stage.GetProperty("score").GetString(), stage.GetProperty("play_time").GetString()));
        Assert.Equal(2, answer.GetProperty("stage_info_set").GetProperty("1").GetProperty("current_stage").GetInt32());
        Assert.Equal("2", answer.GetProperty("episode_set_set").GetProperty("1").GetProperty("1").GetProperty("star_cnt").GetString());
        var player = answer.GetProperty("user_attr");
        Assert.Equal((5052, 4, 2), (player.GetProperty("coin").GetInt32(), player.GetProperty("heart").GetInt32(), player.GetProperty("star").GetInt32()));
    }

    static JsonNode[] Copy(JsonNode[] entries) => [.. entries.Select(entry => entry.DeepClone())];
}

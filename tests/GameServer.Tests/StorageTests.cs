namespace GameServer.Tests;

public class StorageTests
{
    [Fact]
    public async Task A_server_that_was_killed_has_all_that_it_answered()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        for (int i = 1; i <= 20; i++)
        {
            await client.Call("userflag/update", ("key", "A"), ("value", i));
            if (i % 7 != 0)
                continue;
            // What lies on the disk at this moment is what a killed process leaves.
            string left = Directory.CreateDirectory(test.Data + i).FullName;
            foreach (string file in Directory.EnumerateFiles(test.Data))
                File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
            await using var next = await test.StartOther(left);
            var player = TestClient.Of(next);
            await player.LogIn();
            Assert.Equal(i.ToString(), (await player.Call("userflag")).At("user_flag_set", "A", "value").GetString());
        }
    }

    [Fact]
    public async Task Two_servers_never_share_their_players()
    {
        await using var test = new TestServer();
        await test.Start();
        var error = await Assert.ThrowsAsync<IOException>(() => test.StartOther(test.Data));
        Assert.Contains("Another server", error.Message);
    }

    [Fact]
    public async Task A_table_is_sent_again_when_it_changed()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        var tables = (await client.LogIn()).At("statics");
        string held =
            "{"
            + string.Join(
                ',',
                tables.EnumerateObject().Select(table => $"\"{table.Name}\":{table.Value.At("version")}")
            )
            + "}";
        Assert.False((await client.LogIn(versions: held)).TryGetProperty("statics", out _));

        test.WriteTable("item", """[{"id":11},{"id":12}]""");
        client = TestClient.Of(await test.Start());
        var changed = Assert.Single((await client.LogIn(versions: held)).At("statics").EnumerateObject());
        Assert.Equal(("item", 2), (changed.Name, changed.Value.At("data").GetArrayLength()));
    }
}

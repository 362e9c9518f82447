/*
 * Runs two servers in one test world and compares their lists of first comers in a capsule race.
 * One player asks every hour for six days, the other only once at the end, so equal answers show
 * that the list doesn't depend on anybody looking.
 */
namespace GameServer.Tests;

public class CapsuleRaceTests
{
    [Fact]
    public async Task First_comers_stand_in_the_order_in_which_they_came_also_when_nobody_looked()
    {
        await using var world = new TestServer();
        world.WriteTable(
            "server_event_plan",
            """[{"id":1,"event_id":5,"contest_id":5,"round_days":14,"start":0,"play":604800,"reward":259200,"settings":"gacha_event","conn_data_ids":"1","etc":"{}"}]"""
        );
        world.WriteTable("gacha_event", """[{"id":1,"comp_swan_count":60}]""");
        world.WriteTable(
            "contest",
            """[{"id":5,"group_member":10,"rival_gains":"1,3,10","rival_goes_per_day":"2-12"}]"""
        );
        var server = await world.Start();
        // It has a data folder of its own, so the two lists are worked out apart.
        await using var other = await world.StartOther(world.Data + "-other");
        world.Move((int)(server.NextEvent(EventKind.Gacha)!.Start - world.GetUtcNow()).TotalSeconds);
        var watcher = await Join(server);
        var latecomer = await Join(other);

        for (var hour = 0; hour < 6 * 24; hour++)
        {
            world.Move(3600);
            await watcher.Call("gacharace");
        }

        var seen = await FirstComers(watcher);
        // Counts the entries by how often "user_id" occurs in the text. Without this, two empty
        // lists would pass as equal.
        Assert.InRange(seen.Split("user_id").Length - 1, 5, 9);
        Assert.Equal(seen, await FirstComers(latecomer));
    }

    static async Task<TestClient> Join(LocalServer server)
    {
        var client = TestClient.Of(server);
        await client.LogIn();
        await client.Call("contest/start", ("event_ids", "5"));
        return client;
    }

    /// <summary>
    /// The list is compared as JSON text, so the order of its entries counts too.
    /// </summary>
    static async Task<string> FirstComers(TestClient client) =>
        (await client.Call("gacharace")).At("gacharace_firstcome_list").ToString();
}

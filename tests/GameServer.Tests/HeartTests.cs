namespace GameServer.Tests;

public class HeartTests
{
    /// <summary>Steps: "spend n", or seconds by which the clock moves; then the hearts there are.</summary>
    [Theory]
    [InlineData("spend 2 = 3, 899 = 3, 1 = 4, 900 = 5, 9000 = 5")]
    [InlineData("spend 1 = 4, 600 = 4, spend 1 = 3, 300 = 4, 899 = 4, 1 = 5")] // the second heart does not start the wait anew
    [InlineData("spend 3 = 2, 900 = 3, -900 = 3, 900 = 3, 900 = 4")] // nothing is gained by putting the clock back
    [InlineData("spend 3 = 2, 86400 = 5, spend 3 = 2, -86400 = 2, 2700 = 2, 900 = 3")] // not even by a day
    [InlineData("86400 = 5, spend 2 = 3, -86400 = 3, 899 = 3, 1 = 4")] // and nobody waits a day for a clock that was wrong
    public async Task Hearts_follow_the_clock(string steps)
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        foreach (var step in steps.Split(", "))
        {
            var parts = step.Split(" = ");
            if (parts[0].StartsWith("spend "))
                for (var i = 0; i < int.Parse(parts[0][6..]); i++)
                    await client.Call("userattr/heart/decr", ("count", 1), ("change_heart_last", false));
            else
                test.Move(int.Parse(parts[0]));
            var player = (await client.Call("userattr/heart/sync", ("heart_new", 99), ("heart_tm", 0))).At("user_attr");
            Assert.True(player.At("heart").GetInt32() == int.Parse(parts[1]), $"{step}: {player}");
        }
    }

    [Fact]
    public async Task No_heart_no_stage()
    {
        await using var test = new TestServer();
        var client = TestClient.Of(await test.Start());
        await client.LogIn();
        for (var i = 0; i < 5; i++)
            await client.Call("userattr/heart/decr", ("count", 1));
        Assert.Equal("1104", (await client.Call("userattr/heart/decr", ("count", 1))).At("error", "code").GetString());
    }
}

/*
 * Checks in over two weeks on a server whose attend_reward table holds three gifts for plan 1 and
 * two for plan 2, and tells from the change in the player's coins which gift was paid.
 */
namespace GameServer.Tests;

public class AttendanceTests
{
    const int Day = 86_400;

    /// <summary>The test's first day begins a week. Each gift has another amount.</summary>
    [Fact]
    public async Task Each_check_in_pays_the_next_gift_of_the_weeks_plan()
    {
        await using var test = new TestServer();
        test.WriteTable(
            "attend_reward",
            """
            [{"id":1,"attend_type":1,"attend_count":1,"item_ids":"2:0:11"},{"id":2,"attend_type":1,"attend_count":2,"item_ids":"2:0:12"},
             {"id":3,"attend_type":1,"attend_count":3,"item_ids":"2:0:13"},{"id":4,"attend_type":2,"attend_count":1,"item_ids":"2:0:21"},
             {"id":5,"attend_type":2,"attend_count":2,"item_ids":"2:0:22"}]
            """
        );
        var client = TestClient.Of(await test.Start());
        var coins = (await client.LogIn()).At("user_attr", "coin").GetInt64();

        List<string> gifts = [];
        // The numbers are steps from the check-in before, so the days are 0, 0, 1, 3, 7, 13 and
        // 14: plan 1 pays in the first week, plan 2 in the second, and day 14 starts again with
        // gift 11.
        foreach (var daysLater in (int[])[0, 0, 1, 2, 4, 6, 1])
        {
            test.Move(daysLater * Day);
            gifts.Add($"{await Gift(plan: 1)} {await Gift(plan: 2)}");
        }
        Assert.Equal(["11 -", "0 -", "12 -", "13 -", "- 21", "- 22", "11 -"], gifts);

        async Task<string> Gift(int plan)
        {
            var answer = await client.Call("attend/checkin", ("attend_type", plan));
            if (answer.TryGetProperty("error", out _))
                return "-";
            // A second check-in on the same day is not refused but adds nothing, hence "0" and not
            // "-".
            var before = coins;
            coins = (await client.Call("userattr")).At("user_attr", "coin").GetInt64();
            return $"{coins - before}";
        }
    }
}

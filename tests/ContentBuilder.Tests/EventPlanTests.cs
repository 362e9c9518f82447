/*
 * Feeds small event plans to the content build and expects exactly one complaint from each. One
 * test puts a flawed row behind a sound one and checks the line and the words of the message. The
 * other fills one side of the map with one banner too many, with lines that it generates. Both
 * build in a temporary TestContent, which is disposed at the end of the test.
 */
namespace ContentBuilder.Tests;

public sealed class EventPlanTests
{
    const string Race = """
        {"id": 1, "event_id": 3, "name": "RACE", "day": 12, "play": "4d", "reward": "2d", "settings": "race", "conn_data_id": 1, "from_stage": 6}
        """;

    /// <summary>
    /// Each case gives only the columns of the second row; its id of 2 is added below. So a message
    /// about the run with the id 2 means that the row collides with itself.
    /// </summary>
    [Theory]
    [InlineData(""" "event_id": 3, "day": 4, "play": "1d", "reward": "1d" """, "touches the run with the id 1")]
    [InlineData(""" "event_id": 9, "day": 1, "play": "14d" """, "touches the run with the id 2")]
    [InlineData(
        """ "event_id": 9, "day": 13, "play": "1d", "off": true, "from_stage": 6, "etc": {"owner": 3} """,
        "is a hot time"
    )]
    [InlineData(""" "event_id": 9, "day": 1, "play": "1d", "settings": "race", "conn_data_id": [1, 5] """, "the id 5")]
    [InlineData(
        """ "event_id": 3, "day": 6, "play": "1d", "reward": "1d", "settings": "race", "conn_data_id": 2 """,
        "pays nothing"
    )]
    [InlineData(""" "event_id": 9, "day": 1, "play": "1d", "reward": "1d" """, "contest has no row with the id 9")]
    [InlineData(""" "event_id": 9, "day": 1, "play": "1d", "banner_order": 100 """, "can't have the banner_order 100")]
    [InlineData(""" "event_id": 9, "day": 1, "play": "3 days" """, "is a time such as")]
    [InlineData(""" "event_id": 9, "day": 13, "play": "1d", "from_stage": 6 """, "introduced together with RACE")]
    [InlineData(""" "event_id": 9, "day": 12, "play": "1d", "off": true, "etc": {"owner": 3} """, "is met no earlier")]
    [InlineData(
        """ "event_id": 9, "day": 12, "play": "5d", "off": true, "from_stage": 6, "etc": {"owner": 3} """,
        "ends within its play"
    )]
    [InlineData(""" "event_id": 9, "day": 1, "play": "1d", "baner_order": 1 """, "did you mean banner_order?")]
    public void A_mistake_in_the_plan_stops_the_build_with_its_line(string columns, string told)
    {
        using var content = new TestContent(
            ("tables/server_event_plan.json", $"[\n{Race},\n\n{{\"id\": 2, {columns}}}\n]"),
            ("tables/contest.json", """[{"id": 3}]"""),
            (
                "tables/race.json",
                """[{"id": 1, "result_reward_group_id": 7}, {"id": 2, "result_reward_group_id": 8}]"""
            ),
            ("tables/event_reward.json", """[{"id": 1, "group_id": 7}]""")
        );

        var mistake = Assert.Single(content.Build());

        Assert.StartsWith("tables/server_event_plan.json(4)", mistake);
        Assert.Contains(told, mistake);
    }

    /// <summary>A contest that still pays counts with the events of its side. Of one event more, the last line is too much.</summary>
    [Theory]
    [InlineData("right", 101, 10, 4)]
    [InlineData("left", 10, 101, 5)]
    public void A_side_of_the_map_has_room_for_so_many_banners(string side, int order, int otherOrder, int room)
    {
        static string Line(int id, int day, int order, string times = """ "play": "1d" """) =>
            $$"""{"id": {{id}}, "event_id": {{id}}, "off": true, "day": {{day}}, "banner_order": {{order}}, {{times}}}""";
        // For the right side, with room for 4, the ids 1 to 4 fill it and 10 is the fifth; 11 lies
        // on the other side and must not count. On day 3 the play of id 1 is over and only its
        // reward still runs, so the sum is reached only if paying contests count.
        string[] lines =
        [
            Line(1, day: 1, order, """ "play": "1d", "reward": "3d" """),
            .. Enumerable.Range(2, room - 1).Select(id => Line(id, day: 2, order + 1, """ "play": "2d" """)),
            Line(10, day: 3, order + 2),
            Line(11, day: 3, otherOrder),
        ];
        using var content = new TestContent(("tables/server_event_plan.json", $"[{string.Join(',', lines)}]"));

        Assert.Contains($"{room + 1} banners at the {side}", Assert.Single(content.Build()));
    }
}

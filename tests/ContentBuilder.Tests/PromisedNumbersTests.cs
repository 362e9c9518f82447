/*
 * Reads the numbers out of shipped texts and compares them with their source: the reward time in
 * the event plan, or the stages that hold spaceships. NumbersIn gives one list for each language,
 * so a translation that was forgotten after a change fails too.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace ContentBuilder.Tests;

/// <summary>Texts that name a number keep to the table or the stages that it comes from, in both languages.</summary>
public sealed class PromisedNumbersTests
{
    static readonly DirectoryInfo Content = ShippedStagesTests.ContentFolder();

    [Theory]
    [InlineData("running", "RUNNING_RULE_REWARD", "RUNNING_END")]
    [InlineData("festival", "FESTIVAL_RULE_REWARD", "BLIVBLIV_FESTIVAL")]
    [InlineData("fishing", "POPUP_FISHING_DEATIL_REWARD_MESSAGE", "FISHING_KING")]
    [InlineData("bakery", "BAKERY_INFO_REWARD", "BAKERY")]
    [InlineData("dice", "WONDERLAND_RULES_RANK", "WONDER")]
    [InlineData("candy", "POPUP_CANDY_FACTORY_DETAIL_DESC_6", "CANDY_FACTORY")]
    [InlineData("gacha", "POPUP_GACHA_COINS_DESC", "GACHA")]
    public void Rules_say_for_how_long_a_contest_pays(string file, string key, string contest)
    {
        // Single throws if no row or more than one has this name, so a contest must stand in the
        // plan exactly once.
        var line = Read("tables/events/server_event_plan.json")
            .AsArray()
            .Single(line => (string?)line!["name"] == contest);
        // The reward has to be written in whole days: "3d" becomes "3".
        var days = ((string)line!["reward"]!).TrimEnd('d');

        // Whole numbers are compared, so 3 isn't found in 13. Other numbers may stand in the text
        // as well.
        Assert.All(NumbersIn(file, key), numbers => Assert.Contains(days, numbers));
    }

    [Theory]
    [InlineData("FESTIVAL_RULE_SHIP")]
    [InlineData("FESTIVAL_COLLECTS_5")]
    public void The_festival_names_the_stages_that_have_spaceships(string key)
    {
        var stages = ShippedStagesTests.StagesWithSpaceships().Select(stage => $"{stage}");

        // Here the text may name no other number, and must list the stages in rising order.
        Assert.All(NumbersIn("festival", key), numbers => Assert.Equal(stages, numbers));
    }

    /// <summary>One list for each language.</summary>
    static IEnumerable<List<string>> NumbersIn(string file, string key) =>
        Read($"locale/{file}.json")[key]!
            .AsObject()
            .Select(text => Regex.Matches((string)text.Value!, @"\d+").Select(match => match.Value).ToList());

    static JsonNode Read(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(Content.FullName, file)))!;
}

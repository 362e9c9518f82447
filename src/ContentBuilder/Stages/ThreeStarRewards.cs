namespace ContentBuilder;

/// <summary>What three stars pay on a stage whose file doesn't say.</summary>
static class ThreeStarRewards
{
    const string Coins = "2:0:300";

    /// <summary>For every fifth stage, in turn; the last falls on the end of an episode.</summary>
    static readonly string[] Milestones = ["3:1:1", "3:11:1", "3:2:1", "1:0:5"];

    public static string Usual(int stage) => stage % 5 == 0 ? Milestones[(stage / 5 - 1) % Milestones.Length] : Coins;
}

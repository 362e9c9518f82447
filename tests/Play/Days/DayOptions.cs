/*
 * Turns command line arguments into an immutable set of options. Read takes out --trace wherever
 * it stands and applies the rest as pairs of name and value, each to a copy of the options so far,
 * so a repeated name keeps its last value.
 */
namespace Zemvora2.Play.Days;

/// <summary>What the restless players do. A process that is told its platform is one of them.</summary>
sealed record DayOptions(
    int Days = 14,
    int Seed = 1,
    int Seeds = 1,
    int Kills = 0,
    Sns.Platform? Platform = null,
    bool Traces = false
)
{
    public static DayOptions Read(string[] arguments)
    {
        var options = new DayOptions(Traces: arguments.Contains("--trace"));
        // A name without its value ends up alone in the last chunk, matches no pair and throws, as
        // an unknown name does.
        foreach (var pair in arguments.Where(static argument => argument != "--trace").Chunk(2))
            options = pair switch
            {
                ["--days", var days] => options with { Days = Options.Number(days, 1) },
                ["--seed", var seed] => options with { Seed = Options.Number(seed, 0) },
                ["--seeds", var seeds] => options with { Seeds = Options.Number(seeds, 1) },
                ["--kills", var kills] => options with { Kills = Options.Number(kills, 0) },
                ["--as", "guest"] => options with { Platform = Sns.Platform.STANDALONE },
                ["--as", "member"] => options with { Platform = Sns.Platform.YELKO },
                _ => throw new ArgumentException($"There is no option {string.Join(' ', pair)} beside --days"),
            };
        return options;
    }
}

using System.Text.RegularExpressions;
using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

/// <summary>
/// Games on the small stages, as they went when they were written down: a rule that changes by accident changes one of them.
/// Who changes a rule on purpose deletes the games that fail, lets this test write them anew, and reads in the difference what has become of them.
/// </summary>
public sealed partial class RecordedGameTests : IDisposable
{
    readonly SortedSet<string> _heard = new(StringComparer.Ordinal);

    /// <summary>Other tests take the folder away that they have used.</summary>
    public RecordedGameTests()
    {
        Device.UseFolder(Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N")));
        Web.InMemory = static (_, _) => throw new HttpRequestException("No server hears of the hammers");
        Log.Written += Listen;
    }

    public void Dispose() => Log.Written -= Listen;

    public static TheoryData<string, EItemSubType?> Games =>
        [
            .. TestStages.Names.Select(static stage => (stage, (EItemSubType?)null)),
            .. from stage in TestStages.Names
            where stage.StartsWith("mixed", StringComparison.Ordinal)
            from extra in (EItemSubType?[])[LIGHTNING_BLIV, ACTIVE_CLICK_BLIV]
            select (stage, extra),
            ("mixed_minions", FIRECRACKER_BLIV),
            ("mixed_struck", FIRECRACKER_BLIV),
            ("mixed_struck", CALLING_STRAIGHT_BLIV),
        ];

    [Theory, MemberData(nameof(Games))]
    public void A_game_goes_as_it_went(string stage, EItemSubType? extra) =>
        RecordedGame.Check("Games", stage, extra, BeginToListen);

    Func<GameEngine, string> BeginToListen()
    {
        _heard.Clear();
        return engine =>
        {
            var text = $"{string.Join(' ', ["heard", .. _heard])}\n{TestStages.Describe(engine)}";
            _heard.Clear();
            return text;
        };
    }

    // Tests have no table of sounds, so each that is to be played is logged as missing. Chance picks among some that differ in a number.
    void Listen(LogLevel level, string line, string place)
    {
        if (MissingSound().Match(line) is { Success: true } sound)
            _heard.Add(sound.Groups[1].Value);
    }

    [GeneratedRegex(@"^Cannot find soundclip \[(.+?)_?\d*\] of group \[ingame\]")]
    private static partial Regex MissingSound();
}

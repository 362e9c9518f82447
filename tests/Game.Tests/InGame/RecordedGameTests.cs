using System.Runtime.CompilerServices;
using System.Text;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>
/// Games on the small stages, as they went when they were written down: a rule that changes by accident changes one of them.
/// Who changes a rule on purpose deletes the games that fail, lets this test write them anew, and reads in the difference what has become of them.
/// </summary>
public sealed class RecordedGameTests
{
    const int Turns = 12;

    /// <summary>Other tests take the folder away that they have used.</summary>
    public RecordedGameTests() =>
        Device.UseFolder(Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N")));

    public static TheoryData<string, EItemSubType?> Games =>
        [
            .. TestStages.Names.Select(static stage => (stage, (EItemSubType?)null)),
            ("mixed_struck", EItemSubType.LIGHTNING_BLIV),
            ("mixed_struck", EItemSubType.FIRECRACKER_BLIV),
            ("mixed_struck", EItemSubType.CALLING_STRAIGHT_BLIV),
        ];

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [Theory, MemberData(nameof(Games))]
    public void A_game_goes_as_it_went(string stage, EItemSubType? booster)
    {
        var file = Path.Combine(Here(), "../../Stages/Games", $"{stage}{(booster is null ? "" : $"+{booster}")}.txt");
        var recorded = File.Exists(file) ? File.ReadAllText(file) : null;
        var moves = recorded?.Split('\n').Where(static line => line.StartsWith("move ")).Select(MoveOf).ToList();

        var game = Play(stage, booster, moves);

        if (recorded is null)
            File.WriteAllText(file, game);
        Assert.Equal(recorded ?? "Nothing was written down; now it is.", game);
    }

    /// <summary>Plays the moves, or without any those of a player who wants to win. After a victory another game begins.</summary>
    static string Play(string stage, EItemSubType? booster, List<(int From, int To)>? moves)
    {
        var (text, turn) = (new StringBuilder(), 0);
        for (var seed = 1; turn < Turns; seed++)
            TestStages.Play(stage, seed, moves: 40, Choose, booster);
        return text.ToString();

        (int, int)? Choose(GameEngine engine)
        {
            text.Append(TestStages.Describe(engine));
            if (turn == Turns)
                return null;
            var move = moves is null ? new AutoPlayer(engine).ChooseMove() : moves[turn];
            Rand.Game.Seed(turn); // who weighs the moves has drawn, too
            turn++;
            if (move is var (from, to))
                text.Append($"move {from} {to}\n");
            return move;
        }
    }

    static (int, int) MoveOf(string line) =>
        line.Split(' ') is [_, var from, var to] ? (int.Parse(from), int.Parse(to)) : throw new FormatException(line);
}

using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;
using Zemvora2.Play;
using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

/// <summary>
/// Games on the small stages, as they went when they were written down: a rule that changes by accident changes one of them.
/// Who changes a rule on purpose deletes the games that fail, lets this test write them anew, and reads in the difference what has become of them.
/// </summary>
public sealed partial class RecordedGameTests
{
    const int Turns = 12;

    /// <summary>Other tests take the folder away that they have used.</summary>
    public RecordedGameTests()
    {
        Device.UseFolder(Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N")));
        Web.InMemory = static (_, _) => throw new HttpRequestException("No server hears of the hammers");
    }

    /// <summary>An extra is a booster from the start of the game, or a hammer that strikes one obstacle after the other, before every second turn.</summary>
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

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [Theory, MemberData(nameof(Games))]
    public void A_game_goes_as_it_went(string stage, EItemSubType? extra)
    {
        var file = Path.Combine(Here(), "../../Stages/Games", $"{stage}{(extra is null ? "" : $"+{extra}")}.txt");
        var recorded = File.Exists(file) ? File.ReadAllText(file) : null;

        // Who weighs the moves touches the board, so that also a new game is played again.
        var game = Play(stage, extra, MovesOf(recorded ?? Play(stage, extra, moves: null)));

        if (recorded is null)
            File.WriteAllText(file, game);
        Assert.Equal(recorded ?? "Nothing was written down; now it is.", game);
    }

    /// <summary>Plays the moves, or without any those of a player who wants to win. After a victory another game begins.</summary>
    static string Play(string stage, EItemSubType? extra, List<(int From, int To)>? moves)
    {
        var (text, turn) = (new StringBuilder(), 0);
        SortedSet<string> heard = new(StringComparer.Ordinal);
        Log.Written += Listen;
        for (var seed = 1; turn < Turns; seed++)
        {
            var booster = extra == ACTIVE_CLICK_BLIV ? null : extra;
            var played = TestStages.Play(stage, seed, moves: 40, Choose, booster);
            if (played.Failure is not ("" or PlayedGame.NoMove))
                text.Append($"{played.Failure}\n");
        }
        Log.Written -= Listen;
        return text.ToString();

        (int, int)? Choose(GameEngine engine)
        {
            Look();
            if (turn == Turns)
                return null;
            if (extra == ACTIVE_CLICK_BLIV && turn % 2 == 1 && !Strike())
                return null; // it was the last blow
            var move = moves is null ? new AutoPlayer(engine).ChooseMove() : moves[turn];
            Rand.Game.Seed(turn); // who weighs the moves has drawn, too
            turn++;
            if (move is var (from, to))
                text.Append($"move {from} {to}\n");
            return move;

            void Look()
            {
                text.AppendJoin(' ', ["heard", .. heard]).Append('\n').Append(TestStages.Describe(engine));
                heard.Clear();
            }

            bool Strike()
            {
                var cells = engine.obstacleLayer.Obstacles.Select(static obstacle => obstacle.Index).Order().ToList();
                var cell = cells.Count > 0 ? cells[turn * 5 % cells.Count] : turn;
                text.Append($"strike {cell}\n");
                engine.ActiveItemController!.UseItem(cell, ACTIVE_CLICK_BLIV);
                App.RunUntil(() => !engine.Exists() || !engine.IS_RUNNING && !engine.IsItemUsed(), 60);
                if (!engine.Exists() || engine.gameFlowController!.isMissionComplete)
                    return false;
                Look();
                return true;
            }
        }

        // Tests have no table of sounds, so each that is to be played is logged as missing. Chance picks among some that differ in a number.
        void Listen(LogLevel level, string line, string place)
        {
            if (MissingSound().Match(line) is { Success: true } sound)
                heard.Add(sound.Groups[1].Value);
        }
    }

    [GeneratedRegex(@"^Cannot find soundclip \[(.+?)_?\d*\] of group \[ingame\]")]
    private static partial Regex MissingSound();

    static List<(int From, int To)> MovesOf(string game) =>
        [
            .. from line in game.Split('\n')
            where line.StartsWith("move ", StringComparison.Ordinal)
            let cells = line.Split(' ')
            select (int.Parse(cells[1]), int.Parse(cells[2])),
        ];
}

using System.Runtime.CompilerServices;
using System.Text;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>Plays a game on a small stage again, and compares it with a file. Without the file the game is written down.</summary>
static class RecordedGame
{
    const int Turns = 12;

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    /// <summary>
    /// An extra is a booster from the start of the game, or a hammer that strikes one obstacle after the other, before every second turn.
    /// A witness begins to watch, and then tells before each turn what it has noticed.
    /// </summary>
    public static void Check(string folder, string stage, EItemSubType? extra, Func<Func<GameEngine, string>> witness)
    {
        var name = $"{stage}{(extra is null ? "" : $"+{extra}")}.txt";
        var file = Path.Combine(Here(), "../../Stages", folder, name);
        var recorded = File.Exists(file) ? File.ReadAllText(file) : null;

        // Who weighs the moves touches the board, so that also a new game is played again.
        var moves = MovesOf(recorded ?? Play(stage, extra, moves: null, witness()));
        var game = Play(stage, extra, moves, witness());

        if (recorded is null)
            File.WriteAllText(file, game);
        Assert.Equal(recorded ?? "Nothing was written down; now it is.", game);
    }

    /// <summary>Plays the moves, or without any those of a player who wants to win. After a victory another game begins.</summary>
    static string Play(
        string stage,
        EItemSubType? extra,
        List<(int From, int To)>? moves,
        Func<GameEngine, string> witness
    )
    {
        var (text, turn) = (new StringBuilder(), 0);
        for (var seed = 1; turn < Turns; seed++)
        {
            var booster = extra == EItemSubType.ACTIVE_CLICK_BLIV ? null : extra;
            var played = TestStages.Play(stage, seed, moves: 40, Choose, booster);
            if (played.Failure is not ("" or PlayedGame.NoMove))
                text.Append($"{played.Failure}\n");
        }
        return text.ToString();

        (int, int)? Choose(GameEngine engine)
        {
            text.Append(witness(engine));
            if (turn == Turns)
                return null;
            if (extra == EItemSubType.ACTIVE_CLICK_BLIV && turn % 2 == 1 && !Strike())
                return null; // it was the last blow
            var move = moves is null ? new AutoPlayer(engine).ChooseMove() : moves[turn];
            Rand.Game.Seed(turn); // who weighs the moves has drawn, too
            turn++;
            if (move is var (from, to))
                text.Append($"move {from} {to}\n");
            return move;

            bool Strike()
            {
                var cells = engine.obstacleLayer.Obstacles.Select(static obstacle => obstacle.Index).Order().ToList();
                var cell = cells.Count > 0 ? cells[turn * 5 % cells.Count] : turn;
                text.Append($"strike {cell}\n");
                engine.ActiveItemController!.UseItem(cell, EItemSubType.ACTIVE_CLICK_BLIV);
                App.RunUntil(() => !engine.Exists() || !engine.IS_RUNNING && !engine.IsItemUsed(), 60);
                if (!engine.Exists() || engine.gameFlowController!.isMissionComplete)
                    return false;
                text.Append(witness(engine));
                return true;
            }
        }
    }

    static List<(int From, int To)> MovesOf(string game) =>
        [
            .. from line in game.Split('\n')
            where line.StartsWith("move ", StringComparison.Ordinal)
            let cells = line.Split(' ')
            select (int.Parse(cells[1]), int.Parse(cells[2])),
        ];
}

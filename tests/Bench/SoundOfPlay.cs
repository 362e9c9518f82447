/*
 * Plays stages with an automatic player and measures their sound. Measure starts one RunningGame,
 * brings the player far enough in each world, and has Listen play 30 stages there, one after
 * another. Listen hands back the Microphone that heard the game, and Measure prints the middle and
 * the extremes of its figures, some of them against an aim.
 */
using Engine;
using Zemvora2;
using Zemvora2.Managers;
using Zemvora2.Play;

namespace Bench;

/// <summary>Games over both worlds, played to their end and heard as a player hears them: how loud they are, and how far the music lies under the effects.</summary>
sealed class SoundOfPlay(RunningGame game)
{
    const int GamesOfWorld = 30,
        Stages = 80;
    const double SecondsToThink = 1.5;

    public static void Measure()
    {
        using var game = new RunningGame();
        game.Start();
        var play = new SoundOfPlay(game);
        foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
        {
            game.Reach(world, Stages);
            // The stages are spread over the 80: numbers 0, 1, 2 and 29 give stages 1, 3, 6 and
            // 78. ToList plays them once; without it each figure below would play them again.
            var games = Enumerable
                .Range(0, GamesOfWorld)
                .Select(number => play.Listen(world, 1 + number * Stages / GamesOfWorld))
                .ToList();
            Console.WriteLine($"The sound of {GamesOfWorld} games in the world {world}, the middle of them");
            Report.Between(-21, -17, "all together", Middle(games, static heard => heard.All.Whole), "LUFS");
            Report.Line("  the softest", games.Min(static heard => heard.All.Whole), "LUFS");
            Report.Line("  the loudest", games.Max(static heard => heard.All.Whole), "LUFS");
            Report.Line("effects", Middle(games, static heard => heard.Effects.Whole), "LUFS");
            Report.Line("music", Middle(games, static heard => heard.Music.Whole), "LUFS");
            Report.Between(6, 8, "the music under the effects", Middle(games, Distance), "dB");
            Report.Line("  the least", games.Min(Distance), "dB");
            Report.Line("  the most", games.Max(Distance), "dB");
            Report.AtMost(1, "the highest peak", games.Max(static heard => heard.All.Peak), "of full scale");
            Report.AtMost(1, "tunes at once", games.Max(static heard => heard.Tunes), "");
        }
    }

    static double Distance(Microphone heard) => heard.Effects.Whole - heard.Music.Whole;

    /// <summary>
    /// Of 30 games this takes index 15 in rising order, the upper of the two in the middle.
    /// </summary>
    static double Middle(List<Microphone> games, Func<Microphone, double> figure) =>
        games.Select(figure).Order().ElementAt(games.Count / 2);

    /// <summary>From the first move until the map comes back.</summary>
    Microphone Listen(EWorldType world, int stage)
    {
        // Seeded by the stage, so that a game's luck does not hang on the games before it.
        Rand.Game.Seed(stage);
        Rand.Looks.Seed(stage);
        Time.Clock.Simulate(Time.Clock.GetUtcNow() + RunningGame.HeartComesBack);
        var engine = game.EnterStage(StageManager.Instance.GetStage(world, stage));
        var microphone = new SceneObject("Microphone").Add<Microphone>(); // goes with the stage
        var player = new AutoPlayer(engine);
        // The microphone goes when the stage does, so its existence tells whether the game is
        // still on.
        while (microphone.Exists())
        {
            game.Pass(SecondsToThink);
            // The stage may have ended during the pause, so this is asked again. Without a move to
            // choose, nothing is started and the loop comes round once more.
            if (microphone.Exists() && player.ChooseMove() is var (from, to))
                AutoPlayer.Start(engine, from, to);
            game.Until(() => !microphone.Exists() || !engine.IS_RUNNING, Autopilot.SkipPopup);
        }
        game.SkipToRest();
        return microphone;
    }
}

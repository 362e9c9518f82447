extern alias builder;
using System.Text;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>Small stages that show one kind of obstacle each. They are files of tests/Stages, written as those of the game.</summary>
static class TestStages
{
    static readonly StageName _name = new(EWorldType.ISLAND, 1);

    static string Folder => Path.Combine(AppContext.BaseDirectory, "Stages");
    public static IEnumerable<string> Names =>
        Directory
            .EnumerateFiles(Folder, "*.txt")
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Order(StringComparer.Ordinal);

    /// <summary>Selects a stage, as the map does for those of the game.</summary>
    public static void Load(string name)
    {
        var source = new builder::ContentBuilder.StageSource(Path.Combine(Folder, name + ".txt"));
        TestStage.Select(
            Encoding.UTF8.GetString(new builder::ContentBuilder.StageRecord(source).Write()),
            (EWorldType)source.World
        );
    }

    /// <summary>Plays with moves that chance chooses, or with those of a player who wants to win.</summary>
    public static PlayedGame Play(string name, int seed, int moves, bool isClever)
    {
        return Game.Play(
            _name,
            0,
            seed,
            moves,
            Selected,
            isClever ? static engine => new AutoPlayer(engine).ChooseMove() : new RandomPlayer(seed).ChooseMove
        );

        bool Selected()
        {
            Load(name);
            return true;
        }
    }

    public static PlayedGame Play(string name, int seed, int moves, Func<GameEngine, (int From, int To)?> choose)
    {
        return Game.Play(_name, 0, seed, moves, Selected, choose);

        bool Selected()
        {
            Load(name);
            return true;
        }
    }
}

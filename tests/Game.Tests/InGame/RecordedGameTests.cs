using System.Runtime.CompilerServices;
using System.Text;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>
/// Games on the small stages, as they went when they were written down: a rule that changes by accident changes one of them.
/// Who changes a rule on purpose deletes the games that fail, lets this test write them anew, and reads in the difference what has become of them.
/// </summary>
public sealed class RecordedGameTests
{
    const int Moves = 12;

    /// <summary>Other tests take the folder away that they have used.</summary>
    public RecordedGameTests() =>
        Device.UseFolder(Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N")));

    public static TheoryData<string> Stages => [.. TestStages.Names];

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [Theory, MemberData(nameof(Stages))]
    public void A_game_goes_as_it_went(string stage)
    {
        var file = Path.Combine(Here(), "../../Stages/Games", stage + ".txt");
        var recorded = File.Exists(file) ? File.ReadAllText(file) : null;
        var moves = recorded?.Split('\n').Where(static line => line.StartsWith("move ")).Select(MoveOf).ToList();

        var game = Play(stage, moves);

        if (recorded is null)
            File.WriteAllText(file, game);
        Assert.Equal(recorded ?? "Nothing was written down; now it is.", game);
    }

    /// <summary>Plays the moves, or without any those of a player who wants to win.</summary>
    static string Play(string stage, List<(int From, int To)>? moves)
    {
        var text = new StringBuilder();
        TestStages.Play(stage, seed: 1, Moves, Choose);
        return text.ToString();

        (int, int)? Choose(GameEngine engine)
        {
            text.Append(Describe(engine));
            var turn = GameInfo.INDEX_MOVED;
            var move =
                moves is null ? new AutoPlayer(engine).ChooseMove()
                : turn < moves.Count ? moves[turn]
                : null;
            Rand.Game.Seed(turn); // who weighs the moves has drawn, too
            if (move is var (from, to))
                text.Append($"move {from} {to}\n");
            return move;
        }
    }

    static (int, int) MoveOf(string line) =>
        line.Split(' ') is [_, var from, var to] ? (int.Parse(from), int.Parse(to)) : throw new FormatException(line);

    /// <summary>What a player sees: the bar, the blocks, and kind by kind what else lies on the board.</summary>
    static string Describe(GameEngine engine)
    {
        var side = EConfig.Screen.HORIZONTAL;
        var rows = engine.blockBoard!.blocksData.Chunk(side).Select(static row => string.Join(' ', row.Select(NameOf)));
        var obstacles = engine.obstacleLayer.Obstacles.Select(static obstacle =>
            (Kind: $"{obstacle.Type}", Place: $"{obstacle.Index}:{StrengthOf(obstacle)}")
        );
        var floor = engine
            .boardLayer.BoardTiles.Where(static tile => tile.Type != EBoardType.EXIST)
            .Select(static tile => (Kind: $"{tile.Type}", Place: $"{tile.Index}:{tile.HpValue}"));
        var kinds = obstacles.Concat(floor).GroupBy(static thing => thing.Kind, static thing => thing.Place);
        var text = new StringBuilder($"points {GameInfo.INDEX_SCORE}, moves {GameInfo.INDEX_REMAIN_TURN}, ");
        text.Append($"to go {GameInfo.MAIN_MISSION_REMAIN_COUNT}\n");
        foreach (var row in rows)
            text.Append($"  {row}\n");
        foreach (var kind in kinds)
            text.Append($"  {kind.Key} {string.Join(' ', kind.Order())}\n");
        return text.ToString();
    }

    static string NameOf(Block? block) =>
        block switch
        {
            null => "-",
            { Type: EBlockType.NORMAL } => $"{(int)block.CharacterType}",
            { Type: EBlockType.SPECIAL_BLIV_STRIPE_H } => $"{(int)block.CharacterType}h",
            { Type: EBlockType.SPECIAL_BLIV_STRIPE_V } => $"{(int)block.CharacterType}v",
            { Type: EBlockType.SPECIAL_BLIV_CIRCLE } => $"{(int)block.CharacterType}o",
            { Type: EBlockType.SPECIAL_BLIV_RANDOM } => "*",
            _ => $"{block.Type}:{(int)block.CharacterType}:{block.ConditionValue}",
        };

    static int StrengthOf(Obstacle obstacle) =>
        obstacle.Data switch
        {
            LockData padlock => padlock.chargeCount,
            SlotBoxData box => box.currChargeCount,
            WaterTankData tank => tank.chargeCount,
            _ => obstacle.HpValue,
        };
}

/*
 * Plays each stage in TestStages.Names through TestStages.Play with seeds counted up from 1, and
 * judges what comes back. One theory wants no failure from plain moves, one wants a win from
 * clever ones, and one uses an item on a resting board and compares the board's text before and
 * after. The constructor runs before every case and points Device at the one folder that the class
 * shares.
 */
namespace Zemvora2.Tests;

public sealed class ObstacleStageTests
{
    /// <summary>Play opens before all machines have shut their cells.</summary>
    const double SecondsOfSteam = 3;

    static readonly string _folder = Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N"));

    /// <summary>Other tests take the folder away that they have used.</summary>
    public ObstacleStageTests() => Device.UseFolder(_folder);

    public static TheoryData<string> Stages => [.. TestStages.Names];

    [Theory, MemberData(nameof(Stages))]
    public void Every_turn_ends_with_a_full_board(string stage)
    {
        for (var seed = 1; seed <= 4; seed++)
            Assert.Equal("", TestStages.Play(stage, seed, moves: 60, isClever: false).Failure);
    }

    [Theory, MemberData(nameof(Stages))]
    public void The_goal_can_be_reached(string stage)
    {
        var played = TestStages.Play(stage, seed: 1, moves: 150, isClever: true);
        Assert.Equal((true, ""), (played.IsWon, played.Failure));
    }

    [Theory, MemberData(nameof(Stages))]
    public void All_rest_while_an_item_is_used(string stage)
    {
        var (before, after) = ("", "");
        // A hit that sets off a match leaves after empty, and the next seed is tried; as the loop
        // ends once it is filled, both texts come from one game.
        for (var seed = 1; after == ""; seed++)
            TestStages.Play(stage, seed, moves: 30, HitTopBlock);
        Assert.Equal(before, after);

        (int, int)? HitTopBlock(GameEngine engine)
        {
            App.RunUntil(static () => false, SecondsOfSteam);
            var cell = Enumerable.Range(0, 8).First(cell => engine.IsNormalBlockIndex(cell, true, true));
            engine.GetBlock(cell)!.CharacterType = ECharacterType.WIXA; // which nothing there counts
            before = Board(engine);
            engine.ActiveItemController!.UseItem(cell, EItemSubType.ACTIVE_CLICK_BLIV);
            Assert.True(App.RunUntil(() => !engine.IS_RUNNING && !engine.IsItemUsed(), 30));
            var next = engine.GetBlock(cell)!;
            if (GameInfo.INDEX_SCORE > 100 || next.Type != EBlockType.NORMAL)
                return null; // it has made a match, or is one of those that the goal wants
            next.CharacterType = ECharacterType.WIXA;
            after = Board(engine);
            return null;
        }

        // Describe's first line is cut off and the moves left stand in its place, so that line
        // does not count in the comparison.
        static string Board(GameEngine engine) =>
            $"moves {GameInfo.INDEX_REMAIN_TURN}{TestStages.Describe(engine).Split('\n', 2)[1]}";
    }
}

namespace Zemvora2.Tests;

public sealed class ObstacleStageTests
{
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
}

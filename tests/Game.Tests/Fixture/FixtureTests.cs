/*
 * Tests the fixture with its own tools: what a kill has to carry over, what it has to drop, and
 * that an exception inside a frame ends up as a logged error. Restart goes through Kill, which
 * resets the engine but leaves the data folder and the server as they are. So the same player
 * comes back, while the objects in the process are new.
 */
using System.Reflection;

namespace Zemvora2.Tests;

/// <summary>What all other tests rely on.</summary>
public sealed class FixtureTests : GameTest
{
    [Theory]
    [InlineData(Sns.Platform.STANDALONE)]
    [InlineData(Sns.Platform.YELKO)]
    public void A_restart_finds_the_same_player_in_a_new_process(Sns.Platform platform)
    {
        StartOnMap(stage: 12, platform: platform);
        var (before, player) = (Model, Model.user_id);

        Now += TimeSpan.FromDays(3);
        Restart();

        Assert.NotSame(before, Model);
        Assert.Equal((player, 12), (Model.user_id, Island.CurrentStageId));
        Assert.Equal(platform == Sns.Platform.STANDALONE, Sns.Instance!.isGuest);
        Assert.Equal(Now.UtcDateTime, Model.serverTime, TimeSpan.FromSeconds(1));
    }

    [Fact]
    public void What_is_thrown_in_a_frame_fails_the_test()
    {
        MainThread.Post(static () => throw new InvalidOperationException("Nobody hears this"));
        App.Step();

        // TakeComplaint also empties the log, so the check that runs after the test finds nothing
        // to fail it for.
        Assert.Contains("Nobody hears this", LoggedErrors.TakeComplaint());
    }

    [Fact]
    public void No_single_instance_outlives_a_reset()
    {
        var outliving = typeof(Server)
            .Assembly.GetTypes()
            .Where(static type =>
                type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
                    .Any(field => field.IsInitOnly && field.FieldType == type && IsNamedAsInstance(field))
            )
            .Select(static type => $"{type.Name}: write `Instance => SingletonController.Get<{type.Name}>();`");

        Assert.Empty(outliving);

        // An auto-property keeps its value in a hidden field with the property's name in angle
        // brackets, so the closing bracket tells it from a field plainly named Instance.
        static bool IsNamedAsInstance(FieldInfo field) =>
            field.Name.Contains("Instance>") || field.Name.Contains("<it>");
    }

    [Fact]
    public void The_played_stage_does_not_outlive_a_reset()
    {
        TestStage.Load();
        EConfig.Screen.SetBoardSize(9, 9);

        Kill();

        Assert.Equal((8, 0), (EConfig.Screen.HORIZONTAL, GameInfo.BLOCK_KIND.Count));
        Assert.Null(StageDataManager.it.GetStage());
    }
}

namespace Engine.Tests;

public sealed class GameWindowTests
{
    /// <summary>Who starts the game from within its zip file has only the program, and the class tells of that, too.</summary>
    [Fact]
    public void A_problem_can_be_shown_where_the_window_library_is_missing() =>
        Assert.Null(typeof(GameWindow).TypeInitializer); // it would run first, and could ask that library
}

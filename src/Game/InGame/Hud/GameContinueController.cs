namespace Zemvora2;

/// <summary>Offers to go on after the last turn.</summary>
public sealed class GameContinueController
{
    public required GameEngine GameEngine_ { get; init; }

    public void ShowPopup(Action<bool> answer) => answer(false);
}

namespace Zemvora2;

/// <summary>Asks the running events whether one of them has a say in what happens.</summary>
public sealed class GameEventPopupController
{
    public static GameEventPopupController Instance { get; } = new();

    /// <summary>After a lost stage: whether an event showed its offer to go on, and whether the player took it.</summary>
    public void ShowContinuePopup(GameResult result, Action<bool, bool> answer) => answer(false, false);
}

using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A machine whose event may ask the player to go on with a lost stage.</summary>
public interface IContinueOffer
{
    /// <summary>Whether the event's continue popup is to show for this result.</summary>
    bool CheckValidContinue(GameResult result);
}

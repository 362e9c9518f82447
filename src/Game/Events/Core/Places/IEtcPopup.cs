namespace KZMGameEventMachine;

/// <summary>A machine that may have left something unshown, such as a prize, when the player comes to the map.</summary>
public interface IEtcPopup
{
    /// <summary>Shows it and waits; ends at once when there is nothing.</summary>
    IEnumerator ShowEtcPopup();
}

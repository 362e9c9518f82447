namespace Zemvora2;

/// <summary>An event machine that makes the player wait: for the end of the fishing rest, for the first oven of the bakery.</summary>
public interface IReminderSource
{
    /// <summary>When the wait ends, in local server time; none while nothing is waited for.</summary>
    DateTime? ReadyAt { get; }
}

namespace Zemvora2;

/// <summary>What the game needs of a push service's client. It may call back on any thread.</summary>
public interface IMessagingClient
{
    void CheckDependencies(Action<EDependencyStatus> done);
    void Listen(Action<string> onToken, Action<PushMessage> onMessage);
    void Subscribe(string topic, Action<bool> done);
    void Unsubscribe(string topic, Action<bool> done);
}

public enum EDependencyStatus
{
    Available,
    Unavailable,
}

public sealed record PushMessage(string From);

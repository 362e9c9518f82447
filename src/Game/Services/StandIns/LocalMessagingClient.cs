namespace Zemvora2.StandIns;

/// <summary>Push messaging without a service: always available, with a made-up token. Nobody sends to its topics.</summary>
public sealed class LocalMessagingClient : IMessagingClient
{
    public HashSet<string> Topics { get; } = [];

    public void CheckDependencies(Action<EDependencyStatus> done) => done(EDependencyStatus.Available);

    public void Listen(Action<string> onToken, Action<PushMessage> onMessage) => onToken(("push" + Device.Id).MD5());

    public void Subscribe(string topic, Action<bool> done)
    {
        Topics.Add(topic);
        done(true);
    }

    public void Unsubscribe(string topic, Action<bool> done)
    {
        Topics.Remove(topic);
        done(true);
    }
}

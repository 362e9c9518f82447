using R3;

namespace Engine;

/// <summary>Process-wide messages by type, delivered at once and in the order of subscription.</summary>
public static class Broker
{
    static readonly Dictionary<Type, object> _subjects = [];

    internal static void Clear() => _subjects.Clear();

    public static void Publish<T>(T message)
    {
        if (_subjects.TryGetValue(typeof(T), out var subject))
            ((Subject<T>)subject).OnNext(message);
    }

    public static Observable<T> Receive<T>()
    {
        if (!_subjects.TryGetValue(typeof(T), out var subject))
            _subjects[typeof(T)] = subject = new Subject<T>();
        return (Subject<T>)subject;
    }
}

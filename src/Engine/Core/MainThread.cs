using System.Collections.Concurrent;

namespace Engine;

/// <summary>Brings awaited work back to the game's thread: what is posted runs at the start of the next frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> _queue = new();

    public static MainThread Instance { get; private set; } = new();

    /// <summary>What has been awaited so far never comes back.</summary>
    internal static void Replace() => Instance = new();

    public override void Post(SendOrPostCallback work, object? state) => _queue.Enqueue((work, state));

    public override void Send(SendOrPostCallback work, object? state) =>
        throw new NotSupportedException("Nothing waits for the main thread");

    public static void Post(Action work) => Instance.Post(static action => ((Action)action!)(), work);

    internal void Drain()
    {
        for (var count = _queue.Count; count > 0 && _queue.TryDequeue(out var item); count--)
        {
            try
            {
                item.Work(item.State);
            }
            catch (Exception error)
            {
                Log.Exception(error, "Work on the main thread failed");
            }
        }
    }
}

namespace Zemvora2;

/// <summary>
/// Who may enter which cell while blocks fall. The rules of gravity move one block after another; on screen all fall at once.
/// So every cell remembers the order in which they pass it, and no block overtakes another.
/// </summary>
public sealed class InGameDataManager
{
    /// <summary>When the last block left a cell: how long it had been falling before that frame, and how far it still went in it.</summary>
    public readonly record struct Departure(int Frame, float Seconds, float Rest);

    bool[] _taken = [];
    Queue<Block>[] _coming = [];
    Departure[] _departures = [];

    public static InGameDataManager it { get; } = new();

    public void Clear()
    {
        var count = EConfig.Screen.BLOCK_TOTAL;
        if (_taken.Length != count)
            _coming = [.. Enumerable.Range(0, count).Select(static _ => new Queue<Block>())];
        _taken = new bool[count];
        _departures = new Departure[count];
        ForgetAnnounced();
    }

    /// <summary>The stage is over; blocks that ask later find every cell free.</summary>
    public void Dispose() => (_taken, _coming, _departures) = ([], [], []);

    public void ClearBlockMovingDuration() => Array.Clear(_departures);

    public void SetBlockPossession(int index, bool isTaken)
    {
        if ((uint)index < _taken.Length)
            _taken[index] = isTaken;
    }

    /// <summary>The block will enter the cell, after all who were announced before.</summary>
    public void Announce(int index, Block block)
    {
        if ((uint)index < _coming.Length)
            _coming[index].Enqueue(block);
    }

    public void ForgetAnnounced()
    {
        foreach (var queue in _coming)
            queue.Clear();
    }

    /// <summary>Takes the cell for the block when it is free and the block's turn has come.</summary>
    public bool TryEnter(int index, Block block)
    {
        if ((uint)index >= _taken.Length)
            return true;
        var coming = _coming[index];
        while (coming.TryPeek(out var gone) && gone.Fall is null)
            coming.Dequeue();
        if (_taken[index] || coming.TryPeek(out var first) && first != block)
            return false;
        if (first is not null)
            coming.Dequeue();
        return _taken[index] = true;
    }

    public void Leave(int index, float seconds, float rest)
    {
        if ((uint)index >= _taken.Length)
            return;
        _taken[index] = false;
        _departures[index] = new(Time.Frame, seconds, rest);
    }

    public Departure LastDeparture(int index) => (uint)index < _departures.Length ? _departures[index] : default;
}

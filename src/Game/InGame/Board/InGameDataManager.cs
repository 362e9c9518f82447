namespace Zemvora2;

/// <summary>
/// Who may enter which cell while blocks fall. The rules of gravity move one block after another; on screen all fall at once.
/// So every cell remembers the order in which they pass it, and no block overtakes another.
/// </summary>
public sealed class InGameDataManager
{
    /// <summary>When the last block left a cell: how long it had been falling before that frame, and how far it still went in it.</summary>
    public readonly record struct Departure(int Frame, float Seconds, float Rest);

    public const int Free = 0,
        Taken = 1;

    int[] _blockPossession = [];
    float[] _blockMovingSpeed = [];
    Queue<Block>[] _coming = [];
    Departure[] _departures = [];

    public static InGameDataManager it => SingletonController.Get<InGameDataManager>();

    public void Clear()
    {
        ClearBlockPossession();
        ClearBlockMovingSpeed();
        ClearBlockMovingDuration();
        if (_coming.Length != _blockPossession.Length)
            _coming = [.. _blockPossession.Select(static _ => new Queue<Block>())];
        ForgetAnnounced();
    }

    /// <summary>The stage is over; blocks that ask later find every cell free.</summary>
    public void Dispose() => (_blockPossession, _blockMovingSpeed, _coming, _departures) = ([], [], [], []);

    public void ClearBlockPossession() => _blockPossession = new int[EConfig.Screen.BLOCK_TOTAL];

    public void ClearBlockMovingSpeed() => _blockMovingSpeed = new float[EConfig.Screen.BLOCK_TOTAL];

    public void ClearBlockMovingDuration() => _departures = new Departure[EConfig.Screen.BLOCK_TOTAL];

    // Off the board everything reads 0 and can't be set.

    public int GetBlockPossession(int index) => _blockPossession.ElementAtOrDefault(index);

    public void SetBlockPossession(int index, int value) => Put(_blockPossession, index, value);

    public void SetBlockPossession(int index, bool isTaken) => SetBlockPossession(index, isTaken ? Taken : Free);

    public float GetBlockMovingSpeed(int index) => _blockMovingSpeed.ElementAtOrDefault(index);

    public void SetBlockMovingSpeed(int index, float value) => Put(_blockMovingSpeed, index, value);

    /// <summary>How long the block that last left the cell had been falling.</summary>
    public float GetBlockMovingDuration(int index) => LastDeparture(index).Seconds;

    public void SetBlockMovingDuration(int index, float value) =>
        Put(_departures, index, LastDeparture(index) with { Seconds = value });

    static void Put<T>(T[] cells, int index, T value)
    {
        if ((uint)index < cells.Length)
            cells[index] = value;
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
        if ((uint)index >= _coming.Length)
            return true;
        var coming = _coming[index];
        while (coming.TryPeek(out var gone) && gone.Fall is null)
            coming.Dequeue();
        if (GetBlockPossession(index) == Taken || coming.TryPeek(out var first) && first != block)
            return false;
        if (first is not null)
            coming.Dequeue();
        SetBlockPossession(index, Taken);
        return true;
    }

    public void Leave(int index, float seconds, float rest)
    {
        SetBlockPossession(index, Free);
        Put(_departures, index, new(Time.Frame, seconds, rest));
    }

    public Departure LastDeparture(int index) => (uint)index < _departures.Length ? _departures[index] : default;
}

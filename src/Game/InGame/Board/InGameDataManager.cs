namespace Zemvora2;

/// <summary>Which cells are taken while blocks fall, and how long the last block that left a cell had been falling.</summary>
public sealed class InGameDataManager
{
    int[] _possession = [];
    float[] _durations = [];

    public static InGameDataManager it { get; } = new();

    public void Clear()
    {
        _possession = new int[EConfig.Screen.BLOCK_TOTAL];
        _durations = new float[EConfig.Screen.BLOCK_TOTAL];
    }

    public void ClearBlockPossession() => Array.Clear(_possession);
    public void ClearBlockMovingDuration() => Array.Clear(_durations);
    /// <summary>The stage is over; late blocks read 0 and write nothing.</summary>
    public void Dispose() => (_possession, _durations) = ([], []);

    /// <summary>1 when a block stands in the cell or is entering it.</summary>
    public int GetBlockPossession(int index) => (uint)index < _possession.Length ? _possession[index] : 0;
    public void SetBlockPossession(int index, int value) { if ((uint)index < _possession.Length) _possession[index] = value; }
    public void SetBlockPossession(int index, bool isTaken) => SetBlockPossession(index, isTaken ? 1 : 0);

    public float GetBlockMovingDuration(int index) => (uint)index < _durations.Length ? _durations[index] : 0;
    public void SetBlockMovingDuration(int index, float seconds) { if ((uint)index < _durations.Length) _durations[index] = seconds; }
}

namespace KZMFramework;

/// <summary>A set of 32 switches.</summary>
public sealed class Flags(uint initial = 0)
{
    public uint value { get; private set; } = initial;
    public bool IsEmpty => value == 0;

    public void Reset(uint flags) => value = flags;

    public void Clear() => value = 0;

    public void Add(uint flags) => value |= flags;

    public void Remove(uint flags) => value &= ~flags;

    /// <summary>All of them are on.</summary>
    public bool Has(uint flags) => (value & flags) == flags;
}

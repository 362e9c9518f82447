namespace Engine;

/// <summary>A page that the program draws itself and adds to while it shows.</summary>
sealed class DrawnPage(string name, int width, int height) : AtlasPage(name, width, height, static () => [])
{
    readonly byte[] _pixels = new byte[width * height * 4];
    int _changedFrom = int.MaxValue,
        _changedTo;

    /// <summary>A piece of a row to write to; the driver hears of it before the next picture.</summary>
    public Span<byte> Row(int x, int y, int length)
    {
        (_changedFrom, _changedTo) = (Math.Min(_changedFrom, y), Math.Max(_changedTo, y + 1));
        return _pixels.AsSpan((y * Width + x) * 4, length * 4);
    }

    /// <summary>All pixels and the rows that have changed since the last call; no rows when none has.</summary>
    public (byte[] Pixels, int From, int To) TakeChanges()
    {
        var (from, to) = (Math.Min(_changedFrom, _changedTo), _changedTo);
        (_changedFrom, _changedTo) = (int.MaxValue, 0);
        return (_pixels, from, to);
    }
}

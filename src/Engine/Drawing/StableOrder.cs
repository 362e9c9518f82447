namespace Engine;

/// <summary>
/// Puts things in order by a number; equal ones stay as they came. It merges the runs that are in order already:
/// a scene comes nearly sorted, and then this is little more than one look at each thing.
/// </summary>
sealed class StableOrder
{
    readonly List<int> _runs = [];
    (ulong Key, int Index)[] _items = new (ulong, int)[1024],
        _merged = new (ulong, int)[1024];
    int[] _indices = new int[1024];
    int _count;

    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, _count);

    public void Clear() => _count = 0;

    public void Add(ulong key)
    {
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            _merged = new (ulong, int)[_count * 2];
            _indices = new int[_count * 2];
        }
        _items[_count] = (key, _count);
        _count++;
    }

    /// <summary>The numbers of the things, in the order in which they were added, now by key.</summary>
    public ReadOnlySpan<int> Sort()
    {
        _runs.Clear();
        for (var i = 0; i < _count; i++)
            if (i == 0 || _items[i].Key < _items[i - 1].Key)
                _runs.Add(i);
        while (_runs.Count > 1)
        {
            var kept = 0;
            for (var run = 0; run < _runs.Count; run += 2)
            {
                var start = _runs[run];
                var middle = run + 1 < _runs.Count ? _runs[run + 1] : _count;
                var end = run + 2 < _runs.Count ? _runs[run + 2] : _count;
                Merge(start, middle, end);
                _runs[kept++] = start;
            }
            _runs.RemoveRange(kept, _runs.Count - kept);
            (_items, _merged) = (_merged, _items);
        }
        for (var i = 0; i < _count; i++)
            _indices[i] = _items[i].Index;
        return Indices;
    }

    void Merge(int start, int middle, int end)
    {
        var (left, right) = (start, middle);
        for (var to = start; to < end; to++)
            _merged[to] =
                left < middle && (right >= end || _items[left].Key <= _items[right].Key)
                    ? _items[left++]
                    : _items[right++];
    }
}

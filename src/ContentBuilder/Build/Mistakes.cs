using System.Collections.Concurrent;

namespace ContentBuilder;

/// <summary>Something in a source file that a person has to mend.</summary>
public sealed class MistakeException(string file, int line, string text) : Exception(text)
{
    public string File { get; } = file;
    public int Line { get; } = line;

    /// <summary>In the form that build tools and editors know, so that a click leads to the place.</summary>
    public override string ToString() => $"{File}({Math.Max(1, Line)}): error : {Message}";
}

/// <summary>All mistakes of a build: one run names every one of them.</summary>
public sealed class Mistakes
{
    readonly ConcurrentQueue<MistakeException> _found = new();

    public bool Any => !_found.IsEmpty;
    public IEnumerable<MistakeException> Sorted =>
        _found.OrderBy(mistake => mistake.File, StringComparer.Ordinal).ThenBy(mistake => mistake.Line);

    public void Add(MistakeException mistake) => _found.Enqueue(mistake);

    public void Add(string file, int line, string text) => Add(new(file, line, text));

    /// <summary>Does the work; a mistake in it is noted and gives nothing.</summary>
    public T? Try<T>(Func<T> work)
        where T : class
    {
        try
        {
            return work();
        }
        catch (MistakeException mistake)
        {
            _found.Enqueue(mistake);
            return null;
        }
    }

    /// <summary>Works on all items at once, and keeps their order.</summary>
    public List<T> TryAll<TSource, T>(IReadOnlyList<TSource> items, Func<TSource, T> work)
        where T : class
    {
        var results = new T?[items.Count];
        Parallel.For(0, items.Count, i => results[i] = Try(() => work(items[i])));
        return [.. results.OfType<T>()];
    }
}

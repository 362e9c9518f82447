/*
 * Keeps a list that announces the game's edits: they change the base list first and then publish
 * the key given to the constructor. The methods named for the server make the same changes without
 * a message. All of them hide or add to the methods of List<T> and override none, so an edit made
 * through a variable of type List<T> or IList<T> is neither marked nor published.
 */
namespace KzmGameService;

/// <summary>A list of the model. It publishes its key at every change but those that an answer makes.</summary>
public sealed class KzmList<T>(string? message = null) : List<T>
{
    public new T this[int index]
    {
        get => base[index];
        set
        {
            base[index] = value;
            Publish();
        }
    }

    public void ClearFromServer() => base.Clear();

    public void AddByServer(T value) => base.Add(Marked(value));

    public void RemoveByServer(T value) => base.Remove(value);

    public new void Clear()
    {
        base.Clear();
        Publish();
    }

    public new void Add(T value)
    {
        base.Add(Marked(value));
        Publish();
    }

    public new void AddRange(IEnumerable<T> values)
    {
        // The spread marks and copies all values before the base list grows, so a list can even be
        // added to itself. The whole batch gives one message, also when it is empty.
        base.AddRange([.. values.Select(Marked)]);
        Publish();
    }

    public new void Insert(int index, T value)
    {
        base.Insert(index, Marked(value));
        Publish();
    }

    public new void InsertRange(int index, IEnumerable<T> values)
    {
        base.InsertRange(index, [.. values.Select(Marked)]);
        Publish();
    }

    public new void Remove(T value)
    {
        base.Remove(value);
        Publish();
    }

    public new void RemoveAt(int index)
    {
        base.RemoveAt(index);
        Publish();
    }

    public new void RemoveRange(int index, int count)
    {
        base.RemoveRange(index, count);
        Publish();
    }

    public new int RemoveAll(Predicate<T> match)
    {
        // The message goes out even when nothing matched and the result is 0.
        var removed = base.RemoveAll(match);
        Publish();
        return removed;
    }

    public new void Reverse() => Reverse(0, Count);

    public new void Reverse(int index, int count)
    {
        base.Reverse(index, count);
        Publish();
    }

    public new void Sort() => Sort(0, Count, null);

    public new void Sort(IComparer<T>? comparer) => Sort(0, Count, comparer);

    /// <summary>
    /// The shorter overloads all end in the one with a range, so a sort gives a single message.
    /// </summary>
    public new void Sort(Comparison<T> comparison) => Sort(Comparer<T>.Create(comparison));

    public new void Sort(int index, int count, IComparer<T>? comparer)
    {
        base.Sort(index, count, comparer);
        Publish();
    }

    T Marked(T value) => KzmCollection.Marked(value, message);

    void Publish() => KzmCollection.Publish(message);
}

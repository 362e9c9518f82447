namespace KzmGameService;

/// <summary>Records of the model, or lists or sets of them, by key. It publishes its own key at every change but those that an answer makes.</summary>
public sealed class KzmDictionary<TKey, TValue>(string? message = null) : OrderedDictionary<TKey, TValue>
    where TKey : notnull
{
    public new TValue this[TKey key]
    {
        get => base[key];
        set
        {
            base[key] = value;
            Publish();
        }
    }

    public void ClearFromServer() => base.Clear();

    public void AddByServer(TKey key, TValue value) => base.Add(key, Marked(value));

    public void RemoveByServer(TKey key) => base.Remove(key);

    /// <summary>Adds, or replaces in place: an entry that an answer names again keeps its turn in the lists that show it.</summary>
    internal void SetByServer(TKey key, TValue value) => base[key] = Marked(value);

    public new void Clear()
    {
        base.Clear();
        Publish();
    }

    public new void Add(TKey key, TValue value)
    {
        base.Add(key, Marked(value));
        Publish();
    }

    public new void Remove(TKey key)
    {
        base.Remove(key);
        Publish();
    }

    TValue Marked(TValue value) => KzmCollection.Marked(value, message);

    void Publish() => KzmCollection.Publish(message);
}

namespace KzmGameService;

/// <summary>Published when the game, not an answer, has changed what the model holds under a key.</summary>
public record struct KzmCollectionMessage(string? Message, Hashtable? Data);

/// <summary>What the model's lists and sets have in common.</summary>
public static class KzmCollection
{
    /// <summary>Reads key, value, key, value; none when there is no pair or a value is missing.</summary>
    public static Hashtable? CreateHashtable(params object[] values)
    {
        if (values.Length == 0 || values.Length % 2 != 0)
            return null;
        var table = new Hashtable();
        foreach (var pair in values.Chunk(2))
            table[pair[0]] = pair[1];
        return table;
    }

    /// <summary>Tells a record where it lives from now on; anything else stays as it is.</summary>
    internal static T Marked<T>(T value, string? message)
    {
        (value as IServerModelDataMessage)?.SetDirtyFlagMessage(message);
        return value;
    }

    internal static void Publish(string? message) => Broker.Publish(new KzmCollectionMessage(message, null));
}

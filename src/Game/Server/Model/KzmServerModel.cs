using System.Reflection;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

/// <summary>The player's state as the server last told it.</summary>
public abstract partial class KzmServerModel
{
    static readonly Dictionary<string, PropertyInfo> _data = typeof(KzmServerModel)
        .GetProperties()
        .Where(property => Enum.IsDefined(typeof(EServerModelUpdateEventKey), property.Name))
        .ToDictionary(property => property.Name);

    /// <summary>The server's clock at its last answer, in unix milliseconds; 0 before the first.</summary>
    public double stm { get; private set; }

    /// <summary>When that answer came, on this machine's own clock, which nobody sets.</summary>
    protected long StmReceived { get; private set; }

    /// <summary>What went wrong with the last request; none when it went well.</summary>
    public Error? error { get; set; }

    /// <summary>Takes over an answer. False when it is none; then nothing has changed.</summary>
    public bool ParseServerResponse(string json)
    {
        if (!JsonNode.TryParse(json, out var answer) || !answer["data"].IsObject)
            return false;
        if (answer["_stm"].AsDouble is not 0 and var now)
            (stm, StmReceived) = (now, Time.Clock.GetTimestamp());

        error = null;
        var updated = new List<EServerModelUpdateEventKey>();
        foreach (var (key, value) in answer["data"].Members)
        {
            if (key == "error")
                (error = new()).DecodeFromJson(value);
            else if (key == "statics")
                ServerRequestManager.Instance.ParseStaticData(value);
            else if (_data.TryGetValue(key, out var property))
                Read(property, value);
            if (Enum.TryParse<EServerModelUpdateEventKey>(key, out var name))
                updated.Add(name);
        }
        foreach (var name in updated)
        {
            Broker.Publish(name);
            if (name == EServerModelUpdateEventKey.user_attr)
                Zemvora2Analytics.UpdateVirtualCurrency(user_attr.cash, user_attr.coin, user_attr.heart);
        }
        return true;
    }

    /// <summary>Forgets the player. The server's clock stays.</summary>
    public virtual void Clear()
    {
        foreach (var property in _data.Values)
            if (property.GetValue(this) is IList collection)
                collection.Clear();
            else
                property.SetValue(
                    this,
                    property.PropertyType == typeof(string) ? "" : Activator.CreateInstance(property.PropertyType)
                );
    }

    void Read(PropertyInfo property, JsonNode value)
    {
        if (property.PropertyType == typeof(string))
            property.SetValue(this, value.Value);
        else if (property.PropertyType == typeof(bool))
            property.SetValue(this, JsonFields.IsTrue(value));
        else
        {
            // Whoever holds a record keeps it as it was; lists and sets stay the same objects.
            if (property.SetMethod is not null)
                property.SetValue(this, Activator.CreateInstance(property.PropertyType));
            ((IServerModelData)property.GetValue(this)!).DecodeFromJson(value);
        }
    }
}

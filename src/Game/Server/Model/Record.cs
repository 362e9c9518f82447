using Zemvora2;

namespace KzmGameService
{
    /// <summary>Something that reads itself from a member of an answer.</summary>
    public interface IServerModelData
    {
        /// <summary>What kind of JSON it reads; anything else is passed over.</summary>
        static virtual JsonKind Kind => JsonKind.Object;
        void DecodeFromJson(JsonNode node);
    }

    /// <summary>A list of records. An answer replaces it whole, unless it brings none.</summary>
    public sealed class KzmList<T> : List<T>, IServerModelData
        where T : ServerDatas.Record, new()
    {
        static JsonKind IServerModelData.Kind => JsonKind.Array;

        public void DecodeFromJson(JsonNode node)
        {
            if (!node.IsArray || node.Count == 0)
                return;
            Clear();
            foreach (var item in node.Items.Where(item => item.IsObject))
            {
                var record = new T();
                record.DecodeFromJson(item);
                Add(record);
            }
        }
    }

    /// <summary>Records, or lists or sets of them, by key. An answer adds and replaces what it names; only the client takes away.</summary>
    public sealed class KzmDictionary<T> : OrderedDictionary<string, T>, IServerModelData
        where T : IServerModelData, new()
    {
        public void DecodeFromJson(JsonNode node)
        {
            foreach (var (key, value) in node.Members)
            {
                if (value.Kind != T.Kind)
                    continue;
                // Whoever holds a record keeps it as it was; a new one takes its place.
                if (typeof(T).IsAssignableTo(typeof(ServerDatas.Record)) || !TryGetValue(key, out var item))
                    this[key] = item = new T();
                item.DecodeFromJson(value);
            }
        }
    }
}

namespace ServerDatas
{
    /// <summary>
    /// What the server keeps of the player, as it sends it: a property for each member, under the member's name. Most are texts, numbers
    /// included; <see cref="ExtensionMethod"/> reads them.
    /// </summary>
    public abstract class Record : KzmGameService.IServerModelData
    {
        public virtual void DecodeFromJson(JsonNode node) => JsonFields.Of(GetType()).Read(this, node);

        public JsonNode EncodeAsJson() => JsonFields.Of(GetType()).Write(this);
    }
}

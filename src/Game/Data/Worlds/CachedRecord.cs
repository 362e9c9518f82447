/*
 * Packs a server record into a JSON node beside its number and unpacks it again, one form for
 * episodes and stages alike; Read checks nothing, so its callers test IsWhole first.
 */
using ServerDatas;

namespace Zemvora2.ClientDatas;

/// <summary>How a record stands in a local cache: {"id", "inst"}.</summary>
static class CachedRecord
{
    public static bool IsWhole(JsonNode? cached) =>
        cached is not null && cached.TryGet("id", out _) && cached["inst"].IsObject;

    public static int IdOf(JsonNode cached) => cached["id"].AsInt;

    /// <summary>False without a record.</summary>
    public static bool Write(JsonNode cached, int id, KzmServerModelDataBase? record)
    {
        // The node stays untouched, so the caller can drop its entry.
        if (record is null)
            return false;
        cached["id"] = id;
        cached["inst"] = record.EncodeAsJson();
        return true;
    }

    public static T Read<T>(JsonNode cached)
        where T : KzmServerModelDataBase, new()
    {
        var record = new T();
        record.DecodeFromJson(cached["inst"]);
        return record;
    }
}

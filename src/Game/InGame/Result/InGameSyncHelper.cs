using KZMFramework;

namespace Zemvora2;

/// <summary>
/// What the server must learn of stages and has not confirmed yet. It stays in the player's preferences, also over a restart, until a
/// request that carried it has succeeded.
/// </summary>
public sealed class InGameSyncHelper
{
    const string CACHE_KEY_STAGE_CLEAR = "CACHE_KEY_STAGE_CLEAR",
        CACHE_KEY_ACTIVE_ITEM = "CACHE_KEY_ACTIVE_ITEM";

    public static InGameSyncHelper Instance => SingletonController.Get<InGameSyncHelper>();

    // The reports of stages that were cleared or lost, as entries of a batch; none when there is nothing to tell.
    public void SaveStageUpdateInfo(JsonNode batch) => SaveInfo(CACHE_KEY_STAGE_CLEAR, batch);

    public JsonNode? LoadStageClearInfo() => LoadInfo(CACHE_KEY_STAGE_CLEAR);

    public void ClearStageClearInfo() => ClearInfo(CACHE_KEY_STAGE_CLEAR);

    // Items that were used; they add up over the stages.
    public void SaveActiveItemInfo(JsonNode entries) => SaveInfo(CACHE_KEY_ACTIVE_ITEM, entries);

    public void AddActiveItemInfo(JsonNode entry) =>
        SaveActiveItemInfo(JsonNode.Array([.. LoadActiveItemInfo()?.Items ?? [], entry]));

    public JsonNode? LoadActiveItemInfo() => LoadInfo(CACHE_KEY_ACTIVE_ITEM);

    public void ClearActiveItemInfo() => ClearInfo(CACHE_KEY_ACTIVE_ITEM);

    /// <summary>Forgets these entries alone: more may have come since they were loaded.</summary>
    public void RemoveActiveItemInfo(IEnumerable<JsonNode> entries)
    {
        var kept = LoadActiveItemInfo()?.Items.ToList() ?? [];
        foreach (var entry in entries)
            if (kept.FindIndex(one => one.ToString() == entry.ToString()) is >= 0 and var place)
                kept.RemoveAt(place);
        if (kept.Count > 0)
            SaveActiveItemInfo(JsonNode.Array(kept));
        else
            ClearActiveItemInfo();
    }

    static void ClearInfo(string key) => PlayerPrefsHelper.DeleteKey(key);

    static void SaveInfo(string key, JsonNode entries) =>
        PlayerPrefsHelper.SetString(key, CompressedJson.Write(entries));

    static JsonNode? LoadInfo(string key)
    {
        if (PlayerPrefsHelper.GetString(key) is not { Length: > 0 } text)
            return null;
        if (CompressedJson.Read(text) is { IsArray: true } entries)
            return entries;
        Log.Error($"[ InGameSyncHelper ] can not parse {key} info!!!");
        return null;
    }
}

using KZMFramework;

namespace Zemvora2;

/// <summary>
/// What the server must learn of stages and has not confirmed yet. It stays in the player's preferences, also over a restart, until a
/// request that carried it has succeeded.
/// </summary>
public static class InGameSyncHelper
{
    const string CACHE_KEY_STAGE_CLEAR = "CACHE_KEY_STAGE_CLEAR",
        CACHE_KEY_ACTIVE_ITEM = "CACHE_KEY_ACTIVE_ITEM";

    // The report of the last stage that was cleared or lost, as entries of a batch; none when there is nothing to tell.
    public static void SaveStageUpdateInfo(JsonNode batch) => SaveInfo(CACHE_KEY_STAGE_CLEAR, batch);

    public static JsonNode? LoadStageClearInfo() => LoadInfo(CACHE_KEY_STAGE_CLEAR);

    public static void ClearStageClearInfo() => PlayerPrefsHelper.DeleteKey(CACHE_KEY_STAGE_CLEAR);

    // Items that were used; they add up over the stages.
    public static void AddActiveItemInfo(JsonNode entry) =>
        SaveInfo(CACHE_KEY_ACTIVE_ITEM, JsonNode.Array([.. LoadActiveItemInfo()?.Items ?? [], entry]));

    public static JsonNode? LoadActiveItemInfo() => LoadInfo(CACHE_KEY_ACTIVE_ITEM);

    /// <summary>Takes back one entry, which goes another way now.</summary>
    public static void RemoveActiveItemInfo(JsonNode entry)
    {
        if (
            LoadActiveItemInfo()?.Items.ToList() is not { } kept
            || kept.FindIndex(one => one.ToString() == entry.ToString()) is not (>= 0 and var place)
        )
            return;
        kept.RemoveAt(place);
        SaveInfo(CACHE_KEY_ACTIVE_ITEM, JsonNode.Array(kept));
    }

    /// <summary>Forgets what was sent; more may have come since it was loaded.</summary>
    public static void ClearActiveItemInfo(JsonNode sent)
    {
        if (LoadActiveItemInfo() is { } kept && kept.Count > sent.Count)
            SaveInfo(CACHE_KEY_ACTIVE_ITEM, JsonNode.Array(kept.Items.Skip(sent.Count)));
        else
            PlayerPrefsHelper.DeleteKey(CACHE_KEY_ACTIVE_ITEM);
    }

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

/*
 * Keeps the service's tables in memory and answers lookups in them. Parse takes a document that
 * maps each table name to a version and rows, notes the version, and has Replace refill the
 * matching set through Decode, which turns JSON into finished rows. GetLocalSavedVersions sends
 * the saved copy down the same path and returns the versions it then holds. The promotions are
 * held twice, by id and by source app, and both views have to change together.
 */
using CrossPromotion.Static;
using FileHelper = KZMFramework.FileHelper;

namespace CrossPromotion;

/// <summary>The service's ten tables with their versions, and the local copy that spares downloading them.</summary>
public sealed class Statics
{
    const string LocalFile = "XPromoStatic",
        NoVersions = """{"0":0}""";

    /// <summary>
    /// These sets list their rows in the order in which they were added, so enumerations and first
    /// matches follow the order of the received rows.
    /// </summary>
    readonly OrderedDictionary<string, Systems> _systemSet = [];
    readonly OrderedDictionary<string, UiText> _uiTextSet = [];
    readonly OrderedDictionary<int, AppWeights> _appWeightsSet = [];
    readonly OrderedDictionary<int, Static.App> _appSet = [];
    readonly OrderedDictionary<int, Xpromo> _xpromoSet = [];
    readonly OrderedDictionary<int, AppFrequency> _appFrequencySet = [];
    readonly OrderedDictionary<int, ErrorMsgs> _errMsgSet = [];
    readonly OrderedDictionary<int, Banner> _bannerSet = [];
    /// <summary>
    /// A plain list, so two offers with the same id would both stay.
    /// </summary>
    List<SpecialOffer> _specialOffers = [];

    /// <summary>
    /// Also lists tables that came without rows or under a name that Replace doesn't know.
    /// </summary>
    public OrderedDictionary<string, int> versions { get; set; } = [];

    public IReadOnlyDictionary<int, List<Xpromo>> XpromoSetBySrcId { get; private set; } =
        new Dictionary<int, List<Xpromo>>();
    public IReadOnlyDictionary<int, List<XpromoOrder>> XpromoOrderSetBySrcId { get; private set; } =
        new Dictionary<int, List<XpromoOrder>>();
    public IEnumerable<AppWeights> Weights => _appWeightsSet.Values;
    public IEnumerable<AppFrequency> Frequencies => _appFrequencySet.Values;
    public IEnumerable<ErrorMsgs> ErrorMessages => _errMsgSet.Values;
    public IEnumerable<Banner> Banners => _bannerSet.Values;
    public IEnumerable<SpecialOffer> SpecialOffers => _specialOffers;

    static string LocalPath => $"{Device.CacheFolder}/{LocalFile}";

    /// <summary>A table that comes with rows replaces the one that is held.</summary>
    public void Parse(JsonNode? data, bool save)
    {
        // Without a document the held tables, their versions and the local copy stay as they are.
        if (data is null)
            return;
        foreach (var (name, table) in data.Members.Where(static member => member.Value.IsObject))
        {
            // The version is noted even when no rows come with it.
            versions[name] = table["version"].AsInt;
            // An empty array doesn't clear a table: the rows already held stay.
            if (table["data"] is { IsArray: true, Count: > 0 } rows)
                Replace(name, rows);
        }
        if (save)
            SaveToLocal(data);
    }

    void Replace(string table, JsonNode rows)
    {
        // An unknown name matches no case and is passed over, so a new table needs a case here.
        switch (table)
        {
            case "system":
                Fill(_systemSet, rows, static row => row.key);
                break;
            case "ui_text":
                Fill(_uiTextSet, rows, static row => row.id);
                break;
            case "app_weight":
                Fill(_appWeightsSet, rows, static row => row.id);
                break;
            case "app":
                Fill(_appSet, rows, static row => row.id);
                break;
            case "app_frequency":
                Fill(_appFrequencySet, rows, static row => row.id);
                break;
            case "error_msgs":
                Fill(_errMsgSet, rows, static row => row.code);
                break;
            case "banner":
                Fill(_bannerSet, rows, static row => row.id);
                break;
            case "special_offer":
                _specialOffers = [.. Decode<SpecialOffer>(rows)];
                break;
            case "xpromo_order":
                XpromoOrderSetBySrcId = Group(Decode<XpromoOrder>(rows), static row => row.src_app_id);
                break;
            case "xpromo":
                Fill(_xpromoSet, rows, static row => row.id);
                // Grouped from the filled set and not from the JSON, so repeated ids are already
                // settled and both views share the same row objects.
                XpromoSetBySrcId = Group(_xpromoSet.Values, static row => row.src_app_id);
                break;
        }
    }

    /// <summary>
    /// Clearing first removes rows that the new data lacks. A repeated key keeps its first place
    /// but takes the last row: ids 1, 2, 1 give the third row, then the second.
    /// </summary>
    static void Fill<TKey, TRow>(OrderedDictionary<TKey, TRow> set, JsonNode rows, Func<TRow, TKey> keyOf)
        where TKey : notnull
        where TRow : StaticBase, new()
    {
        set.Clear();
        foreach (var row in Decode<TRow>(rows))
            set[keyOf(row)] = row;
    }

    /// <summary>
    /// Rows keep their order within a group, on which the choice of the first match depends.
    /// </summary>
    static Dictionary<int, List<TRow>> Group<TRow>(IEnumerable<TRow> rows, Func<TRow, int> keyOf) =>
        rows.GroupBy(keyOf).ToDictionary(static group => group.Key, static group => group.ToList());

    /// <summary>
    /// Runs lazily: a row is decoded, and its warnings logged, when the caller reaches it.
    /// </summary>
    static IEnumerable<TRow> Decode<TRow>(JsonNode rows)
        where TRow : StaticBase, new()
    {
        foreach (var columns in rows.Items)
        {
            var row = new TRow();
            // A failed decode is logged but doesn't end the row's way; IsSound below decides
            // whether it is kept.
            if (!Util.DecodeTo(columns.IsObject ? columns : null, ref row))
                Log.Warning($"[CrossPromotion.Statics._ParseSet] Failed to decode. {typeof(TRow).Name}");
            // Has to come before the row is handed out, since callers rely on the derived fields
            // and nothing later works them out.
            row.PostParse();
            if (row.IsSound)
                yield return row;
            else
                Log.Warning(
                    $"[CrossPromotion.Statics] {typeof(TRow).Name} {columns["id"].Value} is skipped for its dates"
                );
        }
    }

    // --- the local copy ----------------------------------------------------------

    /// <summary>Takes in the local copy, and tells what the service need not send again.</summary>
    public string? GetLocalSavedVersions()
    {
        if (LoadFromLocal() is not { } copy)
            return NoVersions;
        // The document was just read from the local copy, so writing it back would gain nothing.
        Parse(copy, save: false);
        return GetVersions();
    }

    /// <summary>
    /// Gives a JSON object of table names and versions, or null while no version is known.
    /// </summary>
    public string? GetVersions()
    {
        var text = JsonNode.Object();
        foreach (var (name, version) in versions)
            text[name] = version;
        return text.Count > 0 ? text.ToString() : null;
    }

    public static void SaveToLocal(JsonNode data) => FileHelper.WriteAllBytes(LocalPath, JsonBinary.Write(data));

    public static JsonNode? LoadFromLocal() => Util.ReadDocument(LocalPath);

    // --- lookups -----------------------------------------------------------------

    public Systems? GetSystem(string key) => _systemSet.GetValueOrDefault(key);

    public UiText? GetUiText(string id) => _uiTextSet.GetValueOrDefault(id);

    public Static.App? GetApp(int id) => _appSet.GetValueOrDefault(id);

    public Xpromo? GetXpromo(int id) => _xpromoSet.GetValueOrDefault(id);

    public Xpromo? GetXpromo(string id) => GetXpromo(Util.IntValue(id));

    public List<Xpromo>? GetXpromos(int source) => XpromoSetBySrcId.GetValueOrDefault(source);

    /// <summary>
    /// Null when the source has no promotions at all, an empty list when it has some but none
    /// passes.
    /// </summary>
    public List<Xpromo>? GetXpromos(DateTime now, int source, int destination, RequiredKey key, string[]? tiers) =>
        GetXpromos(source)?.FindAll(row => row.IsAvailable(source, destination, key, now, tiers));

    /// <summary>
    /// Where several pass, the first in table order wins.
    /// </summary>
    public Xpromo? GetXpromo(DateTime now, int source, int destination, RequiredKey key, string[]? tiers) =>
        GetXpromos(now, source, destination, key, tiers)?.FirstOrDefault();

    /// <summary>
    /// The first promotion between the two apps is the pattern, even if it is disabled or over.
    /// Null when there is none.
    /// </summary>
    public Xpromo? GetEmptyXpromo(int source, int destination) =>
        GetXpromos(source)?.Find(row => row.dest_app_id == destination)?.CreateEmptyXpromo();
}

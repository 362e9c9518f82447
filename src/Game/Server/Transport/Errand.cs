using KzmGameService.Server;

namespace KzmGameService;

/// <summary>What a request asks for, as entries of a batch, and the bytes in which it went out.</summary>
sealed class Errand(EServerMethod api, byte[] form, IReadOnlyList<JsonNode> entries)
{
    /// <summary>Arguments that tell how things stand rather than what is wanted: they may differ when a call is made again.</summary>
    static readonly string[] _circumstances = ["change_heart_last"];

    public EServerMethod Api => api;
    public byte[] Form => form;
    public IReadOnlyList<JsonNode> Entries => entries;

    /// <summary>When its answer was lost, on the clock that nobody sets.</summary>
    public long LostAt { get; set; }

    /// <summary>It is being repeated: one more call of its kind is a new one.</summary>
    public bool IsClaimed { get; set; }

    /// <summary>It reports an item that is used up already. The game keeps that and reports it again, even after a restart.</summary>
    public bool IsDebt => api == EServerMethod.ITEM_USE;

    public bool IsFor(IReadOnlyList<JsonNode> wanted) => entries.Select(Wish).SequenceEqual(wanted.Select(Wish));

    /// <summary>Hearts and items pay for a stage in changing company: with other boosters, alone or with a result.</summary>
    public bool PaysPartOf(IReadOnlyList<JsonNode> wanted) =>
        entries.All(IsStagePayment) && Leaves(wanted).Count < wanted.SelectMany(ItemByItem).Count();

    /// <summary>It makes the same calls as the other one, whatever their arguments.</summary>
    public bool IsLike(Errand other) => entries.Select(PathOf).SequenceEqual(other.Entries.Select(PathOf));

    /// <summary>The wanted entries without those that it has, each counted once.</summary>
    public List<JsonNode> Leaves(IReadOnlyList<JsonNode> wanted)
    {
        var own = entries.SelectMany(ItemByItem).Select(Wish).ToList();
        return [.. wanted.SelectMany(ItemByItem).Where(entry => !own.Remove(Wish(entry)))];
    }

    /// <summary>A use of several items becomes one entry for each; any other entry stays as it is.</summary>
    static IEnumerable<JsonNode> ItemByItem(JsonNode entry)
    {
        const string Counts = "items_count_set";
        if (!JsonNode.TryParse(entry["args"][Counts].Value, out var counts) || counts.Count < 2)
            return [entry];
        return counts.Members.Select(item =>
        {
            var (single, count) = (JsonNode.Parse(entry.ToString()), JsonNode.Object());
            count[item.Key] = item.Value;
            single["args"][Counts] = count.ToString();
            return single;
        });
    }

    static bool IsStagePayment(JsonNode entry) =>
        PathOf(entry) == ApiSpec.PathOf(EServerMethod.ITEM_USE)
        || PathOf(entry) == ApiSpec.PathOf(EServerMethod.USERATTR_HEART_DECR);

    static string PathOf(JsonNode entry) => entry["api"].Value.TrimStart('/');

    static string Wish(JsonNode entry)
    {
        var arguments = entry["args"]
            .Members.Where(static argument => !_circumstances.Contains(argument.Key))
            .Select(static argument => $"{argument.Key}={argument.Value}");
        return $"{PathOf(entry)}?{string.Join('&', arguments)}";
    }
}

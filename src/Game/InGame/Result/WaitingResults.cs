namespace Zemvora2;

/// <summary>
/// The stage reports that the server has not confirmed, oldest first. Each goes in a batch of its own, so that one that is
/// refused takes no other with it, and each is deleted only when it has been confirmed itself.
/// </summary>
public static class WaitingResults
{
    /// <summary>Every report begins with one of these calls.</summary>
    static readonly string[] _firstCalls = ["/stageext/attr/set/", "/stageext/fail/"];

    public static void Add(List<JsonNode> report) => Save([.. Load(), report]);

    public static List<List<JsonNode>> Load()
    {
        List<List<JsonNode>> reports = [];
        foreach (var entry in InGameSyncHelper.Instance.LoadStageClearInfo()?.Items ?? [])
        {
            if (reports.Count == 0 || _firstCalls.Any(entry["api"].Value.StartsWith))
                reports.Add([]);
            reports[^1].Add(entry);
        }
        return reports;
    }

    /// <summary>Sends them in turn. A refused one stays and the next one goes; any other failure ends the round.</summary>
    public static IEnumerator Co_Send(IEnumerable<List<JsonNode>> reports, Action<Delivery> each)
    {
        foreach (var report in reports)
        {
            var delivery = new Delivery(report);
            yield return delivery;
            if (delivery.IsConfirmed)
                Remove(report);
            each(delivery);
            if (delivery.HasFailed)
                yield break;
        }
    }

    public static void Remove(List<JsonNode> report)
    {
        var reports = Load();
        var place = reports.FindIndex(one => TextOf(one) == TextOf(report));
        if (place < 0)
            return;
        reports.RemoveAt(place);
        Save(reports);
    }

    static string TextOf(List<JsonNode> report) => JsonNode.Array(report).ToString();

    static void Save(List<List<JsonNode>> reports)
    {
        if (reports.Count > 0)
            InGameSyncHelper.Instance.SaveStageUpdateInfo(JsonNode.Array(reports.SelectMany(static report => report)));
        else
            InGameSyncHelper.Instance.ClearStageClearInfo();
    }
}

namespace Zemvora2;

/// <summary>
/// Tells the server of every item that is used. What has not reached it stays on this device and goes along with the next report,
/// each use in one report only.
/// </summary>
public sealed class ItemUses
{
    /// <summary>The uses of one request, and how they are kept once it has failed.</summary>
    sealed class Request(Dictionary<EItemSubType, int> counts)
    {
        public Dictionary<EItemSubType, int> Counts => counts;
        public JsonNode? Kept { get; set; }
    }

    readonly List<Request> _open = [];

    public int Unconfirmed(EItemSubType item) => _open.Sum(request => request.Counts.GetValueOrDefault(item));

    /// <summary>The uses that wait for another report, in the form of a report; none when there are none.</summary>
    public JsonNode? Failed()
    {
        var counts = CountFailed();
        return counts.Count > 0 ? SetOf(counts) : null;
    }

    /// <summary>They have reached the server another way.</summary>
    public void ForgetFailed() => _open.RemoveAll(static request => request.Kept is not null);

    /// <summary>Reports one use; the callback comes with the answer.</summary>
    public void Report(EItemSubType item, Action answered)
    {
        var counts = CountFailed();
        counts[item] = counts.GetValueOrDefault(item) + 1;
        InGameSyncHelper.Instance.RemoveActiveItemInfo(_open.Select(static request => request.Kept).OfType<JsonNode>());
        ForgetFailed();
        Send(new(counts), answered);
    }

    void Send(Request request, Action answered)
    {
        var (stage, season, set) = (
            GameManager.GetCurrStage(),
            (int)GameManager.GetCurrWorldType(),
            SetOf(request.Counts)
        );
        _open.Add(request);
        Server.Instance.item_use(OnAnswer, stage, season, set);

        void OnAnswer(bool isSuccess)
        {
            if (isSuccess || ServerModel.Instance.error is { IsRefusal: true })
                _open.Remove(request);
            else if (ServerRequestManager.Instance.CountOnLostRequest())
                TakeFromStock(request);
            else
                InGameSyncHelper.Instance.AddActiveItemInfo(
                    request.Kept = Server.Instance.item_use(null, stage, season, set, isBatch: true)
                );
            answered();
        }
    }

    /// <summary>The server has taken them or will; its next answer about items says so.</summary>
    void TakeFromStock(Request request)
    {
        _open.Remove(request);
        foreach (var (item, count) in request.Counts)
            ServerModel.Instance.GetItem(item)?.count -= count;
    }

    Dictionary<EItemSubType, int> CountFailed() =>
        _open
            .Where(static request => request.Kept is not null)
            .SelectMany(static request => request.Counts)
            .AggregateBy(static use => use.Key, 0, static (sum, use) => sum + use.Value)
            .ToDictionary();

    static JsonNode SetOf(Dictionary<EItemSubType, int> counts)
    {
        var set = JsonNode.Object();
        foreach (var (item, count) in counts)
            set[((int)item).ToString()] = count;
        return set;
    }
}

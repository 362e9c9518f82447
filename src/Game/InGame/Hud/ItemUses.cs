using System.Globalization;

namespace Zemvora2;

/// <summary>
/// Tells the server of every item that is used. What it has not answered stays on this device and goes along with the next report,
/// each use in one report only. A report that may have arrived is repeated as it was, so that the server knows it.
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
        var counts = _open
            .Where(static request => request.Kept is not null)
            .SelectMany(static request => request.Counts)
            .AggregateBy(static use => use.Key, 0, static (sum, use) => sum + use.Value)
            .ToList();
        return counts.Count > 0 ? SetOf(counts) : null;
    }

    /// <summary>They have reached the server another way.</summary>
    public void ForgetFailed() => _open.RemoveAll(static request => request.Kept is not null);

    static JsonNode SetOf(IEnumerable<KeyValuePair<EItemSubType, int>> counts)
    {
        var set = JsonNode.Object();
        foreach (var (item, count) in counts)
            set[((int)item).ToString(CultureInfo.InvariantCulture)] = count;
        return set;
    }

    /// <summary>Reports one use; the callback comes with the answer.</summary>
    public void Report(EItemSubType item, Action answered)
    {
        var counts = new Dictionary<EItemSubType, int>();
        foreach (var failed in _open.FindAll(static request => request.Kept is not null))
        {
            InGameSyncHelper.Instance.RemoveActiveItemInfo([failed.Kept!]);
            _open.Remove(failed);
            if (ServerRequestManager.Instance.IsInDoubt(failed.Kept!))
                Send(failed.Counts, answered: null);
            else
                foreach (var (used, count) in failed.Counts)
                    counts[used] = counts.GetValueOrDefault(used) + count;
        }
        counts[item] = counts.GetValueOrDefault(item) + 1;
        Send(counts, answered);
    }

    void Send(Dictionary<EItemSubType, int> counts, Action? answered)
    {
        var request = new Request(counts);
        _open.Add(request);
        var (stage, season, set) = (GameManager.GetCurrStage(), (int)GameManager.GetCurrWorldType(), SetOf(counts));
        Server.Instance.item_use(
            isSuccess =>
            {
                if (isSuccess || ServerModel.Instance.error is { IsRefusal: true })
                    _open.Remove(request);
                else
                    InGameSyncHelper.Instance.AddActiveItemInfo(
                        request.Kept = Server.Instance.item_use(null, stage, season, set, isBatch: true)
                    );
                answered?.Invoke();
            },
            stage,
            season,
            set
        );
    }
}

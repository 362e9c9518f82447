using System.Globalization;

namespace Zemvora2;

/// <summary>
/// Tells the server of every item that is used. What it has not answered stays on this device and goes along with the next report,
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

    /// <summary>Reports one use; the callback comes with the answer.</summary>
    public void Report(EItemSubType item, Action answered)
    {
        Dictionary<EItemSubType, int> counts = [];
        foreach (var failed in _open.Where(static request => request.Kept is not null).ToArray())
        {
            foreach (var (used, count) in failed.Counts)
                counts[used] = counts.GetValueOrDefault(used) + count;
            InGameSyncHelper.RemoveActiveItemInfo(failed.Kept!);
            _open.Remove(failed);
        }
        counts[item] = counts.GetValueOrDefault(item) + 1;

        var request = new Request(counts);
        _open.Add(request);
        var (stage, season, set) = (GameManager.GetCurrStage(), (int)GameManager.GetCurrWorldType(), JsonNode.Object());
        foreach (var (used, count) in counts)
            set[((int)used).ToString(CultureInfo.InvariantCulture)] = count;
        Server.Instance.item_use(
            isSuccess =>
            {
                if (isSuccess || ServerModel.Instance.error is { IsRefusal: true })
                    _open.Remove(request);
                else
                    InGameSyncHelper.AddActiveItemInfo(
                        request.Kept = Server.Instance.item_use(null, stage, season, set, isBatch: true)
                    );
                answered();
            },
            stage,
            season,
            set
        );
    }
}

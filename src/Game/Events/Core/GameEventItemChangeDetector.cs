using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Finds out which goods of the events a stage has brought: it counts them before the result is reported and after.</summary>
public sealed class GameEventItemChangeDetector
{
    readonly Dictionary<EEventGoodType, List<int>> _valueListSet = [];

    public IEnumerable<EEventGoodType> EventGoodTypes => _valueListSet.Keys;

    public void CollectItemValues()
    {
        foreach (var (kind, good) in ServerModel.Instance.contest_item_set)
        {
            if (!Enum.IsDefined((EEventGoodType)kind.ToInt()))
                continue;
            if (!_valueListSet.TryGetValue((EEventGoodType)kind.ToInt(), out var counts))
                _valueListSet[(EEventGoodType)kind.ToInt()] = counts = [];
            counts.Add(good.count.ToInt());
        }
    }

    /// <summary>What came since the count before; a good that is new has come whole.</summary>
    public int GetDiff(EEventGoodType good) =>
        _valueListSet.GetValueOrDefault(good) switch
        {
            [.., var before, var now] => now - before,
            [var now] => now,
            _ => 0,
        };
}

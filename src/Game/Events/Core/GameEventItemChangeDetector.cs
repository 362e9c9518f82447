using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Finds out which goods of the events a stage has brought: it counts them before the result is reported and after.</summary>
public sealed class GameEventItemChangeDetector : IDisposable
{
    readonly OrderedDictionary<EEventGoodType, List<int>> _valueListSet = [];

    public List<EEventGoodType> EventGoodTypes => [.. _valueListSet.Keys];

    public void CollectItemValues()
    {
        foreach (var (key, item) in ServerModel.Instance.contest_item_set)
        {
            var good = (EEventGoodType)key.ToInt();
            if (Enum.IsDefined(good))
                AddValue(good, item.count.ToInt());
        }
        TryCollectSwans();
    }

    public void AddValue(EEventGoodType good, int value)
    {
        _valueListSet.TryAdd(good, []);
        _valueListSet[good].Add(value);
    }

    /// <summary>What came since the count before; a good that is new has come whole.</summary>
    public int GetDiff(EEventGoodType good) =>
        _valueListSet.GetValueOrDefault(good) switch
        {
            [.., var before, var now] => now - before,
            [var now] => now,
            _ => 0,
        };

    public void Dispose() => _valueListSet.Clear();

    /// <summary>Swans are not owned like other goods: they are the score of the gacha race.</summary>
    void TryCollectSwans()
    {
        var gacha = GameEventScheduler.Instance.GetEventMachine(EGameEventId.GACHA);
        if (gacha is ContestGameEventMachineBase { IsUsable: true, JoinComponent.IsJoined: true } race)
            AddValue(EEventGoodType.SWAN, race.ScoreComponent.MyScore);
    }
}

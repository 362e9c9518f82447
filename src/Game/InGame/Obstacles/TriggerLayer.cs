using static Zemvora2.ETriggerType;

namespace Zemvora2;

/// <summary>Owns the marks of the played stage: both ends of the warps, and the points where goal blocks leave the board.</summary>
public sealed class TriggerLayer : Behaviour
{
    readonly List<Trigger> _triggers = [];
    GameEngine _engine = null!;

    public void Init(GameEngine engine) => _engine = engine;

    /// <summary>End points stand in the row below the board.</summary>
    public void CreateTriggers()
    {
        for (var index = 0; index < EConfig.Screen.BLOCK_TOTAL + EConfig.Screen.HORIZONTAL; index++)
            foreach (var record in _engine.StageData.GetTriggerData(index) ?? [])
            {
                if (!record.visibleOption)
                    continue;
                var trigger = new SceneObject($"{record.Kind}_{index}", Object)
                {
                    Position2 = Coordinate.ToPosition(index, excludeMinusIndex: false),
                }.Add<Trigger>();
                trigger.Data = record;
                trigger.DrawItem();
                _triggers.Add(trigger);
            }
    }

    public void Clear()
    {
        foreach (var trigger in _triggers)
            trigger.Object.Destroy();
        _triggers.Clear();
    }

    /// <summary>Through the ends of a warp blocks go straight.</summary>
    public bool CanBlockSideMove(int index) =>
        FindTrigger(WARP_IN, index) is null && FindTrigger(WARP_OUT, index) is null;

    public Trigger? FindTrigger(ETriggerType kind, int index)
    {
        foreach (var trigger in _triggers)
            if (trigger.Index == index && trigger.Data!.Kind == kind)
                return trigger;
        return null;
    }

    public List<int> GetTriggerIndexes(ETriggerType kind) =>
        [.. _triggers.Where(trigger => trigger.Data!.Kind == kind).Select(static trigger => trigger.Index)];
}

namespace Zemvora2;

// What concerns the minions of all kinds together.
partial class ObstacleLayer
{
    /// <summary>A minion, or something that one has made, was hit in this turn: none of them acts.</summary>
    public bool IsMinionHit { get; private set; }

    public void SetMinionHit() => IsMinionHit = true;

    /// <summary>False ones as well.</summary>
    public List<ObstacleMinion> GetAllMinion() => [.. _obstacles.OfType<ObstacleMinion>()];

    public void HideAllMinionGauge() => GetAllMinion().ForEach(static minion => minion.SetActiveGauge(false));

    public void ShowMinionGauge(int index) =>
        GetAllMinion().Find(minion => minion.Index == index)?.SetActiveGauge(true);

    /// <summary>One blow reaches all of them, the king as well.</summary>
    public void AttackAllMinionByHammer(int damage)
    {
        for (int i = 0, count = _handlers.Count; i < count; i++)
            (_handlers[i] as IHammerTarget)?.CheckHitAll(damage);
    }
}

/// <summary>Whom the hammer reaches wherever they stand.</summary>
public interface IHammerTarget
{
    void CheckHitAll(int damage);
}

/*
 * Plays the king's animations and shows his gauge, a second figure beside his own. Nearly all
 * labels end in his status in lower case, taken from the data that the caller passes in. Draw has
 * to run before UpdateKingGauge, since it makes the gauge.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>The king, over four cells, with his strength above him.</summary>
public sealed class ObstacleKingMinion : MultiIndexObstacle
{
    DragonBonesAnimation _gauge = null!;

    public new KingMinionData Data => (KingMinionData)base.Data;
    protected override string IdleLabel => $"king_{GetHpLabel(Data)}";

    public static string GetHpLabel(KingMinionData data) => data.GetStatus().ToString().ToLowerInvariant();

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        _gauge = AddFigure("KingMinionGauge");
        _gauge.Object.Depth = -1;
        // Hidden until UpdateKingGauge asks for it.
        _gauge.Object.SetActive(false);
    }

    /// <summary>A lock neither hides him nor holds him still: he takes his hits and calls his minions under it.</summary>
    public override void SetLock(bool isLocked) => IsActive = !isLocked;

    public void UpdateKingGauge(string label, bool show)
    {
        _gauge.Object.SetActive(show);
        // A label given while hiding is ignored; the gauge gets a fresh one when it is shown
        // again.
        if (show)
            _gauge.GotoAndStop(label);
    }

    public void DisplayIdleAnimation(KingMinionData data) => GotoAndPlay($"king_{GetHpLabel(data)}");

    public void DisplayAttackReadyAnimation(KingMinionData data, Action onDone) =>
        GotoAndPlay($"attack_ready_{GetHpLabel(data)}", onDone);

    public void DisplayAttackAnimation(KingMinionData data, Action onDone) =>
        GotoAndPlay($"attack_{GetHpLabel(data)}", onDone);

    /// <summary>
    /// The idle label is built only when the hit is over, so it shows the status that the data has
    /// by then.
    /// </summary>
    public void DisplayHitAnimation(KingMinionData data) =>
        GotoAndPlay($"hit_{GetHpLabel(data)}", () => DisplayIdleAnimation(data));

    public void DisplayLaughAnimation(KingMinionData data) => GotoAndPlay($"laugh_{GetHpLabel(data)}");

    /// <summary>
    /// One label serves every strength, and what follows is left to the caller.
    /// </summary>
    public void DisplayDieAnimation(Action onDone) => GotoAndPlay("king_bliv_die", onDone);
}

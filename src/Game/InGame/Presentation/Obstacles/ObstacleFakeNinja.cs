/*
 * Shows a ninja's double with the figure and the label beginnings of the real one. Every label
 * ends in the status from the data, read when the label is built, so the idle after an appearance
 * or attack follows the status of that later moment. Dying reports to the caller instead of going
 * idle.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Looks like the ninja that made it, as that was at the time.</summary>
public sealed class ObstacleFakeNinja : Obstacle
{
    MinionGauge? _gauge;

    FakeNinjaData Fake => (FakeNinjaData)Data!;

    protected override void Draw(ObstacleData data)
    {
        ShowFigure(nameof(ObstacleNinjaMinion));
        Object.Depth = ObstacleMinion.StandingDepth;
        DisplayCreateAnimation();
        // Create makes a full, hidden gauge, so the health of the double has to be filled in
        // afterwards.
        _gauge = MinionGauge.Create(Object, Fake.maxHp);
        _gauge.Refresh(Fake.fakeHp);
    }

    /// <summary>
    /// Does nothing before Draw has made the gauge.
    /// </summary>
    public void ShowGauge(bool show) => _gauge?.Object.SetActive(show);

    public string GetLabelByStatus() => Fake.status.ToString().ToLowerInvariant();

    public void DisplayCreateAnimation() =>
        GotoAndPlay(ObstacleNinjaMinion.CREATE_FAKE_ + GetLabelByStatus(), DisplayIdleAnimation);

    public void DisplayIdleAnimation() => GotoAndPlay(ObstacleMinion.IDLE_ + GetLabelByStatus());

    public void DisplayAttackAnimation() =>
        GotoAndPlay(ObstacleMinion.ATTACK_ + GetLabelByStatus(), DisplayIdleAnimation);

    public void DisplayDieAnimation(Action onDone) => GotoAndPlay($"fake_die_{GetLabelByStatus()}", onDone);
}

using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Looks like the ninja that made it.</summary>
public sealed class ObstacleFakeNinja : ObstacleMinion
{
    protected override string FigureName => "ObstacleNinjaMinion";
    protected override string DieLabel => $"fake_die_{HPLabel}";
    protected override float Strength => (float)((FakeNinjaData)Data).fakeHp / Data.healthPoint;

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        PlayOnce($"create_fake_{HPLabel}");
    }
}

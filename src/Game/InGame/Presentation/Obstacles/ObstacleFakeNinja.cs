using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Looks like the ninja that made it.</summary>
public sealed class ObstacleFakeNinja : ObstacleMinion
{
    protected override string FigureName => "ObstacleNinjaMinion";
    protected override string DieLabel => $"fake_die_{HPLabel}";
    protected override float Strength => (float)Fake.fakeHp / Fake.maxHp;
    public override string HPLabel => Fake.status.ToString().ToLowerInvariant();

    FakeNinjaData Fake => (FakeNinjaData)data!;

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        PlayOnce($"create_fake_{HPLabel}");
    }
}

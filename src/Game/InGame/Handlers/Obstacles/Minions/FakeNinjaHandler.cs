namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>One hit unmasks a false ninja.</summary>
public sealed class FakeNinjaHandler : MinionChildHandler, IHammerTarget
{
    public void CheckHitAll(int damage)
    {
        foreach (var fake in GetObstacleList().Where(static fake => fake.IsActive).ToList())
            CheckHit(fake, ERemoveBlockInfo.ATTACK_HAMMER);
    }

    protected override void DisplayDestroyEffect(Obstacle fake) => Play("explosion_fake_ninja");

    public void DisplayAttackAnimationAll()
    {
        foreach (var fake in GetObstacleList().OfType<ObstacleMinion>().Where(static fake => fake.IsActive))
            fake.PlayOnce($"attack_{fake.HPLabel}");
    }
}

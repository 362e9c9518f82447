/*
 * Handles the decoys that belong to ninja minions: their hits, their death, and the attack
 * animation and gauges they show. Hits on or around a decoy come through Hit, and CheckHitAll
 * strikes all of them; both lead to CheckHit by index.
 */
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>One hit unmasks a false ninja.</summary>
public sealed class FakeNinjaHandler() : MinionChildHandler(EObstacleType.NINJA_MINION)
{
    /// <summary>
    /// A new list on each call, so CheckHitAll can destroy decoys while it goes through them.
    /// </summary>
    List<ObstacleFakeNinja> Fakes => [.. GetObstacleList().Cast<ObstacleFakeNinja>()];

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(int index, ERemoveBlockInfo kind)
    {
        if (GetActiveObstacle<ObstacleFakeNinja>(index) is not { } fake)
            return;
        Layer.SetMinionHit();
        fake.Data!.Hit(GetDamageByRbi(kind));
        if (fake.HpValue > 0)
            return;
        Play("explosion_fake_ninja");
        // The view is kept for the death animation, whose end then destroys it.
        Destroy(fake, isDestroyView: false);
        fake.DisplayDieAnimation(fake.Destroy);
    }

    public void CheckHitAll(ERemoveBlockInfo kind) => Fakes.ForEach(fake => CheckHit(fake.Index, kind));

    public void DisplayAttackAnimationAll() => Fakes.ForEach(static fake => fake.DisplayAttackAnimation());

    public void HideGaugeAll() => Fakes.ForEach(static fake => fake.ShowGauge(false));

    public void ShowGauge(int index) => GetObstacle<ObstacleFakeNinja>(index)?.ShowGauge(true);
}

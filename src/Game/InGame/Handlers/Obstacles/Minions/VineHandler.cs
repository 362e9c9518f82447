namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks when its block goes, and that hurts the vine minions of its row.</summary>
public sealed class VineHandler : MinionChildHandler
{
    const int DamageOfMinions = 4;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    public override void CheckHit(Obstacle vine, ERemoveBlockInfo kind)
    {
        Layer.GetHandler<VineMinionHandler>()?.HitRow(vine.Index, DamageOfMinions);
        base.CheckHit(vine, kind);
    }

    protected override void DisplayDestroyEffect(Obstacle vine)
    {
        Play(RandomHelper.Half() ? "explosion_vine1" : "explosion_vine2");
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_vine", "destroy", vine.Index);
    }
}

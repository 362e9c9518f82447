namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks when its block goes, and that hurts the vine minions of its row.</summary>
public sealed class VineHandler() : MinionChildHandler(EObstacleType.VINE_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    public override void CheckHit(Obstacle vine, ERemoveBlockInfo kind)
    {
        for (var cell = Coordinate.GetLineStart(vine.Index); cell <= Coordinate.GetLineEnd(vine.Index); cell++)
            ParentMinionHandler?.CheckHit(cell, ERemoveBlockInfo.NONE, GetSubDamage());
        base.CheckHit(vine, kind);
    }

    /// <summary>What a broken vine costs a minion beyond a plain hit, whatever broke it.</summary>
    static int GetSubDamage() => 1;

    protected override void DisplayDestroyEffect(Obstacle vine)
    {
        Play(RandomHelper.Half() ? "explosion_vine1" : "explosion_vine2");
        GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_VINE, "destroy", vine.Index);
    }
}

using static Zemvora2.EBlockType;

namespace Zemvora2;

// What is seen and heard when blocks go.
partial class GameEffectController
{
    /// <summary>A block is taken from the board. Special blocks have effects of their own.</summary>
    public void DisplayNormalExplodeEffect(Block block)
    {
        if (block is BlockTurn turn)
            DisplayTurnBlockExplodeEffect(turn);
        else if (block is BlockNormal { isRemoveByFireCracker: true })
            DisplsyNormalBlockExplodeEffectByFireCracker(block.Index);
        else if (block is BlockMatchableObj || block.Type is NORMAL or BILLIARD_BALL or PASSIVE_LIGHTNING)
            DisplaySpriteAnimation("sa_explode_block_normal", block.Index);
    }

    /// <summary>As the kind of block wants it.</summary>
    public void DisplayExplodeEffectByType(Block block)
    {
        switch (block.Type)
        {
            case >= STEEL_BLOCK_NORMAL and <= STEEL_BLOCK_CIRCLE:
                SoundManager.Instance.Play("match_steel_block", Sounds);
                (block as BlockSteel)?.HitSteel();
                break;
            case PASSIVE_LIGHTNING:
                SoundManager.Instance.Play("create_lightning_bliv", Sounds);
                DisplaySpriteAnimation("db_explode_lightning", block.Index);
                break;
            case METEOLITE:
                DisplaySpriteAnimation("sa_explode_meteolite", block.Index);
                break;
            case MAGNETIC_FIELD:
                DisplayDragonBoneAnimation("SSP_magnetic", "end", block.Index);
                break;
            case BORTEKI:
                DisplaySpriteAnimation("db_explode_borteki", block.Index);
                break;
            case LAZER_BULLET or ENERGY_LOCK_KEY:
                gameEngine.blockBoard?.PlayLazerCharging(block.Index, block);
                break;
        }
    }

    public void DisplsyNormalBlockExplodeEffectByFireCracker(int index) =>
        DisplaySpriteAnimation("db_fire_cracker_explode_around", index);

    public void DisplayFireCrackerEffect(int index)
    {
        SoundManager.Instance.Play("destroy_fire_cracker", Sounds);
        DisplaySpriteAnimation("db_fire_cracker_explode", index);
    }

    // --- qep matches -------------------------------------------------------------

    /// <summary>The callback comes when the hammer strikes.</summary>
    public void DisplayQepHammerAnimation(Vector2 place, Action onHit) =>
        GetBoneEffect("db_qep_hammer", place).PlayAndHide("play", trigger: onHit);

    public void DisplayQepBulletEffect(int index, bool isVertical, int range) =>
        DisplayStripeBulletEffect(index, isVertical, range);

    public void DisplayQepSingleExplodeEffect(int index) => DisplaySpriteAnimation("db_explode_qep_block", index);
}

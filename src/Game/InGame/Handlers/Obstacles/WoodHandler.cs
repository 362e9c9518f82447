/*
 * Chooses the effects and sounds for wood by the look of the game, while CheckHitAround deals with
 * the hit itself. In both display methods the Qep look is tested first, so it wins over the space
 * one.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Boards of up to five layers. A match beside them is enough.</summary>
public sealed class WoodHandler : ObstacleHandler
{
    /// <summary>
    /// In the plain look, HpValue 4 and above shows the thick splinters, and anything lower the
    /// ordinary ones.
    /// </summary>
    const int Thick = 4;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void DisplayHitEffect(Obstacle wood)
    {
        if (GameInfo.IsQepEnable())
            Show(wood, $"sa_explode_mandu_case_{wood.HpValue}", "mandu_case_explosion");
        else if (GeneralDataManager.IsSPACE())
            ShowSpaceSplinters(wood);
        else
            Show(wood, wood.HpValue >= Thick ? EInGameEffect.SA_EXPLODE_WOOD_THICK : EInGameEffect.SA_EXPLODE_WOOD);
    }

    protected override void DisplayDestroyEffect(Obstacle wood)
    {
        if (GameInfo.IsQepEnable())
        {
            Show(wood, "sa_explode_mandu_case_0", "create_mandu");
            return;
        }
        Play(RandomHelper.Half() ? "explosion_woodwall1" : "explosion_woodwall2");
        // In a look that is neither space nor island, the sound is all there is.
        if (GeneralDataManager.IsSPACE())
            ShowSpaceSplinters(wood);
        else if (GeneralDataManager.IsISLAND())
            Show(wood, EInGameEffect.SA_DESTROY_WOOD);
    }

    void ShowSpaceSplinters(Obstacle wood) =>
        GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_EXPLODE_SPACE_WOOD, "play", wood.Index);
}

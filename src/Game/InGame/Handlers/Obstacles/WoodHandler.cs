namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Boards of up to five layers. A match beside them is enough.</summary>
public sealed class WoodHandler : ObstacleHandler
{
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
            Show(wood, wood.HpValue >= Thick ? "sa_explode_wood_thick" : "sa_explode_wood");
    }

    protected override void DisplayDestroyEffect(Obstacle wood)
    {
        if (GameInfo.IsQepEnable())
        {
            Show(wood, "sa_explode_mandu_case_0", "create_mandu");
            return;
        }
        Play(RandomHelper.Half() ? "explosion_woodwall1" : "explosion_woodwall2");
        if (GeneralDataManager.IsSPACE())
            ShowSpaceSplinters(wood);
        else if (GeneralDataManager.IsISLAND())
            Show(wood, "sa_destroy_wood");
    }

    void ShowSpaceSplinters(Obstacle wood) =>
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_explode_space_wood", "play", wood.Index);
}

using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

// Obstacles without a turn of their own: they bear hits until they are gone.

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
            Show(wood, "db_explode_space_wood");
        else
            Show(wood, wood.HpValue >= Thick ? "sa_explode_wood_thick" : "sa_explode_wood");
    }

    protected override void DisplayDestroyEffect(Obstacle wood)
    {
        if (GameInfo.IsQepEnable())
            Show(wood, "sa_explode_mandu_case_0", "create_mandu");
        else
            Show(
                wood,
                GeneralDataManager.IsSPACE() ? "db_explode_space_wood" : "sa_destroy_wood",
                "explosion_woodwall1",
                "explosion_woodwall2"
            );
    }
}

/// <summary>Bars around a block: only what hits the block itself breaks them.</summary>
public sealed class JailHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    protected override void DisplayDestroyEffect(Obstacle jail) => Show(jail, "sa_explode_jail", "explosion_jail");
}

/// <summary>Nothing destroys a steel box.</summary>
public sealed class SteelBoxHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
}

/// <summary>Boxes of up to three layers, through which one sees what they hold or not.</summary>
public sealed class GlassBoxHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    protected override void DisplayHitEffect(Obstacle box) => Show(box, EffectOf(box));

    protected override void DisplayDestroyEffect(Obstacle box)
    {
        var look = IsGift(box) ? "opaque" : "transparent";
        Show(box, EffectOf(box), $"glassbox_{look}_1", $"glassbox_{look}_2");
    }

    static bool IsGift(Obstacle box) => box.Data is GlassBoxData { IsGift: true };

    static string EffectOf(Obstacle box) =>
        IsGift(box) ? $"sa_explode_gift_box_{box.HpValue}" : $"sa_explode_glass_box_{box.HpValue}";
}

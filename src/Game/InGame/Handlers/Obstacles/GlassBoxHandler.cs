/*
 * Wears down glass boxes by hits on their cell or beside it, with effects and sounds chosen by
 * whether the data marks a gift. The base CheckHit spends the hit points, then calls one of the
 * two display methods.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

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

    /// <summary>
    /// The hit is already taken off here: a plain box going from 3 to 2 shows
    /// sa_explode_glass_box_2.
    /// </summary>
    static string EffectOf(Obstacle box) =>
        IsGift(box) ? $"sa_explode_gift_box_{box.HpValue}" : $"sa_explode_glass_box_{box.HpValue}";
}

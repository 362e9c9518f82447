using Zemvora2.InGame.Data.Triggers;
using static Zemvora2.InGame.Data.Triggers.BlackHoleProtectorTriggerData;

namespace Zemvora2.InGame.Object.Triggers;

/// <summary>A piece of the fence between a column and the black hole, with a shield that is whole or broken.</summary>
public sealed class TriggerBlackHoleProtector : Trigger
{
    const string ANIM_IDLE = "idle";

    /// <summary>It stands on the upper edge of its cell.</summary>
    static readonly Vector2 _edge = new(0, 42);

    DragonBonesAnimation? DB_mainProtector;

    public bool IsBrokenProtector =>
        Data is BlackHoleProtectorTriggerData { protector_type: (int)ProtectorType.BROKEN };

    string Fence =>
        IndexChecker.IsRightSideIndex(Index) ? "fence_3"
        : IndexChecker.IsLeftSideIndex(Index) ? "fence_1"
        : "fence_2";

    public override void DrawItem()
    {
        base.DrawItem();
        if (App.IsHeadless || Data is not BlackHoleProtectorTriggerData)
            return;
        new SceneObject("Fence", Object) { Position2 = _edge }
            .Add<SpriteView>()
            .Sprite = IGResourceManager.it.GetSprite(Fence);
        DB_mainProtector = AddFigure(IsBrokenProtector ? "TriggerBrokenProtector" : "TriggerBlackHoleProtector");
        DB_mainProtector.Object.Position = new(_edge, -1);
        PlayProtectorAnimation(ANIM_IDLE);
    }

    public void PlayProtectorAnimation(string name) => DB_mainProtector?.GotoAndPlay(name);
}

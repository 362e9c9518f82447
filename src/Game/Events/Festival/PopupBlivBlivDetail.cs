/*
 * Fits the rules popup to what the current season collects. PrevOpen shows one of two contents,
 * sizes the background to match and dims the kinds of block that bring no points. Without a
 * festival machine it closes at once, before any of this is set.
 */
using static KZMGameEventMachine.GameEventMachine_BLIVBLIV_FESTIVAL;

namespace Zemvora2;

/// <summary>The rules of the festival: those for special blocks, or the shorter ones for spaceships.</summary>
public sealed partial class PopupBlivBlivDetail : KzmPopup
{
    const float DefaultHeight = 680,
        SpaceHeight = 360,
        IdleAlpha = 0.45f;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (Current is not { } festival)
        {
            Close(isAnimationEnabled: false);
            return;
        }

        var countsShips = festival.CollectItemType == ECollectItemType.SpaceShip;
        OBJ_ContentSpace.SetActive(countsShips);
        OBJ_ContentDefault.SetActive(!countsShips);
        RT_Background.Size = RT_Background.Size with { Y = countsShips ? SpaceHeight : DefaultHeight };

        TXT_kind.Text = "FESTIVAL_RULE_KIND".Locale(festival.CollectItemName);
        CG_stripe.Alpha = AlphaOf(ECollectItemType.StraightBliv);
        CG_circle.Alpha = AlphaOf(ECollectItemType.CircleBliv);
        CG_random.Alpha = AlphaOf(ECollectItemType.RandomBliv);

        // AllBliv lights all three kinds. With StraightBliv the stripe gets 1 and the other two
        // 0.45; with SpaceShip all three are dimmed, but their content is hidden then.
        float AlphaOf(ECollectItemType kind) =>
            festival.CollectItemType == kind || festival.CollectItemType == ECollectItemType.AllBliv ? 1 : IdleAlpha;
    }
}

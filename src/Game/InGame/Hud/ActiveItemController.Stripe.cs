using static Zemvora2.EBlockType;

namespace Zemvora2;

// The stripe item asks for a direction: bubbles beside the block offer a row and a column.
partial class ActiveItemController
{
    /// <summary>How far from a bubble's middle a touch still means it.</summary>
    const float GuideReach = 56;

    static readonly string[] _bubbleSlots =
    [
        "normal_horizontal_bubble",
        "normal_vertical_bubble",
        "inverted_horizontal_bubble",
        "inverted_vertical_bubble",
    ];

    /// <summary>A bubble that offers a direction. Inverted, it hangs below its tip; at a corner it has none.</summary>
    sealed record GuideStripeBlivInfo(int Cell, bool IsInverted, EBlockType Direction, bool IsCorner)
    {
        public Vector2 Position => Coordinate.ToPosition(Cell, excludeMinusIndex: false);
        public string Label =>
            $"{(IsInverted ? "inverted" : "normal")}_{(Direction == SPECIAL_BLIV_STRIPE_H ? "horizontal" : "vertical")}";
    }

    bool _isAskingForDirection;

    /// <summary>The player lets it be; nothing is spent. False when no direction is asked for.</summary>
    public bool StopAskingForDirection()
    {
        var wasAsking = _isAskingForDirection;
        _isAskingForDirection = false;
        return wasAsking;
    }

    IEnumerator Co_MakeStripe(int index)
    {
        Bar?.HideActiveItemInfo(); // it would lie over the bubbles of the lowest row
        var block = GameEngine.GetBlock(index)!;
        var guides = GetGuideStripeBliv(index, block);
        var bubbles = guides.ConvertAll(guide => ShowBubble(guide, block));
        block.SetSortingOrder(LiftedOrder);
        Dim(true);
        yield return Wait.For(() => bubbles.TrueForAll(static bubble => bubble.IsDone));
        foreach (var (guide, bubble) in guides.Zip(bubbles))
            bubble.Play(guide.Label + "_play");

        _isAskingForDirection = true;
        yield return Wait.For(() => !_isAskingForDirection || IsTouchReleased());
        var picked = _isAskingForDirection && !Pointer.IsTaken ? FindGuideAt(GameEngine.TouchedPoint, guides) : null;
        _isAskingForDirection = false;

        foreach (var bubble in bubbles)
            bubble.Hide();
        block.SetSortingOrder(0);
        Dim(false);
        if (picked is null)
            yield break; // a touch beside them means no
        SoundManager.Instance.Play("active_item_goggle_bliv", Sounds);
        Become(index, picked.Direction, EItemSubType.ACTIVE_STRIPE_BLIV);
    }

    /// <summary>What a popup gets is not for the item.</summary>
    bool IsTouchReleased() => Pointer.WentUp && GameEngine.gameManager?.IsPopupShown != true;

    static GuideStripeBlivInfo? FindGuideAt(Vector2 touch, List<GuideStripeBlivInfo> guides) =>
        guides
            .Where(guide => Vector2.Distance(guide.Position, touch) < GuideReach)
            .MinBy(guide => Vector2.Distance(guide.Position, touch));

    /// <summary>The darkness goes at once, or it would fall on the block that stood out from it.</summary>
    void Dim(bool isDark)
    {
        if (!GameEngine.IsTutorialRunning()) // which has darkened the board already
            Effects.DisplayDimmedEffect(new(350, 500, 0), isDark, isDark ? GameEffectController.DimSeconds : 0);
    }

    /// <summary>The bubble opens, with the block's toy in it.</summary>
    DragonBonesAnimation ShowBubble(GuideStripeBlivInfo guide, Block block)
    {
        var effect = Effects.GetBoneEffect(EInGameEffect.DB_GUIDE_STRIPE_BLIV, guide.Position);
        var colour = block.CharacterType.ToString().ToLowerInvariant();
        Wear("glasses", "beam_" + colour);
        Wear("faces", colour);
        Wear("faces_column", colour);
        foreach (var bubble in _bubbleSlots)
            Wear(bubble, "speech_bubble_" + (guide.IsCorner ? "nothing" : colour));
        return effect.Play(guide.Label + "_ready");

        void Wear(string slot, string label) => effect.Figure.Slot(slot)?.Child?.Play(label);
    }

    /// <summary>Where the bubbles have room. A block that is a stripe already can only be turned.</summary>
    static List<GuideStripeBlivInfo> GetGuideStripeBliv(int index, Block block)
    {
        var width = EConfig.Screen.HORIZONTAL;
        var (isTop, isLeft, isRight, isBottom) = (
            IndexChecker.IsTopSideIndex(index),
            IndexChecker.IsLeftSideIndex(index),
            IndexChecker.IsRightSideIndex(index),
            IndexChecker.IsBottomSideIndex(index)
        );
        if (InGameTypeHelper.IsStripeBliv(block))
        {
            var other = block.Type == SPECIAL_BLIV_STRIPE_H ? SPECIAL_BLIV_STRIPE_V : SPECIAL_BLIV_STRIPE_H;
            return
            [
                isTop
                    ? new(index + width, true, other, isLeft || isRight)
                    : new(index - width, false, other, IndexChecker.IsCornerSideIndex(index)),
            ];
        }
        return (isTop, isLeft, isRight) switch
        {
            (true, true, _) =>
            [
                new(index + width, true, SPECIAL_BLIV_STRIPE_H, true),
                new(index + 1, false, SPECIAL_BLIV_STRIPE_V, true),
            ],
            (true, _, true) =>
            [
                new(index - 1, false, SPECIAL_BLIV_STRIPE_H, true),
                new(index + width, true, SPECIAL_BLIV_STRIPE_V, true),
            ],
            (true, _, _) =>
            [
                new(index + width - 1, true, SPECIAL_BLIV_STRIPE_H, false),
                new(index + width + 1, true, SPECIAL_BLIV_STRIPE_V, false),
            ],
            (_, false, false) =>
            [
                new(index - width - 1, false, SPECIAL_BLIV_STRIPE_H, false),
                new(index - width + 1, false, SPECIAL_BLIV_STRIPE_V, false),
            ],
            _ =>
            [
                new(index - width, false, SPECIAL_BLIV_STRIPE_H, isBottom),
                new(index + width, true, SPECIAL_BLIV_STRIPE_V, isBottom),
            ],
        };
    }
}

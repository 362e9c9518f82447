/*
 * Adds the pictures to the offer that PopupPlusTurnBase prepares: a background for the world and
 * the first bonus item, if there is one. The base's SetInfo must run first, since it draws the
 * items and fills _bonus.
 */
using ServerStatics;
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>The usual offer to go on: moves, and room for one item.</summary>
public sealed partial class PopupPlusTurn : PopupPlusTurnBase
{
    public override void SetInfo(ItemPackage package, bool isFirst)
    {
        base.SetInfo(package, isFirst);
        SetBG();
        SetItem();
    }

    void SetBG() => ABC_subBg.GotoAndStop(GeneralDataManager.IsISLAND() ? 2 : 3);

    void SetItem()
    {
        var hasItem = _bonus.additionalItemList.Count > 0;
        ABC_bg.GotoAndStop(hasItem ? 1 : 0);
        OBJ_additionalItem.SetActive(hasItem);
        // The base has already turned a plain stripe in first place into a horizontal or vertical
        // one, hence frames 2 and 3. For an unknown item the index is -1 and the picture keeps its
        // frame.
        if (hasItem && GetAdditionalItemIndex(_bonus.additionalItemList[0].item_subId) is not -1 and var frame)
            ABC_additionalItem.GotoAndStop(frame);
    }

    static int GetAdditionalItemIndex(int subId) =>
        (EItemSubType)subId switch
        {
            ACTIVE_STRIPE_BLIV_HORIZONTAL => 2,
            ACTIVE_STRIPE_BLIV_VERTICAL => 3,
            RANDOM_BLIV => 4,
            ACTIVE_CIRCLE_BLIV => 5,
            _ => -1,
        };

    [GallerySample]
    internal static void ShowSample() => ShowSample<PopupPlusTurn>(ItemPackage.ECategory.GAME_CONTINUE);
}

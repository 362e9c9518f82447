/*
 * Shows the whole package, the extra moves included, in up to three slots of picture and count.
 * The base's SetInfo has to come first: it writes the moves and the drawn items into the package,
 * and package.Items is read only afterwards.
 */
using ServerStatics;
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>The better offer to go on, for players who have not paid for long: moves, and room for two items.</summary>
public sealed partial class PopupPlusTurnSpecial : PopupPlusTurnBase
{
    public override void SetInfo(ItemPackage package, bool isFirst)
    {
        base.SetInfo(package, isFirst);
        SetItem(package.Items);
    }

    void SetItem(ItemIdsData[] items)
    {
        HideAll();
        IMG_plus.SetActive(items.Length > 1);
        Label[] counts = [TXT_count1, TXT_count2, TXT_count3];
        // Stops at the shortest of the three lists; slots left over stay hidden by HideAll.
        foreach (var (item, picture, text) in items.Zip(ABC_item, counts))
        {
            // Of the packs of five moves one is not counted here: 15 moves are 3 packs and show
            // "2", while 5 moves are 1 pack and show no number.
            var count = item.item_subId == (int)ADD_5TURNS ? item.item_count - 1 : item.item_count;
            picture.SetActive(true);
            picture.GotoAndStop(GetAbcItemIndex(item.item_subId));
            text.Text = $"{count}";
            text.SetActive(count > 1);
        }
    }

    void HideAll() => ABC_item.ForEach(static picture => picture.SetActive(false));

    /// <summary>
    /// All stripes share one picture, so the drawn direction is not visible here.
    /// </summary>
    static int GetAbcItemIndex(int subId) =>
        (EItemSubType)subId switch
        {
            ADD_5TURNS => 1,
            RANDOM_BLIV => 2,
            ACTIVE_CIRCLE_BLIV => 3,
            ACTIVE_STRIPE_BLIV or ACTIVE_STRIPE_BLIV_VERTICAL or ACTIVE_STRIPE_BLIV_HORIZONTAL => 4,
            _ => 0,
        };

    [GallerySample]
    internal static void ShowSample() => ShowSample<PopupPlusTurnSpecial>(ItemPackage.ECategory.GAME_CONTINUE_SPECIAL);
}

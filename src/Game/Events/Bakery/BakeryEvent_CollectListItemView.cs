/*
 * Fills one line of the recipe book, with a dash in place of a zero.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>A recipe in the book.</summary>
public sealed partial class BakeryEvent_CollectListItemView : KZMVerticalTableViewCell
{
    public void SetView(CookCollectData? cook)
    {
        // Null comes from a list without recipes. The cell then keeps what it showed before, and
        // only the log tells of it.
        if (cook is null)
        {
            Log.Warning("[BakeryEvent_CollectListItemView.SetView] cookData 정보가 없다.");
            return;
        }
        TXT_Name.Text = cook.Name;
        TXT_Count.Text = NumberOrDash(cook.CollectCount);
        TXT_CumulativeCount.Text = NumberOrDash(cook.CumulativeScore);
        BakeryDessert.ShowIcon(AIMG_Icon, cook.CookId);
    }

    static string NumberOrDash(int number) => number == 0 ? "-" : number.ToCommaString();
}

/*
 * Runs a scrolling list and the age question against simulated time and input, then reads what
 * they show. The constructor opens the gallery's content first, as both tests need its layouts and
 * sprites.
 */
using KzmAgeGate.Core;

namespace Zemvora2.Tests;

public sealed class ControlTests : GameTest
{
    public ControlTests() => GalleryScene.OpenContent();

    [Fact]
    public void A_list_shades_the_ends_behind_which_there_is_more_and_shows_its_bar_while_it_moves()
    {
        var list = Layout.Create<GalleryLists>()._rows;
        var edges = list.GetInChildren<ListEdges>()!;
        var bar = edges.GetInChildren<ScrollBar>()!.Group;
        Pass(0.1);
        // At the front nothing lies above, so the top edge stays clear, and the bar is hidden
        // while the list rests.
        Assert.Equal((0, 1, 0), (edges.IMG_top.Alpha, edges.IMG_bottom.Alpha, bar.Alpha));
        list.LocateCell(499, ERangeAnchor.BACK, 0.5f);
        // This falls inside the half second that the scroll takes; the next pause ends 0.9 seconds
        // after its start.
        Pass(0.3);
        Assert.Equal(1, bar.Alpha);
        Pass(0.6);
        Assert.Equal((1, 0, 0), (edges.IMG_top.Alpha, edges.IMG_bottom.Alpha, bar.Alpha));
    }

    [Fact]
    public void The_age_takes_digits_only_says_why_it_is_refused_and_is_confirmed_by_enter()
    {
        Statics.Instance.Restore();
        AgeGateManager.Instance.SetRegulation(ERegulation.KR);
        AgeGateManager.Instance.ShowPopup(onShow: null, onHide: null);
        var popup = AgeQuestion!;
        // The letter is dropped and the 0 refused, which shows the hint and keeps the focus.
        Write("x0");
        Assert.Equal(
            ("0", true, true),
            (popup.IV_INP_Age.Text, popup.TXT_Hint.Object.ActiveSelf, popup.IV_INP_Age.IsFocused)
        );
        Write("9");
        Assert.False(popup.Object.ActiveSelf); // a child is asked for a guardian

        static void Write(string text)
        {
            Input.Type(text);
            Pass(0.1);
            Input.Press(Key.Enter);
            Pass(0.1);
        }
    }
}

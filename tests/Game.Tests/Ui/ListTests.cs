/*
 * Checks the recycling lists on one gallery page: a list with two cells to a line and a sideways
 * strip. The constructor builds the page on a canvas and lets a moment pass so that the cells
 * fill; Dispose destroys that canvas with all that was put on it. Tests move a list by LocateCell
 * or by finger, let frames pass, and then read the cells that are enabled.
 */
namespace Zemvora2.Tests;

public sealed class ListTests : GameTest
{
    readonly GalleryLists _page;
    GalleryList List => _page._rows;
    /// <summary>
    /// Flattens the enabled lines into the names on their cells, line by line, so First and Last
    /// are the two ends of what is shown.
    /// </summary>
    IEnumerable<string> Shown =>
        List.GetEnabledTableViewCell.Values.SelectMany(static line => line).Select(static cell => cell.TXT_name.Text);

    public ListTests()
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        _page = Layout.Create<GalleryLists>(canvas);
        Pass(0.05);
    }

    public override void Dispose()
    {
        // The parent is the canvas, so popups that a test has created on it go too.
        _page.Object.Parent!.Destroy();
        base.Dispose();
    }

    [Fact]
    public void A_thousand_rows_need_no_more_cells_than_the_screen()
    {
        List.LocateCell(0, ERangeAnchor.FRONT, 0);
        Pass(0.05);
        Assert.Equal("Row 1", Shown.First());
        var cells = List.Scroll.Content.Children.Count;
        for (var line = 0; line < 500; line += 7)
        {
            List.LocateCell(line, ERangeAnchor.CENTER, 0);
            Pass(0.02);
            Assert.Contains($"Row {line * 2 + 1}", Shown);
        }
        // Four cells, or two lines, are allowed above the count at the front; a list that made new
        // cells while scrolling would soon exceed that.
        Assert.True(List.Scroll.Content.Children.Count <= cells + 4);
        List.LocateCell(499, ERangeAnchor.BACK, 0);
        Pass(0.05);
        Assert.Equal("Row 1000", Shown.Last());
    }

    /// <summary>
    /// They open with the player's row in the middle. With two or four rows, halves of others would hang at both edges.
    /// </summary>
    [Fact]
    public void Rankings_are_an_odd_number_of_whole_rows_high()
    {
        var canvas = _page.Object.Parent!;
        ShowsWholeRows(Layout.Create<PopupBakeryEventMain>(canvas)._rankListView);
        ShowsWholeRows(Layout.Create<PopupBlivBlivMain>(canvas)._listView);
        ShowsWholeRows(Layout.Create<PopupCandyFactoryMain>(canvas)._rankListView);
        ShowsWholeRows(Layout.Create<PopupFishingEventMain>(canvas)._listView);
        ShowsWholeRows(Layout.Create<PopupGachaEventMain>(canvas)._tableView);
        ShowsWholeRows(Layout.Create<PopupRunningMain>(canvas)._tableView);
        ShowsWholeRows(Layout.Create<PopupWonderlandMain>(canvas)._rankingList);

        static void ShowsWholeRows<T>(KZMBaseTableView<T> list)
            where T : KZMBaseTableViewCell
        {
            // n rows have n - 1 gaps between them, so one more gap is added to the height before
            // dividing. With cells of 100, gaps of 10 and a view of 540, 550 / 110 gives 5 rows.
            var rows = (list.viewSize + list.spaceBetweenLines) / (list.currentCellsize + list.spaceBetweenLines);
            Assert.True(rows % 2 == 1, $"{list.GetType().Name} shows {rows} rows");
        }
    }

    [Fact]
    public void The_last_line_holds_what_is_left()
    {
        List.SetCellCountInBlock(3);
        List.Show([.. Enumerable.Range(1, 10).Select(static row => $"{row}")]);
        // Ten rows in blocks of three fill three lines and leave one cell for the fourth.
        Assert.Equal([3, 3, 3, 1], List.GetEnabledTableViewCell.Values.Select(static line => line.Count));
        List.Show([]);
        Assert.Empty(Shown);
    }

    [Fact]
    public void A_sideways_list_runs_from_left_to_right()
    {
        var strip = _page._strip;
        var line = strip.GetEnabledTableViewCell[0];
        Assert.Equal(["1", "2"], line.Select(static cell => cell.TXT_name.Text));
        Assert.True(line[0].Object.WorldPosition2.X < strip.GetEnabledTableViewCell[1][0].Object.WorldPosition2.X);
        strip.LocateCell(499, ERangeAnchor.BACK, 0);
        Pass(0.05);
        Assert.Equal("1000", strip.GetEnabledTableViewCell.Values.Last()[^1].TXT_name.Text);
    }

    [Fact]
    public void It_follows_the_finger_and_glides_on()
    {
        var middle = new Vector2(320, 600);
        Input.Down(middle);
        // The finger moves 200 down in ten steps with a frame after each, so the list sees a
        // steady speed and not one jump.
        for (var step = 1; step <= 10; step++)
        {
            Input.Move(middle + new Vector2(0, step * 20));
            App.Step();
        }
        App.Step();
        var dragged = List.Scroll.Location;
        // A range, because the list need not have covered the finger's 200 exactly.
        Assert.InRange(dragged, 150, 210);
        Input.Up(middle + new Vector2(0, 200));
        Pass(0.5);
        // Nothing touches the list any more, so a further 50 can come only from its own momentum.
        Assert.True(List.Scroll.Location > dragged + 50);
    }

    [Fact]
    public void A_drag_is_no_click()
    {
        string? chosen = null;
        List.Chosen += name => chosen = name;
        var cell = List.GetEnabledTableViewCell.Values.First()[0].Object.WorldPosition2;
        Input.Down(cell);
        // The finger is let go 60 lower, where the list has followed it, so the drag itself must
        // keep the cell from being chosen.
        Input.Move(cell + new Vector2(0, 60));
        Pass(0.05);
        Input.Up(cell + new Vector2(0, 60));
        Pass(0.05);
        Assert.Null(chosen);
        // Brings Row 1 back to the place noted before the drag, so that the click below hits it.
        List.LocateCell(0, ERangeAnchor.FRONT, 0);
        Pass(0.05);
        Input.Click(cell);
        Pass(0.05);
        Assert.Equal("Row 1", chosen);
    }
}

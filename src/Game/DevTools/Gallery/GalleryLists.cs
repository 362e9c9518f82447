/*
 * Scrolls through a long list by line and counts the cells that really exist, to show that they
 * are reused.
 */
namespace Zemvora2;

/// <summary>A thousand rows on a dozen cells.</summary>
public sealed partial class GalleryLists : KzmUI
{
    /// <summary>
    /// Two rows share a line, and LocateCell is given lines: 0 is the first, 249 the middle and 499
    /// the last.
    /// </summary>
    const int Rows = 1000,
        Lines = Rows / 2;

    protected override void OnCreate()
    {
        _rows.Chosen += name => TopIndicatorManager.Instance.Show(name);
        _rows.Show([.. Enumerable.Range(1, Rows).Select(static row => $"Row {row}")]);
        _strip.SetTotalCellCount(Rows);
        _strip.Refresh();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_first)
            _rows.LocateCell(0, ERangeAnchor.FRONT, 0.5f);
        else if (button == BTN_middle)
            _rows.LocateCell(Lines / 2 - 1, ERangeAnchor.CENTER, 0.5f);
        else if (button == BTN_last)
            _rows.LocateCell(Lines - 1, ERangeAnchor.BACK, 0.5f);
    }

    /// <summary>
    /// Counted anew each frame, so the number follows the scrolling.
    /// </summary>
    protected override void OnFrame() =>
        TXT_cells.Text = $"{_rows.Scroll.Content.Children.Count} cells for {Rows} rows";
}

/*
 * Labels each cell with its index plus one, so the cell at index 0 reads "1".
 */
namespace Zemvora2;

/// <summary>Numbered cells that scroll sideways.</summary>
[Control("GalleryStrip", With = "Scroll")]
public sealed class GalleryStrip : KZMHorizontalTableView<GalleryCell>
{
    public override void ResetCell(int lineIndex, int cellIndexInLine, ref GalleryCell cell) =>
        cell.Show($"{cell.cellIndex + 1}", null);
}

/*
 * Shows names in scrolling cells and raises Chosen with the pressed one.
 */
namespace Zemvora2;

/// <summary>Names to choose from.</summary>
[Control("GalleryList", With = "Scroll")]
public sealed class GalleryList : KZMVerticalTableView<GalleryCell>
{
    IReadOnlyList<string> _names = [];

    /// <summary>
    /// Set it before Show, which fills the cells.
    /// </summary>
    public Func<string, Sprite?> PictureOf { get; set; } = static _ => null;
    public event Action<string>? Chosen;

    public void Show(IReadOnlyList<string> names)
    {
        // The names must be in place before Refresh, because ResetCell looks them up by cell
        // index.
        _names = names;
        SetTotalCellCount(names.Count);
        Refresh();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref GalleryCell cell) =>
        cell.Show(_names[cell.cellIndex], PictureOf(_names[cell.cellIndex]));

    protected override void OnClickCell(Hashtable table) => Chosen?.Invoke((string)table["name"]!);
}

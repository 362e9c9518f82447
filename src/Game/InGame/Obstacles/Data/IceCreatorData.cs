namespace Zemvora2;

/// <summary>A path above the board along which ice is made again.</summary>
public sealed class IceCreatorData : BaseData
{
    public List<int> path = [];
    public int path_count;

    /// <summary>Adds the cells of a text with commas.</summary>
    public void Parse(string text) => path.AddRange(StageText.ValidInts(text));

    public void Clear() => path.Clear();
}

namespace Zemvora2;

/// <summary>Gives its texts and pictures one of several colours, chosen by number; their outlines may change with them.</summary>
[Control("Colors", Prefix = "ICS", Key = "colors")]
public sealed class IndexableColors : Behaviour
{
    int _index = -1;

    [Word("colors")]
    public Color[] Colors { get; set; } = [];

    [Word("outlineColors")]
    public Color[] OutlineColors { get; set; } = [];

    public int ColorIndex
    {
        get => _index;
        set => SetColorIndex(value);
    }

    /// <summary>A number that there is no colour for changes nothing.</summary>
    public void SetColorIndex(int index)
    {
        if (index == _index || (uint)index >= Colors.Length)
            return;
        _index = index;
        foreach (var drawable in Object.AllInChildren<Drawable>())
            drawable.Color = Colors[index];
        if (index < OutlineColors.Length)
            foreach (var label in Object.AllInChildren<Label>())
                label.OutlineColor = OutlineColors[index];
    }

    public Color GetColor(int index) => (uint)index < Colors.Length ? Colors[index] : Color.Clear;
}

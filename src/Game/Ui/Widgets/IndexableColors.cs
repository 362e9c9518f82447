namespace Zemvora2;

/// <summary>Gives its targets one of several colours, chosen by number. Targets are named nodes below it; without any, its own node.</summary>
[Control("Colors", Prefix = "ICS", Key = "colors")]
public class IndexableColors : Behaviour
{
    int _index = -1;

    [Word("colors")]
    public Color[] Colors { get; set; } = [];

    /// <summary>Names of the nodes whose pictures and texts take the colour.</summary>
    [Word("targets")]
    public string Targets { get; set; } = "";

    /// <summary>Names of the texts whose outline and shadow take it.</summary>
    [Word("shadowTargets")]
    public string ShadowTargets { get; set; } = "";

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
        var hasTargets = Targets.Length > 0 || ShadowTargets.Length > 0;
        foreach (var target in hasTargets ? Named<Drawable>(Targets) : Object.Behaviours.OfType<Drawable>())
            target.Color = Colors[index];
        foreach (var label in Named<Label>(ShadowTargets))
        {
            label.OutlineColor = Colors[index];
            if (label.ShadowColor != Color.Clear)
                label.ShadowColor = Colors[index];
        }
    }

    IEnumerable<T> Named<T>(string names)
        where T : Behaviour => Object.AllInChildren<T>().Where(part => names.Split(' ').Contains(part.Name));

    public Color GetColor(int index) => (uint)index < Colors.Length ? Colors[index] : Color.Clear;
}

/*
 * Choosing a figure lists its animations and plays the first; choosing a label plays that one. The
 * figure's events gather in _events, which each choice empties.
 */
namespace Zemvora2;

/// <summary>Plays any animation of any figure and tells its events.</summary>
public sealed partial class GalleryFigures : KzmUI
{
    readonly List<string> _events = [];

    protected override void OnCreate()
    {
        // Attached before the first figure is chosen, so that its events are heard too.
        _figure.Event += (_, name) => Tell($"{_figure.LastAnimation}: {name}");
        _figures.Chosen += Choose;
        _labels.Chosen += label =>
        {
            _events.Clear();
            _figure.Play(label);
        };
        var names = Assets.FigureNames.Order().ToArray();
        _figures.Show(names);
        if (names.Length > 0)
            Choose(names[0]);
    }

    void Choose(string name)
    {
        _events.Clear();
        _figure.Source = name;
        string[] labels = [.. Assets.Find<FigureData>(name)!.Animations.Select(static animation => animation.Name)];
        _labels.Show(labels);
        if (labels.Length > 0)
            _figure.Play(labels[0]);
    }

    void Tell(string what)
    {
        _events.Add(what);
        // Only the last four events fit the line.
        TXT_events.Text = string.Join("  ", _events.TakeLast(4));
    }
}

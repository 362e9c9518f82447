namespace Zemvora2.Tests;

/// <summary>What layouts and styles name must be in the built content.</summary>
public sealed class ContentNamesTests
{
    // Words whose values are names, and where those are looked up.
    static readonly Dictionary<string, Func<string, bool>> _known = new()
    {
        ["picture"] = HasPicture, ["pressed"] = HasPicture, ["disabled"] = HasPicture, ["onPicture"] = HasPicture, ["thumb"] = HasPicture, ["sideLines"] = HasPicture,
        ["figure"] = static name => Assets.Find<FigureData>(name) is not null,
        ["set"] = static name => Assets.Find<SpriteSet>(name) is not null,
        ["sound"] = HasSound, ["openSound"] = HasSound, ["closeSound"] = HasSound,
    };

    static bool HasPicture(string name) => Assets.FindSprite(name) is not null;
    static bool HasSound(string name) => name.Split('@') is [var clip, var group] && SoundManager.Instance.Table.Find(clip, group) is not null;

    static IEnumerable<LayoutNode> Tree(LayoutNode node) => node.Children.SelectMany(Tree).Prepend(node);

    [Fact]
    public void Layouts_name_only_what_there_is()
    {
        App.Start();
        GalleryScene.OpenContent();
        var lacking = Layout.ReadAll(typeof(GalleryScene).Assembly).SelectMany(Tree).SelectMany(static node => node.Values)
            .Where(static value => _known.TryGetValue(value.Key, out var isKnown) && value.Value.Text.Length > 0 && !isKnown(value.Value.Text))
            .Select(static value => $"{value.Value.File}({value.Value.Line}): there is no {value.Key} '{value.Value.Text}'").Distinct();
        Assert.Empty(lacking);
    }
}

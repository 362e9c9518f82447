using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Zemvora2.Tests;

/// <summary>What layouts, styles and code name must be in the built content.</summary>
public sealed partial class ContentNamesTests : GameTest
{
    // Words whose values are names, and where those are looked up.
    static readonly Dictionary<string, Func<string, bool>> _known = new()
    {
        ["picture"] = HasPicture,
        ["pressed"] = HasPicture,
        ["disabled"] = HasPicture,
        ["onPicture"] = HasPicture,
        ["mask"] = HasPicture,
        ["thumb"] = HasPicture,
        ["sideLines"] = HasPicture,
        ["figure"] = static name => Assets.Find<FigureData>(name) is not null,
        ["set"] = static name => Assets.Find<SpriteSet>(name) is not null,
        ["sound"] = HasSound,
        ["toggleSound"] = HasSound,
        ["pressSound"] = HasSound,
        ["openSound"] = HasSound,
        ["closeSound"] = HasSound,
        ["text"] = HasText,
        ["placeholder"] = HasText,
    };

    static readonly JsonNode _texts = JsonNode.Parse(
        File.ReadAllText(Path.Combine(BuiltContent.Folder, "locale", "en.json"))
    );

    static bool HasPicture(string name) => Assets.FindSprite(name) is not null;

    static bool HasSound(string name) =>
        name.Split('@') is [var clip, var group] && SoundManager.Instance.GetSoundClip(clip, group) is not null;

    /// <summary>A text in capitals is a key of the text tables, anything else stands for itself.</summary>
    static bool HasText(string text) => !Key().IsMatch(text) || _texts.Has(text);

    static IEnumerable<LayoutNode> Tree(LayoutNode node) => node.Children.SelectMany(Tree).Prepend(node);

    public ContentNamesTests() => GalleryScene.OpenContent();

    [Fact]
    public void Layouts_name_only_what_there_is()
    {
        var lacking = Layout
            .ReadAll(typeof(GalleryScene).Assembly)
            .SelectMany(Tree)
            .SelectMany(static node => node.Values)
            .Where(static value =>
                _known.TryGetValue(value.Key, out var isKnown)
                && value.Value.Text.Length > 0
                && !isKnown(value.Value.Text)
            )
            .Select(static value =>
                $"{value.Value.File}({value.Value.Line}): there is no {value.Key} '{value.Value.Text}'"
            )
            .Distinct();
        ExpectNone(lacking);
    }

    /// <summary>Figures, sounds and texts. The rules wait for effects, so a misspelt one would even change them.</summary>
    [Fact]
    public void Code_names_only_what_there_is()
    {
        var code = new NamesInCode(Path.GetFullPath(Here() + "/../../../../src/Game"));
        var figures = Assets.FigureNames.ToArray();
        var texts = _texts.Keys.ToArray();
        ExpectNone(
            code.Figures()
                .Where(name => !figures.Any(name.Fits))
                .Concat(code.Sounds().Where(static name => !SoundsOf(name.Group).Any(name.Fits)))
                .Concat(code.TextKeys().Where(name => !texts.Any(name.Fits)))
                .Select(static name => $"{name.Place}: there is no {name.Pattern} {name.Group}")
                .Distinct()
        );
    }

    /// <summary>The clips of a group, or of all groups, each by itself and as "clip@group".</summary>
    static IEnumerable<string> SoundsOf(string? group) =>
        SoundManager
            .Instance.AllClips.Where(clip => group is null || clip.GroupId == group)
            .SelectMany(static clip => new[] { clip.Id, $"{clip.Id}@{clip.GroupId}" });

    /// <summary>Tells each place in full: a list in the usual message would be cut short.</summary>
    static void ExpectNone(IEnumerable<string> lacking) => Assert.True(!lacking.Any(), string.Join('\n', lacking));

    static string Here([CallerFilePath] string file = "") => file;

    [GeneratedRegex("^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$")]
    private static partial Regex Key();
}

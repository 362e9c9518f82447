/*
 * Builds the sound archives from text recipes. Build reads the instruments, walks the group
 * folders of each archive, lets BuildGroup render or fetch every recipe through the cache, and
 * writes one JSON table for each archive. Has, Hint and Rendered answer from what Build has
 * collected, so they are of use only after it has run.
 */
using System.Text;

namespace ContentBuilder;

/// <summary>
/// content/sounds: a folder for each archive with the table's name in it, and in that a folder for each group, with recipes.
/// instruments.txt holds what they are played on.
/// </summary>
public sealed class SoundFolder(ContentBuild build)
{
    /// <summary>The text under which the program finds each archive's table.</summary>
    static readonly Dictionary<string, string> Tables = new()
    {
        ["local_sound"] = "LocalSoundData",
        ["sound"] = "SoundData",
    };

    /// <summary>
    /// Holds names as id@group. The archive is no part of them, so the same id in equally named
    /// groups of both archives counts as a duplicate.
    /// </summary>
    readonly HashSet<string> _names = [];
    readonly List<(string Group, Recipe Recipe, CachedFile File)> _rendered = [];

    /// <summary>Every sound, once they are built.</summary>
    public IReadOnlyList<(string Group, Recipe Recipe, CachedFile File)> Rendered => _rendered;

    public void Build()
    {
        var folder = Path.Combine(build.Sources, "sounds");
        if (!Directory.Exists(folder))
            return;
        var file = Path.Combine(folder, "instruments.txt");
        // No recipe can be read without the instruments, so no table is written either if reading
        // them gives nothing.
        if (build.Mistakes.Try(() => Instrument.Read(file)) is not { } instruments)
            return;
        var instrumentBytes = File.ReadAllBytes(file);

        foreach (var (archive, table) in Tables)
        {
            var groups = JsonNode.Object();
            foreach (var group in Files.FoldersIn(Path.Combine(folder, archive)))
            {
                var options = JsonNode.Object();
                options["clip_set"] = BuildGroup(group, build.Archive(archive), instruments, instrumentBytes);
                groups[Path.GetFileName(group)] = options;
            }
            var root = JsonNode.Object();
            root["group_set"] = groups;
            build.Archive(archive)[$"{Archive.Texts}{table}.json"] = Encoding.UTF8.GetBytes(root.ToString());
        }
    }

    public bool Has(string clipAtGroup) => _names.Contains(clipAtGroup);

    public string Hint(string clipAtGroup) => Spelling.Hint(clipAtGroup, _names);

    /// <summary>Puts the sounds of a group's folder into the archive, and gives their table.</summary>
    JsonNode BuildGroup(
        string group,
        ArchiveFiles archive,
        Dictionary<string, Instrument> instruments,
        byte[] instrumentBytes
    )
    {
        var files = Files.Below(group, ".txt");
        var recipes = build
            .Mistakes.TryAll(files, file => Recipe.Read(file, instruments))
            .SelectMany(read => read)
            .ToList();
        var rendered = build.Mistakes.TryAll(recipes, recipe => Tuple.Create(recipe, Render(recipe, instrumentBytes)));
        var clips = JsonNode.Object();
        foreach (var (recipe, sound) in rendered)
        {
            // The name is claimed before anything is stored, so of two sounds with one name the
            // first stays and the second is only reported.
            if (!_names.Add($"{recipe.Id}@{Path.GetFileName(group)}"))
            {
                build.Mistakes.Add(recipe.Line.File, recipe.Line.Place, $"there are two sounds called {recipe.Id}");
                continue;
            }
            archive.Add($"{Archive.Sounds}{recipe.Id}.{ExtensionOf(recipe)}", sound);
            clips[recipe.Id] = ClipOf(recipe);
            _rendered.Add((Path.GetFileName(group), recipe, sound));
        }
        return clips;
    }

    /// <summary>
    /// The key holds all that shapes the sound: the instruments, the recipe's source and whether it
    /// is music. That last part is needed because Source leaves out the recipe's opening word, so a
    /// sound and a piece of music with equal lines would otherwise look the same.
    /// </summary>
    CachedFile Render(Recipe recipe, byte[] instruments) =>
        build.Cache.Get(
            Cache.SoundTool,
            $"sound {recipe.IsMusic}",
            [.. instruments, .. Encoding.UTF8.GetBytes(recipe.Source)],
            () =>
            {
                var (left, right) = Mixer.Render(recipe);
                // Music is packed from both channels, while an effect is written from the left one
                // alone.
                return recipe.IsMusic ? PackedMusic.Pack(left, right) : WaveFile.Of(left, Mixer.EffectRate);
            }
        );

    static string ExtensionOf(Recipe recipe) => recipe.IsMusic ? "opus" : "wav";

    static JsonNode ClipOf(Recipe recipe)
    {
        var clip = JsonNode.Object();
        clip["file_name"] = recipe.Id;
        clip["extension"] = ExtensionOf(recipe);
        // A method written in the recipe wins over the default for its kind.
        clip["method"] =
            recipe.Method != "" ? recipe.Method
            : recipe.IsMusic ? "unique"
            : "overwrite";
        // Music loops even if its recipe doesn't say so; for other sounds without "loop" the key
        // is left out.
        if (recipe.IsMusic || recipe.Loops)
            clip["loop"] = true;
        return clip;
    }
}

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

    readonly HashSet<string> _names = [];

    public void Build()
    {
        var folder = Path.Combine(build.Sources, "sounds");
        if (!Directory.Exists(folder))
            return;
        var file = Path.Combine(folder, "instruments.txt");
        if (build.Mistakes.Try(() => Instrument.Read(file)) is not { } instruments)
            return;
        var instrumentBytes = File.ReadAllBytes(file);

        foreach (var (archive, table) in Tables)
        {
            var groups = JsonNode.Object();
            foreach (var group in Files.FoldersIn(Path.Combine(folder, archive)))
            {
                var clips = JsonNode.Object();
                var recipes = build
                    .Mistakes.TryAll(Files.Below(group, ".txt"), source => Recipe.Read(source, instruments))
                    .SelectMany(recipes => recipes)
                    .ToList();
                var waves = build.Mistakes.TryAll(
                    recipes,
                    recipe => new Tuple<Recipe, byte[]>(recipe, Render(recipe, instrumentBytes))
                );
                foreach (var (recipe, wave) in waves)
                {
                    if (!_names.Add($"{recipe.Id}@{Path.GetFileName(group)}") || clips.Has(recipe.Id))
                    {
                        build.Mistakes.Add(
                            recipe.Line.File,
                            recipe.Line.Place,
                            $"there are two sounds called {recipe.Id}"
                        );
                        continue;
                    }
                    build.Archive(archive)[$"{Archive.Sounds}{recipe.Id}.wav"] = wave;
                    clips[recipe.Id] = ClipOf(recipe);
                }
                var options = JsonNode.Object();
                options["clip_set"] = clips;
                groups[Path.GetFileName(group)] = options;
            }
            var root = JsonNode.Object();
            root["group_set"] = groups;
            build.Archive(archive)[$"{Archive.Texts}{table}.json"] = Encoding.UTF8.GetBytes(root.ToString());
        }
    }

    public bool Has(string clipAtGroup) => _names.Contains(clipAtGroup);

    public string Hint(string clipAtGroup) => Spelling.Hint(clipAtGroup, _names);

    byte[] Render(Recipe recipe, byte[] instruments) =>
        build.Cache.Get(
            Cache.SoundTool,
            $"sound {recipe.IsMusic}",
            [.. instruments, .. Encoding.UTF8.GetBytes(recipe.Source)],
            () => Mixer.ToWave(Mixer.Render(recipe))
        );

    static JsonNode ClipOf(Recipe recipe)
    {
        var clip = JsonNode.Object();
        clip["file_name"] = recipe.Id;
        clip["extension"] = "wav";
        clip["method"] =
            recipe.Method != "" ? recipe.Method
            : recipe.IsMusic ? "unique"
            : "overwrite";
        if (recipe.IsMusic || recipe.Loops)
            clip["loop"] = true;
        return clip;
    }
}

/*
 * Collects the figures of a build, puts them into their archives and checks what they refer to.
 * Build reads the XML figures folder by folder, adds those that come from moving picture sets, and
 * only then runs Check, since a figure may name another from any folder or set. Mistakes are
 * gathered in build.Mistakes, so one bad figure does not stop the others.
 */
namespace ContentBuilder;

/// <summary>content/figures: a folder for each archive, with figures anywhere below it.</summary>
public sealed class FigureFolder(ContentBuild build)
{
    readonly Dictionary<string, FigureData> _figures = new(StringComparer.Ordinal);

    public void Build(PictureFolder pictures, SoundFolder sounds)
    {
        var sources = new List<FigureSource>();
        foreach (var folder in Files.FoldersIn(Path.Combine(build.Sources, "figures")))
        {
            foreach (var source in build.Mistakes.TryAll(Files.Below(folder, ".xml"), file => new FigureSource(file)))
            {
                sources.Add(source);
                Add(Path.GetFileName(folder), source.File, source.Figure);
            }
        }
        foreach (var (archive, set) in pictures.Moving)
            Add(archive, set.File, set.Figure!);
        foreach (var source in sources)
            Check(source, pictures, sounds);
    }

    void Add(string archive, string file, FigureData figure)
    {
        // Names are shared by all archives: the first figure to take a name keeps it, and the next
        // is reported and not written.
        if (!_figures.TryAdd(figure.Name, figure))
        {
            build.Mistakes.Add(file, 1, $"there are two figures called {figure.Name}");
            return;
        }
        using var stream = new MemoryStream();
        // The inner using ends the writer, and so flushes it, before the bytes are taken from the
        // stream.
        using (var writer = new BinaryWriter(stream))
            figure.Write(writer);
        build.Archive(archive)[$"{Engine.Archive.Figures}{figure.Name}.figure"] = stream.ToArray();
    }

    /// <summary>Everything that a figure names has to be there.</summary>
    void Check(FigureSource source, PictureFolder pictures, SoundFolder sounds)
    {
        foreach (var (kind, name, animation, line) in source.Uses)
        {
            if (kind == "picture")
                pictures.CheckPicture(build, source.File, line, name);
            if (kind == "sound" && !sounds.Has(name))
                build.Mistakes.Add(source.File, line, $"there is no sound {name}{sounds.Hint(name)}; write clip@group");
            if (kind != "figure")
                continue;
            if (!_figures.TryGetValue(name, out var figure))
                build.Mistakes.Add(source.File, line, $"there is no figure {name}{Spelling.Hint(name, _figures.Keys)}");
            else if (animation != "" && figure.Find(animation) is null)
                build.Mistakes.Add(
                    source.File,
                    line,
                    $"{name} has no animation {animation}{Spelling.Hint(animation, figure.Animations.Select(known => known.Name))}"
                );
            else if (Holds(figure, source.Figure.Name))
                build.Mistakes.Add(source.File, line, $"{name} holds this figure itself");
        }
    }

    /// <summary>
    /// Follows nested figures down to find name again. For a hand that holds an arm that holds the
    /// hand, Holds(arm, "hand") meets the hand at depth 1 and gives true. The depth limit ends
    /// loops that do not pass through name; reaching depth 9 counts as holding it.
    /// </summary>
    bool Holds(FigureData figure, string name, int depth = 0) =>
        figure.Name == name
        || depth > 8
        || figure.Parts.Any(part =>
            part.Figure != "" && _figures.TryGetValue(part.Figure, out var below) && Holds(below, name, depth + 1)
        );
}

/*
 * Builds the picture side of the archives in its constructor, in two passes over the folders of
 * content/art. The first pass registers picture names, loads the pictures, lays out their pages
 * and reads the sets. The second checks the sets and writes each archive's index. Afterwards the
 * object serves as a register of names, which CheckPicture consults.
 */
namespace ContentBuilder;

/// <summary>content/art: a folder for each archive, with pictures and sets of them anywhere below it.</summary>
public sealed class PictureFolder
{
    /// <summary>
    /// File by picture name. Names are unique across archives, because a frame gives only a name.
    /// </summary>
    readonly Dictionary<string, string> _files = new(StringComparer.Ordinal);

    /// <summary>Names of all pictures.</summary>
    public IReadOnlyCollection<string> Names => _files.Keys;

    /// <summary>Sets that also play as figures, with the archive that holds them.</summary>
    public List<(string Archive, SetSource Set)> Moving { get; } = [];

    public PictureFolder(ContentBuild build)
    {
        var indexes = new List<(string Archive, PictureIndex Index, List<SetSource> Sets)>();
        foreach (var folder in Files.FoldersIn(Path.Combine(build.Sources, "art")))
        {
            var (archive, index) = (Path.GetFileName(folder), new PictureIndex());
            var files = Files.Below(folder, ".svg");
            foreach (var file in files)
            {
                var name = Path.GetFileNameWithoutExtension(file);
                if (!_files.TryAdd(name, file))
                    build.Mistakes.Add(file, 1, $"another picture is called {name}: {_files[name]}");
            }
            var pictures = build.Mistakes.TryAll(files, file => Picture.Load(file, build.Cache));
            // After any mistake the build ends before packing, so pages would be wasted work.
            // Loading and checking go on, to report more mistakes in one run.
            if (!build.Mistakes.Any)
                foreach (var (name, page) in Atlas.Build(folder, pictures, index, build.Cache))
                    build.Archive(archive).Add(name, page);
            indexes.Add(
                (
                    archive,
                    index,
                    build.Mistakes.TryAll(Files.Below(folder, SetSource.Ending), file => new SetSource(file))
                )
            );
        }

        // Waits until the names of all archives are known, since a set may show a picture from a
        // later folder.
        foreach (var (archive, index, sets) in indexes)
        {
            foreach (var set in sets)
            {
                foreach (var (frame, line) in set.Frames)
                    CheckPicture(build, set.File, line, frame.Picture);
                index.Sets[set.Name] = [.. set.Frames.Select(frame => frame.Frame)];
                if (set.Figure is not null)
                    Moving.Add((archive, set));
            }
            using var stream = new MemoryStream();
            // The writer is closed before the bytes are taken, so nothing remains in its buffer.
            using (var writer = new BinaryWriter(stream))
                index.Write(writer);
            build.Archive(archive)[PictureIndex.File] = stream.ToArray();
        }
    }

    /// <summary>
    /// Records a mistake and returns, so the caller can go on to the next name. Case counts.
    /// </summary>
    public void CheckPicture(ContentBuild build, string file, int line, string picture)
    {
        if (!_files.ContainsKey(picture))
            build.Mistakes.Add(file, line, $"there is no picture {picture}{Spelling.Hint(picture, Names)}");
    }
}

/*
 * Checks the arguments, takes a turn on the output folder, then draws one figure, lists how loud
 * the sounds are or builds the content. These ways end in Report, except that a build with an
 * unchanged fingerprint returns 0 at once. The exit code is 2 for wrong arguments, 1 when mistakes
 * were noted and 0 otherwise.
 */
using ContentBuilder;

const string Usage = """
    ContentBuilder SOURCES OUTPUT                     builds the content that the program loads; does nothing when no source changed
    ContentBuilder SOURCES OUTPUT --show FIGURE PNG   draws a figure's animations as strips of moments
    ContentBuilder SOURCES OUTPUT --sounds            tells how loud each sound is, in decibels below full scale
    """;

if (args is not ([_, _] or [_, _, "--show", _, _] or [_, _, "--sounds"]) || !Directory.Exists(args[0]))
{
    Console.Error.WriteLine(args.Length >= 2 && !Directory.Exists(args[0]) ? $"There is no folder {args[0]}" : Usage);
    return 2;
}

var (sources, output) = (Path.GetFullPath(args[0]), Path.GetFullPath(args[1]));
using var turn = Files.TakeTurn(output);
var build = new ContentBuild(sources, output);
if (args is [_, _, _, var figure, var picture])
{
    if (build.Mistakes.Try(() => new FigureSheet(sources, build.Cache).Draw(figure)) is { } sheet)
        File.WriteAllBytes(picture, sheet);
    return Report();
}

if (args is [_, _, "--sounds"])
{
    var sounds = new SoundFolder(build);
    sounds.Build();
    foreach (var line in SoundList.Tell(sounds))
        Console.WriteLine(line);
    return Report();
}

var clock = System.Diagnostics.Stopwatch.StartNew();
var fingerprint = new Fingerprint(sources, output);
if (fingerprint.IsUnchanged)
    return 0;
if (build.Run())
{
    // Kept only when the run succeeds, so that a failed one doesn't pass for unchanged next time
    // and its mistakes are told again.
    fingerprint.Keep();
    Console.WriteLine(FormattableString.Invariant($"Content built in {clock.Elapsed.TotalSeconds:0.0} s"));
}
return Report();

int Report()
{
    foreach (var mistake in build.Mistakes.Sorted)
        Console.WriteLine(mistake);
    return build.Mistakes.Any ? 1 : 0;
}

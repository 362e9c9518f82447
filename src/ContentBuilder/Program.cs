using ContentBuilder;

if (args is not [var sources, var output])
{
    Console.Error.WriteLine("ContentBuilder SOURCES OUTPUT   builds the content that the program loads; does nothing when no source changed");
    return 2;
}
if (!Directory.Exists(sources))
{
    Console.Error.WriteLine($"There is no folder {sources}");
    return 2;
}

var clock = System.Diagnostics.Stopwatch.StartNew();
var fingerprint = new Fingerprint(Path.GetFullPath(sources), Path.GetFullPath(output));
if (fingerprint.IsUnchanged) return 0;

var build = new ContentBuild(Path.GetFullPath(sources), Path.GetFullPath(output));
if (!build.Run())
{
    foreach (var mistake in build.Mistakes.Sorted) Console.WriteLine(mistake);
    return 1;
}
fingerprint.Keep();
Console.WriteLine(FormattableString.Invariant($"Content built in {clock.Elapsed.TotalSeconds:0.0} s"));
return 0;

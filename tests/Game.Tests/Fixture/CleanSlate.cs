[assembly: AssemblyFixture(typeof(Zemvora2.Tests.CleanSlate))]

namespace Zemvora2.Tests;

/// <summary>The state in which every test begins: a new process, an empty data folder, New Year's Day and the same luck.</summary>
public sealed class CleanSlate : IDisposable
{
    const string MemoryFolder = "/dev/shm";

    public static readonly DateTimeOffset StartTime = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public CleanSlate() => Make();

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    /// <summary>For all files of the present test. It lies in memory where it can: the game waits for the disk at every save.</summary>
    public static string Folder { get; } =
        Directory
            .CreateDirectory(
                Path.Combine(
                    Directory.Exists(MemoryFolder) ? MemoryFolder : Path.GetTempPath(),
                    $"zemvora2-tests-{Guid.NewGuid():N}"
                )
            )
            .FullName;

    public static void Make()
    {
        App.Reset();
        Directory.Delete(Folder, recursive: true);
        Device.UseFolder(Folder + "/game");
        Device.Language = "Korean";
        BuiltContent.Folder = null;
        StartOptions.Current = new();
        Web.InMemory = null;
        Time.Clock.Simulate(StartTime);
        Rand.Game.Seed(1);
        Rand.Looks.Seed(1);
        KzmDebugInitializer.Init(); // a test of the build for players leaves the framework's logs silent
        ColorLogInitializer.Init();
        GameScenes.Register();
        UserConfig.Instance.Init();
    }
}

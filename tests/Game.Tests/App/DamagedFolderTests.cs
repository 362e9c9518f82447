using System.IO.Enumeration;
using GameServer;

namespace Zemvora2.Tests;

/// <summary>Whatever happens to a file of the data folder, the player comes to a stage, and is told of any progress that is gone.</summary>
public sealed class DamagedFolderTests : GameTest
{
    public enum Damage
    {
        Missing,
        Locked,
        AFolder,
        Emptied,
        CutInHalf,
        Garbled,
        GarbledInTheMiddle,
    }

    static string Folder => Device.DataFolder;

    public DamagedFolderTests() => ServerFolder = Folder + "/server";

    [Fact]
    public void The_files_that_matter_most_are_mended()
    {
        var files = PlayAndEnd(isKilled: true);
        var stages = files.Keys.Single(static name => name.StartsWith("island_map_data_0", StringComparison.Ordinal));
        var told = StartWith(files, "server/players.db", Damage.Emptied);
        Assert.Equal("E_PROGRESS_RESTORED".Locale(), told);
        told = StartWith(files, stages, Damage.GarbledInTheMiddle);
        Assert.Equal("E_DAMAGED_CONTENT".Locale(), told);
        foreach (var damage in Enum.GetValues<Damage>())
        {
            Assert.Null(StartWith(files, "preferences.json", damage));
            // Without the copy, too, the guest comes back: the server still knows the device.
            var gone =
                damage == Damage.Locked && Environment.IsPrivilegedProcess ? null : "E_PREFERENCES_LOST".Locale();
            Assert.Equal(gone, StartWith(files, "preferences.json*", damage));
        }
    }

    [Fact]
    public void Who_must_begin_anew_because_the_server_has_no_files_left_is_told_once()
    {
        PlayAndEnd(isKilled: true);
        EndServer();
        Directory.Delete(ServerFolder!, recursive: true);
        var told = StartAgain();
        Assert.Equal("E_PROGRESS_LOST".Locale(), told);
        Kill();
        EndServer();
        Assert.Null(StartAgain());
    }

    /// <summary>Some two hundred starts, so only ./test runs it.</summary>
    [Theory(Explicit = true)]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_file_in_turn_is_damaged_in_each_way(bool isKilled)
    {
        LoggedErrors.Expect("can not load data");
        var files = PlayAndEnd(isKilled);
        foreach (var name in files.Keys)
        foreach (var damage in Enum.GetValues<Damage>())
            StartWith(files, name, damage);
    }

    /// <summary>Clears two stages, and gives the files of the data folder as the end of the program leaves them.</summary>
    Dictionary<string, byte[]> PlayAndEnd(bool isKilled)
    {
        StartOnMap();
        for (var stage = 1; stage <= 2; stage++)
        {
            Now += TimeSpan.FromMinutes(1);
            Clear(stage);
            SkipToRest();
        }
        Assert.True(Ask(done => Server.Instance.userflag_update(done, "after the last copy", "1")));
        Kill();
        if (!isKilled)
            EndServer();
        return Directory
            .GetFiles(Folder, "*", SearchOption.AllDirectories)
            .ToDictionary(static path => Path.GetRelativePath(Folder, path), Read);
    }

    /// <summary>Also while the server writes it, which Windows lets only those read who allow that.</summary>
    static byte[] Read(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>Plays on with one file damaged, or all whose names begin so; gives the text of the alert that came, if any.</summary>
    string? StartWith(Dictionary<string, byte[]> files, string damaged, Damage damage)
    {
        Kill();
        EndServer();
        Directory.Delete(Folder, recursive: true);
        foreach (var (name, bytes) in files)
            if (FileSystemName.MatchesSimpleExpression(damaged, name))
                PutDamaged(name, bytes, damage);
            else
                Put(name, bytes);

        var told = StartAgain();
        EnterMap();
        SkipToRest();

        var what = $"{damaged} {damage}";
        Assert.True(Island is { CurrentStageId: 3, CollectStarCount: 6 }, $"{what}: results are lost");
        var isWhole = Model.user_flag_set.ContainsKey("after the last copy");
        Assert.True(isWhole || told == "E_PROGRESS_RESTORED".Locale(), $"{what}: a loss is not told");
        Assert.True(InGameScene.Choose(EWorldType.ISLAND, 3), $"{what}: the stage can't be played");
        return told;
    }

    /// <summary>Comes to the worlds; gives the text of the alert that came, if any.</summary>
    string? StartAgain()
    {
        Device.UseFolder(Folder);
        var loss = Serve().Recovery == Recovery.NotNeeded ? ProgressLoss.None : ProgressLoss.Latest;
        loss = LastPlayer.Find(Serve().LastDevice, loss);
        Launch();
        StartOptions.Current = StartOptions.Current with { ProgressLoss = loss };
        string? told = null;
        Until(() =>
        {
            if (TopPopup is SimplePopup { TakesInput: true, BTN_center.IsActiveAndEnabled: true } alert)
            {
                told = alert.TXT_desc.Text;
                alert.BTN_center.Click();
            }
            else
                AnswerTitle(Sns.Platform.STANDALONE);
            return Autopilot.AreWorldsOffered;
        });
        return told;
    }

    /// <summary>Content is linked, which spares writing it.</summary>
    static void Put(string name, byte[] bytes)
    {
        var path = PathOf(name);
        var built = Path.Combine(BuiltContent.Folder, "cdn", name);
        if (File.Exists(built))
            Play.Links.Make(path, built);
        else
            File.WriteAllBytes(path, bytes);
    }

    static void PutDamaged(string name, byte[] sound, Damage damage)
    {
        var path = PathOf(name);
        if (damage == Damage.AFolder)
            Directory.CreateDirectory(path + "/full");
        else if (damage != Damage.Missing)
            File.WriteAllBytes(path, Apply(damage, sound));
        if (damage == Damage.Locked && !OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.None); // shows nothing to the administrator
    }

    static string PathOf(string name)
    {
        var path = Path.Combine(Folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    static byte[] Apply(Damage damage, byte[] sound)
    {
        var half = sound.Length / 2;
        byte[] bytes = [.. sound];
        switch (damage)
        {
            case Damage.Emptied:
                return [];
            case Damage.CutInHalf:
                return bytes[..half];
            case Damage.Garbled:
                new Random(1).NextBytes(bytes);
                break;
            case Damage.GarbledInTheMiddle:
                new Random(1).NextBytes(bytes.AsSpan(half, sound.Length / 8));
                break;
        }
        return bytes;
    }
}

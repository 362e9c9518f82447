/*
 * Writes packed stage data and its index into a temporary folder, then checks which stages
 * MapDataManager lists and which of them StageDataManager can load. MapDataManager is a shared
 * instance, so the constructor points its PathOf at the folder, and Dispose puts the former
 * function back before the folder goes.
 */
using System.Text;
using KZMFramework;

namespace Zemvora2.Tests;

/// <summary>Stage files as they are downloaded: packed, several stages in each, found by an index.</summary>
public sealed class StageFileTests : IDisposable
{
    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    readonly Func<string, string> _pathBefore = MapDataManager.Instance.PathOf;

    public StageFileTests() => MapDataManager.Instance.PathOf = key => Path.Combine(_folder.FullName, key);

    public void Dispose()
    {
        MapDataManager.Instance.PathOf = _pathBefore;
        _folder.Delete(recursive: true);
    }

    /// <summary>
    /// Encrypts first and compresses afterwards, so a reader has to unpack before it decrypts.
    /// </summary>
    void Write(string key, string text)
    {
        var password = JsonNode
            .Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "settings", "keys.json")))[
                "map_data_password"
            ]
            .Value;
        var cipher = AES.EncryptFromStream(Encoding.UTF8.GetBytes(text), password);
        File.WriteAllBytes(Path.Combine(_folder.FullName, key), KZMZip.Compress(cipher, 0, cipher.Length)!);
    }

    [Fact]
    public void A_damaged_stage_leaves_the_loaded_one_and_the_others_usable()
    {
        LoggedErrors.Expect("can't be loaded");
        string Stage(int number) => TestStage.Text(TestStage.Record(("index", number)));
        var (first, second) = (Stage(1), Stage(2));
        Write("island_map_data_0", first + second);
        Write("island_map_data_1", "no stage");
        // An entry reads file/stage/offset/length, so stage 2 starts where the first text ends.
        // Stage 3 asks for more than the file holds, 4 points at text that is no stage and 5 at a
        // file that isn't packed.
        Write(
            "island_map_index",
            $"0/1/0/{first.Length},0/2/{first.Length}/{second.Length},0/3/{first.Length}/99999,1/4/0/8,2/5/0/8"
        );
        Write("space_map_index", "0/1/0/1");
        File.WriteAllText(Path.Combine(_folder.FullName, "island_map_data_2"), "neither packed nor encrypted");
        MapDataManager.Instance.Initialize();

        Assert.Equal([1, 2, 3, 4, 5], MapDataManager.Instance.StagesOf(EWorldType.ISLAND));
        Assert.True(StageDataManager.it.LoadStageData(2, EWorldType.ISLAND));
        // Stage 6 has no index entry at all; the other three are listed and still fail.
        foreach (var damaged in (int[])[3, 4, 5, 6])
            Assert.False(StageDataManager.it.LoadStageData(damaged, EWorldType.ISLAND));
        Assert.Equal(2, StageDataManager.it.GetStageIndex());
        Assert.True(StageDataManager.it.LoadStageData(1, EWorldType.ISLAND));
    }
}

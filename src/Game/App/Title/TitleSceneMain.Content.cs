/*
 * Brings the content files listed in the cdn_url table into the data folder and opens them.
 * PROC_DOWNLOAD_CDN_DATA drops the rows that aren't for this game, then works in rounds: download
 * what is missing, compare hashes, open the files. Damaged files are deleted, which makes them
 * missing in the next round; a round without damage ends the loop, and then the sounds are loaded.
 * The helpers share the static table, so a row dropped at the start is out for them too.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

// The pictures, sounds and stages that don't come with the program.
public sealed partial class TitleSceneMain
{
    static readonly string[] _archives = ["popup", "icon", "ingame", "tutorial", "sound"];

    static Table<CdnUrl> Files => Statics.Instance.cdn_url;

    static string PathOf(CdnUrl file) => Files.GetCdnDataPath(file.file_key)!;

    /// <summary>Until all files are here and can be read.</summary>
    IEnumerator PROC_DOWNLOAD_CDN_DATA()
    {
        // Goes through a copy, as rows are removed on the way. What is left in Files counts as
        // needed from here on.
        foreach (var (id, file) in Files.ToArray())
            if (!IsForThisGame(file))
                Files.Remove(id);

        for (; ; )
        {
            CdnUrl[] missing = [.. Files.Values.Where(static file => !File.Exists(PathOf(file)))];
            if (missing.Length > 0)
                yield return Co_Download(missing);
            var damaged = FindChanged();
            // Files are opened only when all hashes match, so one already known to be damaged
            // isn't opened first.
            if (damaged.Count == 0)
                damaged = FindUnreadable();
            if (damaged.Count == 0)
                break;
            foreach (var file in damaged)
            {
                Log.Warning($"The content file {file.file_key} is damaged");
                AssetBundleManager.Instance.RemoveAssetBundle(PathOf(file));
                FileHelper.Delete(PathOf(file));
            }
            yield return Tell("E_DAMAGED_CONTENT", "BTN_RETRY");
        }
        // Has to wait for the loop's end, as the table comes out of the downloaded file "sound".
        SoundManager.Instance.LoadTable(Files.GetCdnDataPath("sound")!, "SoundData");
        SoundManager.Instance.LoadGroupAudioSources(ESoundGroup.BGM);
        SoundManager.Instance.LoadGroupAudioSources(ESoundGroup.SFX_INGAME);
        SoundManager.Instance.Play("bgm_title", ESoundGroup.BGM);
    }

    static bool IsForThisGame(CdnUrl file) =>
        file.IsSafe
        && MarketChecker.CheckEnableMarket(file, KZMCommon.market)
        && VersionChecker.CheckEnableVersion(file, KzmBuildSettings.CLIENT_VERSION);

    /// <summary>
    /// Asks the player, then fetches the files one after another. A failed file is tried again
    /// until it succeeds, so the caller gets control back only with all of them fetched.
    /// </summary>
    static IEnumerator Co_Download(CdnUrl[] missing)
    {
        // In kilobytes, which both popups expect.
        var size = missing.Sum(static file => file.file_size);
        var agreed = new Reply();
        PopupManager.Instance.Show<PopupExpansionScreen>(popup => popup.SetInfo(size), _ => agreed.Take());
        yield return agreed;
        PopupManager.Instance.Show<PopupExpansionProgress>(popup => popup.SetData(size));
        if (Statics.Instance.systems.Get("expansion_log_enable", 0) == 1)
            yield return Co_LogSpace(size);

        var downloads = DownloadManager.Instance;
        var done = 0L;
        foreach (var file in missing)
        {
            yield return Co_Fetch(file, done);
            while (!downloads.IsSuccess)
            {
                yield return TellFailure(file);
                yield return Co_Fetch(file, done);
            }
            // Grows only after a success, so failed attempts don't count twice. After files of 3
            // MB and 2 MB the third one starts the bar at 5 MB.
            done += downloads.DownloadedBytes;
            Log.Info($" download bytes: {file.url} : {downloads.DownloadedBytes}");
        }
        PopupManager.Instance.GetPopup<PopupExpansionProgress>()?.Close(isAnimationEnabled: false);
    }

    /// <summary>Tells the server how much room there is, in megabytes, for so many kilobytes.</summary>
    static IEnumerator Co_LogSpace(long size)
    {
        // Stays at -1 in the log when the free space can't be told.
        var freeSpace = -1.0;
        var answered = new Reply();
        CorvialtaNativeExtension.Instance.GetStorageSpace(
            (_, result) =>
            {
                if (result is not null && result.TryGet("free_space_mb", out var megabytes))
                    freeSpace = megabytes.AsDouble;
                // Both callbacks take the reply; without that the download would wait here for
                // good.
                answered.Take();
            },
            (_, _) => answered.Take()
        );
        yield return answered;
        var values = JsonNode.Object();
        values["free_space"] = $"{freeSpace}";
        values["total_file_size"] = $"{size}";
        Server.Instance.logs_action(null, "expansion", values);
    }

    static IEnumerator Co_Fetch(CdnUrl file, long bytesBefore)
    {
        var downloads = DownloadManager.Instance;
        // Goes first, so that the room of an old version is free for the new one.
        DeleteOldVersions(file);
        downloads.StartDownload(file.url, Device.DataFolder, Path.GetFileName(PathOf(file)));
        while (!downloads.IsDone)
        {
            // Looked up anew in each frame; the download goes on even when the popup isn't there.
            PopupManager
                .Instance.GetPopup<PopupExpansionProgress>()
                ?.OnProgress(bytesBefore + downloads.DownloadedBytes);
            yield return null;
        }
    }

    static Reply TellFailure(CdnUrl file)
    {
        const string Failed = "TITLE_CDN_FILE_DOWNLOAD_FAILD";
        // Both sides are in kilobytes: 51,200,000 free bytes are 50,000, too few for a file_size
        // of 60,000.
        var isDiskFull = new DriveInfo(Device.DataFolder).AvailableFreeSpace / 1024 < file.file_size;
        return SimplePopup.AlertUntilClosed<PopupManager>(
            Failed.Locale("").Trim(),
            isDiskFull ? "E_DISK_FULL" : Failed.Locale(file.url),
            inCreationCallback: static alert => alert.isBackButtonUsable = false,
            inButtonText: "BTN_RETRY"
        );
    }

    /// <summary>What an interrupted download of the wanted version has brought stays.</summary>
    static void DeleteOldVersions(CdnUrl wanted)
    {
        foreach (var found in Directory.GetFiles(Device.DataFolder, wanted.file_key + "_*"))
        {
            var name = Path.GetFileName(found);
            // For the key "icon", "icon_12" gives "12", with or without the temporary ending.
            // "icon_big_12" fits the search pattern too, but "big_12" isn't all digits, so that
            // file belongs to another key and stays.
            var version = name[(wanted.file_key.Length + 1)..].Replace(ResumableDownloader.TEMPORARY_NAME, "");
            if (version.ToInt() == wanted.file_ver || !version.All(char.IsAsciiDigit))
                continue;
            var path = $"{Device.DataFolder}/{name}";
            AssetBundleManager.Instance.RemoveAssetBundle(path);
            FileHelper.Delete(path);
        }
    }

    static List<CdnUrl> FindChanged()
    {
        // Paths are looked up before the parallel part, so that its threads read files and not the
        // shared table.
        var files = Files.Values.Select(static file => (Row: file, Path: PathOf(file))).ToList();
        return
        [
            .. files
                .AsParallel()
                .Where(static file => !ContentCheck.IsSound(file.Path, file.Row.file_hash))
                .Select(static file => file.Row),
        ];
    }

    /// <summary>Opens all that the game needs.</summary>
    static List<CdnUrl> FindUnreadable()
    {
        // The filter does the opening: each archive is requested from the manager, and one that
        // comes back as null counts as damaged. The list is filled at once, before the stages are
        // read.
        List<CdnUrl> damaged =
        [
            .. Files.Values.Where(static file =>
                _archives.Contains(file.file_key) && AssetBundleManager.Instance.GetAssetBundle(PathOf(file)) is null
            ),
        ];
        // Set before Initialize, which needs it to find the stage files. A key without a row
        // throws an exception that the catch below doesn't take for damage.
        MapDataManager.Instance.PathOf = static key =>
            Files.GetCdnDataPath(key) ?? throw new FileNotFoundException($"There is no content file '{key}'");
        try
        {
            MapDataManager.Instance.Initialize();
        }
        catch (FormatException error)
        {
            Log.Exception(error, "The stages can't be read");
            // The error doesn't tell which stage file is at fault, so all of them are fetched
            // again.
            damaged.AddRange(Files.Values.Where(static file => file.file_key.Contains("_map_")));
        }
        return damaged;
    }
}

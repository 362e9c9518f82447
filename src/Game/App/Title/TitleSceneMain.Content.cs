using KZMFramework;
using ServerStatics;

namespace Zemvora2;

// The pictures, sounds and stages that don't come with the program.
public sealed partial class TitleSceneMain
{
    static readonly string[] _archives = ["popup", "icon", "ingame", "tutorial", "sound"];

    readonly CancellationTokenSource _leaving = new();

    static Table<CdnUrl> Files => Statics.Instance.cdn_url;

    static string PathOf(CdnUrl file) => Files.GetCdnDataPath(file.file_key)!;

    protected override void OnDestroy()
    {
        _wait?.Dispose();
        _leaving.Cancel();
    }

    /// <summary>Until all files are here and can be read.</summary>
    IEnumerator PROC_DOWNLOAD_CDN_DATA()
    {
        foreach (var (id, file) in Files.ToArray())
            if (
                !file.IsSafe
                || !MarketChecker.CheckEnableMarket(file, KZMCommon.market)
                || !VersionChecker.CheckEnableVersion(file, KzmBuildSettings.CLIENT_VERSION)
            )
                Files.Remove(id);

        for (; ; )
        {
            CdnUrl[] missing = [.. Files.Values.Where(static file => !File.Exists(PathOf(file)))];
            if (missing.Length > 0)
                yield return Co_Download(missing);
            var damaged = FindDamaged();
            if (damaged.Count == 0)
                break;
            foreach (var file in damaged)
            {
                Assets.Close(PathOf(file));
                FileHelper.Delete(PathOf(file));
            }
            yield return Tell("E_DAMAGED_CONTENT", "BTN_RETRY");
        }
        SoundManager.Instance.LoadTable(Files.GetCdnDataPath("sound")!, "SoundData");
        SoundManager.Instance.LoadGroupAudioSources(ESoundGroup.SFX_INGAME);
        SoundManager.Instance.Play("bgm_title", ESoundGroup.BGM);
    }

    IEnumerator Co_Download(CdnUrl[] missing)
    {
        var size = missing.Sum(static file => file.file_size);
        var agreed = new Reply();
        PopupManager.Instance.Show<PopupExpansionScreen>(popup => popup.SetInfo(size), _ => agreed.Take());
        yield return agreed;
        PopupManager.Instance.Show<PopupExpansionProgress>(popup => popup.SetData(size));

        var done = 0L;
        foreach (var file in missing)
        {
            DeleteOldVersions(file);
            while (!File.Exists(PathOf(file)))
            {
                var download = new ResumableDownloader(file.url, PathOf(file));
                for (var work = download.Start(_leaving.Token); !work.IsCompleted; )
                {
                    PopupManager
                        .Instance.GetPopup<PopupExpansionProgress>()
                        ?.OnProgress(done + download.DownloadedBytes);
                    yield return null;
                }
                if (File.Exists(PathOf(file)))
                    done += download.DownloadedBytes;
                else
                    yield return Tell(
                        new DriveInfo(Device.DataFolder).AvailableFreeSpace >> 10 < file.file_size
                            ? "E_DISK_FULL"
                            : "TITLE_CDN_FILE_DOWNLOAD_FAILD",
                        "BTN_RETRY"
                    );
            }
        }
        PopupManager.Instance.GetPopup<PopupExpansionProgress>()?.Close(isAnimationEnabled: false);
    }

    /// <summary>What an interrupted download of the wanted version has brought stays.</summary>
    static void DeleteOldVersions(CdnUrl wanted)
    {
        foreach (
            var name in Directory
                .GetFiles(Device.DataFolder, wanted.file_key + "_*")
                .Select(static path => Path.GetFileName(path))
        )
        {
            var version = name[(wanted.file_key.Length + 1)..].Replace(ResumableDownloader.TEMPORARY_NAME, "");
            if (version.ToInt() == wanted.file_ver || !version.All(char.IsAsciiDigit))
                continue;
            var path = $"{Device.DataFolder}/{name}";
            Assets.Close(path);
            FileHelper.Delete(path);
        }
    }

    /// <summary>Opens all that the game needs.</summary>
    static List<CdnUrl> FindDamaged()
    {
        List<CdnUrl> damaged =
        [
            .. Files.Values.Where(static file =>
                _archives.Contains(file.file_key) && Assets.Open(PathOf(file)) is null
            ),
        ];
        MapDataManager.Instance.PathOf = static key =>
            Files.GetCdnDataPath(key) ?? throw new FileNotFoundException($"There is no content file '{key}'");
        try
        {
            MapDataManager.Instance.Initialize();
        }
        catch (FormatException error)
        {
            Log.Exception(error, "The stages can't be read");
            damaged.AddRange(Files.Values.Where(static file => file.file_key.Contains("_map_")));
        }
        return damaged;
    }
}

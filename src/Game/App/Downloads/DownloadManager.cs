using System.Net;

namespace Zemvora2;

/// <summary>The latest download as the main thread sees it, asking once a frame.</summary>
public sealed class DownloadManager
{
    /// <summary>What the worker of one download has told. One that was forgotten can't disturb the next.</summary>
    sealed class Reports
    {
        public volatile ResumableDownloader.OnCompleteEvent? Complete;
        public volatile ResumableDownloader.OnProgressChangedEvent Progress = new(0, 0);
    }

    ResumableDownloader? _downloader;
    Reports _reports = new();

    public static DownloadManager Instance => SingletonController.Get<DownloadManager>();

    public bool IsRunning => _downloader is not null && !IsDone;
    public bool IsDone => _reports.Complete is not null;
    public bool IsSuccess => _reports.Complete is { Success: true };
    public bool IsNetworkError => _reports.Complete?.exception?.GetType() == typeof(WebException);
    public long DownloadedBytes => _reports.Progress.Bytes;
    public long TotalBytes => _reports.Progress.TotalBytes;
    public float Progress => _reports.Progress.Progress;

    public void StartDownload(string url, string path, string fileName)
    {
        var reports = _reports = new();
        _downloader = new(url, path, fileName);
        _downloader.OnComplete += complete => reports.Complete = complete;
        _downloader.ProgressChangedEvent += progress => reports.Progress = progress;
        _downloader.StartDownloadAsync();
    }

    /// <summary>Cancels the download and forgets it.</summary>
    public void Clear()
    {
        _downloader?.CancelDownload();
        _downloader = null;
        _reports = new();
    }
}

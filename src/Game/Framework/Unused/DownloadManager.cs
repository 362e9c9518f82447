/*
 * Runs a download through a ResumableDownloader and keeps its latest state in properties that the
 * game polls. StartDownload makes a DownloadHandler, whose worker events pass through IfCurrent
 * into the two Note methods; these update the progress, the result and the hold that refuses
 * another start. The lock keeps such reports from mixing with a start or stop. After a failure,
 * StopDownload has to be called to release the hold.
 */
using System.Net;
using Zemvora2;

namespace KZMFramework;

/// <summary>Downloads one file at a time beside the game, which asks for its progress and its end. It goes on where an earlier try broke off.</summary>
public sealed class DownloadManager
{
    public sealed record OnCompleteEvent(string FullPath, Exception? Exception)
    {
        public bool Success => Exception is null;

        public override string ToString() => $"{FullPath} - {Exception}";
    }

    public readonly record struct OnProgressChangedEvent(long Bytes, long TotalBytes)
    {
        /// <summary>
        /// 50 of 200 bytes give 0.25; an unknown or zero total gives 0, and more bytes than the
        /// total still give 1.
        /// </summary>
        public float Progress => TotalBytes > 0 ? Math.Min(1, (float)Bytes / TotalBytes) : 0;
    }

    /// <summary>One download. Its events are raised on a worker.</summary>
    public sealed class DownloadHandler
    {
        public const string TEMPORARY_NAME = ".temp";

        readonly ResumableDownloader _worker;

        public DownloadHandler(string url, string path, string fileName)
        {
            _worker = new(url, path, fileName) { TempEnding = TEMPORARY_NAME, FinishesWholePart = true };
            _worker.OnComplete += end => OnComplete?.Invoke(new($"{path}/{fileName}", end.exception));
            _worker.ProgressChangedEvent += step => ProgressChangedEvent?.Invoke(new(step.Bytes, step.TotalBytes));
        }

        public event Action<OnCompleteEvent>? OnComplete;
        public event Action<OnProgressChangedEvent>? ProgressChangedEvent;

        public string TempPath => _worker.TempPath;

        public void StartDownloadAsync() => _worker.StartDownloadAsync();

        public void CancelDownload() => _worker.CancelDownload();
    }

    readonly Lock _lock = new();

    /// <summary>Whose reports count: one that was stopped can't disturb the next.</summary>
    DownloadHandler? _downloader;

    /// <summary>No other may start. After a failure that lasts until <see cref="StopDownload"/>.</summary>
    volatile bool _isHeld;
    volatile OnCompleteEvent? _complete;

    public static DownloadManager Instance => SingletonController.Get<DownloadManager>();

    public bool IsDone => _complete is not null;
    public bool IsSuccess => _complete is { Success: true };
    /// <summary>
    /// Compares the exact type, so an exception derived from WebException doesn't count.
    /// </summary>
    public bool IsNetworkError => _complete?.Exception?.GetType() == typeof(WebException);
    public long DownloadedBytes { get; private set; }
    public long TotalBytes { get; private set; }
    public float Progress { get; private set; }

    public void StartDownload(string url, string path, string fileName)
    {
        if (_isHeld)
        {
            Log.Error("Already downloading!");
            return;
        }
        var handler = new DownloadHandler(url, path, fileName);
        lock (_lock)
        {
            _downloader = handler;
            _complete = null;
            Note(default(OnProgressChangedEvent));
            // Has to follow the reset: Note sees 0 of 0 bytes as equal and clears the hold.
            _isHeld = true;
        }
        // Both events are connected before the start, so that no early report is lost.
        handler.ProgressChangedEvent += progress => IfCurrent(handler, () => Note(progress));
        handler.OnComplete += complete => IfCurrent(handler, () => Note(complete));
        handler.StartDownloadAsync();
    }

    public void StopDownload()
    {
        DownloadHandler? stopped;
        lock (_lock)
        {
            // Once the hold is released there is nothing left to cancel, but the result is still
            // cleared, so IsDone turns false again.
            stopped = _isHeld ? _downloader : null;
            _downloader = null;
            _complete = null;
            _isHeld = false;
        }
        // By now the handler is no longer the current one, so whatever it reports while being
        // cancelled is dropped by IfCurrent.
        stopped?.CancelDownload();
    }

    /// <summary>
    /// Compares and reports under one lock; otherwise a stop could come between the two and an old
    /// handler would overwrite the state of the next download.
    /// </summary>
    void IfCurrent(DownloadHandler handler, Action report)
    {
        lock (_lock)
            if (handler == _downloader)
                report();
    }

    void Note(OnProgressChangedEvent progress)
    {
        DownloadedBytes = progress.Bytes;
        TotalBytes = progress.TotalBytes;
        Progress = progress.Progress;
        // Equal counts release the hold before the completion report arrives, so a next start may
        // already be accepted while IsDone is false.
        if (progress.Bytes == progress.TotalBytes)
            _isHeld = false;
    }

    void Note(OnCompleteEvent complete)
    {
        if (complete.Success)
            _isHeld = false;
        else
            Log.Error(complete.ToString());
        // Set last, so that a caller who polls IsDone and sees a success finds the hold already
        // released and can start the next download.
        _complete = complete;
    }
}

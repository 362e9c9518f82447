using System.Net;

namespace Zemvora2;

/// <summary>
/// Fetches one file, once. What an interrupted download has brought stays beside the file, and the next one goes on from there.
/// Its events are raised on a worker.
/// </summary>
public sealed class ResumableDownloader(string url, string path, string fileName)
{
    public sealed record OnCompleteEvent(string FileName, Exception? exception)
    {
        public bool Success => exception is null;

        public override string ToString() => $"{FileName} - {exception}";
    }

    /// <summary>The bytes include those of earlier attempts.</summary>
    public sealed record OnProgressChangedEvent(long Bytes, long TotalBytes)
    {
        public float Progress => TotalBytes > 0 ? (float)Bytes / TotalBytes : 0;
    }

    public const string TEMPORARY_NAME = "_temp";
    const int BlockBytes = 64 << 10;

    /// <summary>A line that brings nothing for so long is dead.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly string _fullPath = $"{path}/{fileName}";
    CancellationTokenSource? _cancellationTokenSource;

    public event Action<OnCompleteEvent>? OnComplete;
    public event Action<OnProgressChangedEvent>? ProgressChangedEvent;

    /// <summary>What the name of the unfinished file ends in.</summary>
    public string TempEnding { get; init; } = TEMPORARY_NAME;

    /// <summary>An unfinished file that has the whole length only gets its name; else it is fetched anew.</summary>
    public bool FinishesWholePart { get; init; }
    public string TempPath => _fullPath + TempEnding;

    /// <summary>Returns at once. A download that is cancelled before it has begun raises no event.</summary>
    public void StartDownloadAsync()
    {
        _cancellationTokenSource = new();
        var cancel = _cancellationTokenSource.Token;
        Task.Run(() => Work(cancel), cancel);
    }

    public void CancelDownload() => _cancellationTokenSource?.Cancel();

    async Task Work(CancellationToken cancel)
    {
        Exception? failure = null;
        try
        {
            if (!File.Exists(_fullPath))
                await Download(cancel);
        }
        catch (Exception error) when (error is HttpRequestException or HttpIOException)
        {
            failure = new WebException(error.Message, error);
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            failure = new WebException("Nothing came for too long", WebExceptionStatus.Timeout);
        }
        catch (Exception error)
        {
            failure = error;
        }
        if (failure is not null)
            Log.Warning($"{url} could not be downloaded: {failure.Message}");
        OnComplete?.Invoke(new(fileName, failure));
    }

    async Task Download(CancellationToken cancel)
    {
        using var quiet = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        quiet.CancelAfter(Patience);
        SafeFile.ClearWay(TempPath);
        SafeFile.ClearWay(_fullPath);
        using (var file = new FileStream(TempPath, FileMode.OpenOrCreate, FileAccess.Write))
        {
            using var answer = await AskForTheRest(file, quiet.Token);
            file.Seek(0, SeekOrigin.End);
            if (answer is null)
                ProgressChangedEvent?.Invoke(new(file.Length, file.Length));
            else
                await Copy(answer.Content, file, quiet);
            file.Flush(flushToDisk: true);
        }
        File.Move(TempPath, _fullPath, overwrite: true);
    }

    /// <summary>
    /// None when the part that is here counts as the whole file. It is emptied only when the server sends all anew, or has nothing behind it.
    /// </summary>
    async Task<HttpResponseMessage?> AskForTheRest(FileStream file, CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (file.Length > 0)
            request.Headers.Range = new(file.Length, null);
        var answer = await Web.Open(request, cancel);
        if (answer.StatusCode == HttpStatusCode.OK)
            file.SetLength(0);
        if (answer.StatusCode is HttpStatusCode.OK or HttpStatusCode.PartialContent)
            return answer;

        var wholeLength = answer.Content.Headers.ContentRange?.Length;
        answer.Dispose();
        if (answer.StatusCode != HttpStatusCode.RequestedRangeNotSatisfiable || file.Length == 0)
            throw new WebException($"HTTP {(int)answer.StatusCode}", WebExceptionStatus.ProtocolError);
        if (FinishesWholePart && wholeLength == file.Length)
            return null;
        file.SetLength(0);
        return await AskForTheRest(file, cancel);
    }

    async Task Copy(HttpContent content, FileStream file, CancellationTokenSource quiet)
    {
        var total = file.Length + content.Headers.ContentLength.GetValueOrDefault();
        using var body = await content.ReadAsStreamAsync(quiet.Token);
        var buffer = new byte[BlockBytes];
        try
        {
            while (await body.ReadAsync(buffer, quiet.Token) is > 0 and var read)
            {
                file.Write(buffer, 0, read);
                ProgressChangedEvent?.Invoke(new(file.Position, total));
                quiet.Token.ThrowIfCancellationRequested();
                quiet.CancelAfter(Patience);
            }
        }
        catch (HttpIOException) when (file.Length < total)
        {
            // The answer has ended early, which is reported below.
        }
        if (file.Length < total)
            throw new WebException(" 파일이 정상적으로 다운 받아지지 않았음.");
    }
}

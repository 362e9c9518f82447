using System.Net;

namespace Zemvora2;

/// <summary>Fetches one file. What an interrupted download has brought stays beside it, and the next one goes on from there.</summary>
public sealed class ResumableDownloader(string url, string path)
{
    public const string TEMPORARY_NAME = "_temp";
    const int BlockBytes = 64 << 10;

    /// <summary>A line that brings nothing for so long is dead.</summary>
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(30);

    long _downloadedBytes;

    /// <summary>With those of earlier attempts. Read while a worker counts.</summary>
    public long DownloadedBytes => Interlocked.Read(ref _downloadedBytes);

    /// <summary>Works beside the game. When it ends the file is here, or the log says why it isn't.</summary>
    public Task Start(CancellationToken cancel = default) =>
        Task.Run(
            async () =>
            {
                if (File.Exists(path))
                    return;
                try
                {
                    using (var file = new FileStream(path + TEMPORARY_NAME, FileMode.OpenOrCreate, FileAccess.Write))
                    {
                        if (!await Continue(file, cancel))
                            await Continue(file, cancel);
                        file.Flush(flushToDisk: true);
                    }
                    File.Move(path + TEMPORARY_NAME, path, overwrite: true);
                }
                catch (Exception error)
                    when (error
                            is IOException
                                or HttpRequestException
                                or UnauthorizedAccessException
                                or OperationCanceledException
                    )
                {
                    Log.Warning($"{url} could not be downloaded: {error.Message}");
                }
            },
            CancellationToken.None
        );

    /// <summary>False when the part that is here fits no file of the server's any more; it is empty now.</summary>
    async Task<bool> Continue(FileStream file, CancellationToken cancel)
    {
        using var quiet = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        quiet.CancelAfter(_patience);
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (file.Length > 0)
            request.Headers.Range = new(file.Length, null);
        try
        {
            using var answer = await Web.Open(request, quiet.Token);
            if (answer.StatusCode != HttpStatusCode.PartialContent)
                file.SetLength(0);
            if (answer.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
                return false;
            answer.EnsureSuccessStatusCode();

            file.Seek(0, SeekOrigin.End);
            Interlocked.Exchange(ref _downloadedBytes, file.Length);
            var total = file.Length + answer.Content.Headers.ContentLength;
            using var body = await answer.Content.ReadAsStreamAsync(quiet.Token);
            var block = new byte[BlockBytes];
            for (int read; (read = await body.ReadAsync(block, quiet.Token)) > 0; quiet.CancelAfter(_patience))
            {
                file.Write(block, 0, read);
                Interlocked.Add(ref _downloadedBytes, read);
            }
            return file.Length >= total.GetValueOrDefault()
                ? true
                : throw new IOException($"Only {file.Length} of {total} bytes came");
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            throw new IOException("Nothing came for too long");
        }
    }
}

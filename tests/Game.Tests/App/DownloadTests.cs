/*
 * Downloads one small file into the data folder and checks what is left on disk after success,
 * failure and cancelling. Bytes gather in a part file, Whole plus a temporary ending, which gives
 * way to the file of the proper name when complete. Most tests go through the shared
 * DownloadManager by way of Download; the one about cancelling uses ResumableDownloader directly.
 */
using System.Net;

namespace Zemvora2.Tests;

public sealed class DownloadTests : IDisposable
{
    const string Content = "0123456789",
        Name = "toys_7";

    readonly Online _online = new();

    public DownloadTests() => _online.WriteContent("cdn/" + Name, Content);

    static DownloadManager Downloads => DownloadManager.Instance;
    static string Whole => $"{Device.DataFolder}/{Name}";
    static string Part => Whole + ResumableDownloader.TEMPORARY_NAME;

    public void Dispose() => _online.Dispose();

    /// <summary>The letters show which part was there before.</summary>
    [Theory]
    [InlineData(null, true, Content)]
    [InlineData("abcd", true, "abcd456789")]
    [InlineData("abcdefghij", true, Content)] // complete but for its name: the server has nothing beyond it
    [InlineData("abcd", false, Content)] // a server that knows no parts sends all of it
    public void A_download_goes_on_where_it_stopped(string? before, bool knowsParts, string after)
    {
        // StartServer gives a server that can send the rest of a file; the handler set by Serve
        // sends all of it, so the four letters there before must be replaced, not continued.
        if (knowsParts)
            _online.StartServer();
        else
            _online.Serve();
        if (before is not null)
            File.WriteAllText(Part, before);

        Download(knowsParts ? StartOptions.Current.Server : "http://localhost/");

        Assert.True(Downloads.IsSuccess);
        Assert.Equal(after, File.ReadAllText(Whole));
        // The bytes that were there before count too: after "abcd" only six are fetched, yet ten
        // of ten are reported.
        Assert.Equal((10, 10, 1), (Downloads.DownloadedBytes, Downloads.TotalBytes, Downloads.Progress));
        Assert.False(File.Exists(Part));

        // From here on a request would throw, so success shows that the finished file alone was
        // enough.
        Web.InMemory = static (_, _) => throw new HttpRequestException("A file that is here is not asked for");
        Download();
        Assert.True(Downloads.IsSuccess);
    }

    /// <summary>
    /// The answer promises six bytes and delivers "45". With PartialContent these two are kept
    /// behind "abcd" for a later try; the body of a 503 must not get into the part file.
    /// </summary>
    [Theory]
    [InlineData(null, "abcd")] // no answer at all
    [InlineData(HttpStatusCode.ServiceUnavailable, "abcd")]
    [InlineData(HttpStatusCode.PartialContent, "abcd45")] // it ends early
    public void A_download_that_fails_leaves_what_it_has(HttpStatusCode? status, string left)
    {
        File.WriteAllText(Part, "abcd");
        Web.InMemory = (_, _) =>
            Task.FromResult(
                new HttpResponseMessage(status ?? throw new HttpRequestException("Nobody answers"))
                {
                    Content = new StringContent("45") { Headers = { ContentLength = 6 } },
                }
            );
        Download();
        Assert.Equal((false, true), (Downloads.IsSuccess, Downloads.IsNetworkError));
        Assert.False(File.Exists(Whole));
        Assert.Equal(left, File.ReadAllText(Part));
    }

    /// <summary>
    /// Cancelling at the first progress event doesn't discard the block just received: 65,536 of
    /// the 200,000 bytes stay in the part file, and the end is told with an
    /// OperationCanceledException.
    /// </summary>
    [Fact]
    public void A_cancelled_download_fails_after_its_block()
    {
        _online.WriteContent("cdn/" + Name, new string('a', 200_000));
        _online.Serve();
        var download = new ResumableDownloader("http://localhost/cdn/" + Name, Device.DataFolder, Name);
        ResumableDownloader.OnCompleteEvent? end = null;
        download.ProgressChangedEvent += _ => download.CancelDownload();
        download.OnComplete += complete => end = complete;
        download.StartDownloadAsync();
        Online.Until(() => end is not null);
        Assert.IsAssignableFrom<OperationCanceledException>(end!.exception);
        Assert.Equal(65_536, new FileInfo(download.TempPath).Length);
    }

    /// <summary>
    /// Starts the download and returns only when the manager is done, whether it succeeded or not,
    /// so callers must look at IsSuccess.
    /// </summary>
    static void Download(string server = "http://localhost/")
    {
        Downloads.StartDownload($"{server}cdn/{Name}", Device.DataFolder, Name);
        Online.Until(static () => Downloads.IsDone);
    }
}

namespace Zemvora2.Tests;

public sealed class DownloadTests : IDisposable
{
    const string Content = "0123456789";

    readonly Online _online = new();

    public DownloadTests() => _online.WriteContent("cdn/toys_7", Content);

    public void Dispose() => _online.Dispose();

    /// <summary>The letters show which part was there before.</summary>
    [Theory]
    [InlineData(null, true, Content)]
    [InlineData("abcd", true, "abcd456789")]
    [InlineData("abcdefghij", true, Content)] // complete but for its name: the server has nothing beyond it
    [InlineData("abcd", false, Content)] // a server that knows no parts sends all of it
    public void A_download_goes_on_where_it_stopped(string? before, bool knowsParts, string after)
    {
        if (knowsParts)
            _online.StartServer();
        else
            _online.Serve();
        var path = Device.DataFolder + "/toys_7";
        if (before is not null)
            File.WriteAllText(path + ResumableDownloader.TEMPORARY_NAME, before);

        var download = new ResumableDownloader(
            (knowsParts ? StartOptions.Current.Server : "http://localhost/") + "cdn/toys_7",
            path
        );
        var work = download.Start();
        Online.Until(() => work.IsCompleted);

        Assert.Equal(after, File.ReadAllText(path));
        Assert.Equal(Content.Length, download.DownloadedBytes);
        Assert.False(File.Exists(path + ResumableDownloader.TEMPORARY_NAME));
    }

    [Fact]
    public void A_download_that_fails_leaves_what_it_has()
    {
        _online.StartServer();
        var path = Device.DataFolder + "/toys_8";
        File.WriteAllText(path + ResumableDownloader.TEMPORARY_NAME, "abcd");
        var server = StartOptions.Current.Server;
        _online.StopServer();
        var work = new ResumableDownloader(server + "cdn/toys_8", path).Start();
        Online.Until(() => work.IsCompleted);
        Assert.False(File.Exists(path));
        Assert.Equal("abcd", File.ReadAllText(path + ResumableDownloader.TEMPORARY_NAME));
    }
}

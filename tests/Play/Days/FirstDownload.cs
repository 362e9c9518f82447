using GameServer;

namespace Zemvora2.Play.Days;

/// <summary>
/// A new data folder lacks one content file, so that the title downloads it. A download has a thread of its own:
/// it is held back, and then the game stands still until it is over, or runs would not repeat.
/// </summary>
sealed class FirstDownload
{
    readonly TaskCompletionSource _mayGo = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly string _name = Path.GetFileName(BuiltContent.Download("tutorial")!);

    public FirstDownload(string dataFolder)
    {
        Links.Mirror(BuiltContent.Folder + "/cdn", dataFolder);
        File.Delete(Path.Combine(dataFolder, _name));
        App.FrameStarting += FinishOnceShown;
    }

    public bool Sends(HttpRequestMessage request) => request.RequestUri!.Segments[^1] == _name;

    public async Task<HttpResponseMessage> Send(
        LocalServer server,
        HttpRequestMessage request,
        CancellationToken cancel
    )
    {
        await _mayGo.Task;
        return await server.Send(request, cancel);
    }

    /// <summary>Does nothing unless the download has begun.</summary>
    public void Finish()
    {
        var downloads = DownloadManager.Instance;
        if (!downloads.IsRunning)
            return;
        _mayGo.TrySetResult();
        SpinWait.SpinUntil(() => downloads.IsDone);
    }

    void FinishOnceShown()
    {
        if (Autopilot.TopPopup is PopupExpansionProgress)
            Finish();
    }
}

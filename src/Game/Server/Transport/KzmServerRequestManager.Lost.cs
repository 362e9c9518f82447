using KzmGameService.Server;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

// What becomes of a request whose answer was lost. Reports for the log stand aside: nobody misses them.
public abstract partial class KzmServerRequestManager
{
    bool _wasLostBeforeLogin = true;

    /// <summary>
    /// For the callback of a failed request: true when it has gone out. Then it counts, since the queue settles it, and a later call
    /// like it is another one.
    /// </summary>
    public bool CountOnLostRequest()
    {
        if (_modelData.error is not { IsInDoubt: true } || LostRequest.Current is not { } lost)
            return false;
        LostRequest.Current = lost with { Wish = "" };
        return true;
    }

    static bool IsLog(EServerMethod api) => api.ToString().StartsWith("LOGS_", StringComparison.Ordinal);

    byte[]? FormOfLost(string wish) =>
        userId is not null && LostRequest.Current is { } lost && lost.Wish == wish ? lost.Form : null;

    /// <summary>Gives the failure that is the next request's too when the lost one still gets no answer.</summary>
    async Task<WebAnswer?> SettleLost(ServerRequestData next, CancellationToken cancel)
    {
        if (userId is null || IsLog(next.api) || LostRequest.Current is not { } lost || lost.IsSentBy(next))
            return null;
        var answer = await Post(lost.Api, lost.Form, cancel);
        if (cancel.IsCancellationRequested)
            return answer;
        if (answer.Status == 0)
            return WebAnswer.Failed(answer.Error, WebFailure.NotSent);

        LostRequest.Current = null;
        var isDone = TakeOver(lost.Api, answer) is null;
        var isNews = lost.Api != EServerMethod.ITEM_USE && lost.HasChangedGoods(_wasLostBeforeLogin);
        if (isDone && isNews)
            TellOfLateSuccess();
        return null;
    }

    void NoteWhetherLost(ServerRequestData request, WebAnswer answer, Error? error)
    {
        if (userId is null || IsLog(request.api))
            return;
        var isAnswered = error is null or { IsFromServer: true };
        if (!isAnswered && answer.Failure != WebFailure.NotSent)
        {
            error!.IsInDoubt = true;
            LostRequest.Current = new(request.api, request.formData, request.Wish, LostRequest.GoodsNow);
            _wasLostBeforeLogin = false;
        }
        else if (isAnswered && LostRequest.Current?.IsSentBy(request) == true)
            LostRequest.Current = null;
    }
}

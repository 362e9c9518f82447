using KzmGameService.Server;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

/// <summary>
/// The one road to the game server: a queue of which one request at a time is on its way. A request ends in its callback, unless
/// an alert holds it or the player it belongs to is gone.
/// </summary>
public abstract partial class KzmServerRequestManager
{
    /// <summary>Hears at most once how a request has ended, after the model has taken the answer over.</summary>
    public delegate void Callback(bool isSuccess);

    /// <summary>A call with its finished form: sent again, it is the same call to the server.</summary>
    public sealed record ServerRequestData(EServerMethod api, byte[] formData, Callback? callback)
    {
        public bool ignoreSendingOfflineData { get; init; }

        /// <summary>What it asks for, in plain text.</summary>
        internal string Wish { get; init; } = "";
    }

    const int UsualTimeOutSec = 30,
        UsualIncreaseSec = 5;

    readonly LinkedList<ServerRequestData> _serverCallQue = [];
    protected int _timeOutSec = UsualTimeOutSec,
        _timeOutIncresingSec = UsualIncreaseSec;
    protected IServerData _modelData = null!;
    IServerStatic _static = null!;
    EDeploy _deploy = EDeploy.SERVICE;
    EMarketKey _marketKey;
    string _deviceUniqueIdentifier = "";
    CancellationTokenSource? _sending;

    /// <summary>How often the player has sent a failed request again since the program started.</summary>
    public int RetryCount { get; private set; }

    /// <summary>How long the next request may take.</summary>
    public int CurrentTimeOutSec { get; private set; } = UsualTimeOutSec;

    public string? userId => _modelData.user_id;
    public int callQueueCnt => _serverCallQue.Count;
    public bool IsWaitingForServerResponse => _sending is not null || _serverCallQue.Count > 0;

    /// <summary>Is copied into the request that is being made.</summary>
    public bool IgnoreSendingOfflineData { get; set; }

    public virtual bool CheckApiToIgnoreSendingOfflineData(EServerMethod api) => true;

    /// <summary>Tells the player of the model's error. True when the request goes on to its callback; false when an alert holds it.</summary>
    public abstract bool CheckError(ServerRequestData request);

    /// <summary>A request that seemed to fail has changed the player's goods after all.</summary>
    protected abstract void TellOfLateSuccess();

    /// <summary>Another server for this call, or none.</summary>
    public abstract string? GetDetourUrl(EServerMethod api);

    public bool CheckUserStatus() => true;

    public ServerRequestData? GetOfflineData(EServerMethod api) => null;

    public void Initialize(
        IServerStatic statics,
        IServerData model,
        EDeploy deploy,
        EMarketKey marketKey,
        string deviceUniqueIdentifier
    )
    {
        (_static, _modelData) = (statics, model);
        (_deploy, _marketKey, _deviceUniqueIdentifier) = (deploy, marketKey, deviceUniqueIdentifier);
        RetryCount = 0;
        _timeOutSec = CurrentTimeOutSec = UsualTimeOutSec;
        _timeOutIncresingSec = UsualIncreaseSec;
        _wasLostBeforeLogin = true;
        ClearParam();
        Clear();
    }

    /// <summary>Forgets whatever waits or is on its way, without callbacks: it belongs to a player and a scene that are gone.</summary>
    public void Clear()
    {
        _serverCallQue.Clear();
        StopRequest();
    }

    /// <summary>Nothing more is heard of the request that is on its way.</summary>
    public void StopRequest()
    {
        _sending?.Cancel();
        _sending = null;
    }

    /// <summary>Fails all that wait, in their order. The request on its way is left alone.</summary>
    public void ProcessAllServerCallFailed()
    {
        ServerRequestData[] waiting = [.. _serverCallQue];
        _serverCallQue.Clear();
        foreach (var request in waiting)
            Tell(request, isSuccess: false);
    }

    /// <summary>Queues a call with the arguments that were added; with isBatch it gives an entry for a batch instead.</summary>
    public Batch? RequestAPI(Callback? callback, EServerMethod api, bool isBatch)
    {
        var entry = new Batch("/" + ApiSpec.PathOf(api), _reqParamDic);
        if (isBatch)
            return entry;
        var wish = entry.PublishToJsonClass().ToString();
        var request = new ServerRequestData(api, FormOfLost(wish) ?? MakeForm(), callback)
        {
            ignoreSendingOfflineData = IgnoreSendingOfflineData,
            Wish = wish,
        };
        _serverCallQue.AddLast(request);
        CallNextAPI();
        return null;
    }

    /// <summary>The player wants it tried once more. It goes before all that wait, with more time.</summary>
    public void RetryRequest(ServerRequestData request)
    {
        RetryCount++;
        CurrentTimeOutSec = _timeOutSec + _timeOutIncresingSec * RetryCount;
        _serverCallQue.AddFirst(request);
        CallNextAPI();
    }

    public void CallNextAPI()
    {
        while (_sending is null && _serverCallQue.First?.Value is { } next)
        {
            _serverCallQue.RemoveFirst();
            var isOfflineLog = next.api is EServerMethod.OFFLINE_HB_LOG or EServerMethod.OFFLINE_VALIDATE_LOG;
            if (isOfflineLog)
                CreateOfflineData(next.api, next.callback); // closes the package; no server takes such a report
            else
                StartRequest(next);
        }
    }

    public void StartRequest(ServerRequestData request)
    {
        StopRequest();
        _sending = new();
        _ = Exchange(request, _sending.Token);
    }

    /// <summary>Waits for the network before the queue moves on.</summary>
    public async Task AsyncCallNextAPI()
    {
        await WaitForOnline();
        CallNextAPI();
    }

    /// <summary>Ends with 1 once the device is online. Until then an alert says so, again and again.</summary>
    public async Task<int> WaitForOnline()
    {
        var (secondsSinceAlert, isAlertOpen) = (2, false);
        while (!NetworkHelper.IsOnline)
        {
            if (secondsSinceAlert > 1 && !isAlertOpen)
            {
                isAlertOpen = true;
                SimplePopup.AlertOffline(
                    "E_NETWORK_ERROR".Locale(),
                    null,
                    _ => (secondsSinceAlert, isAlertOpen) = (0, false)
                );
            }
            await Task.Delay(TimeSpan.FromSeconds(1), Time.Clock);
            secondsSinceAlert++;
        }
        return 1;
    }

    async Task Exchange(ServerRequestData request, CancellationToken cancel)
    {
        var error = await Converse(request, cancel);
        if (cancel.IsCancellationRequested)
            return; // perhaps by one who heard of the answer
        _sending = null;

        if (error is null)
            CurrentTimeOutSec = _timeOutSec;
        else if (IsHeldByAlert(request))
            return;
        Tell(request, isSuccess: error is null);
        CallNextAPI();
    }

    /// <summary>Gives why the request failed, if it has; the model holds that too.</summary>
    async Task<Error?> Converse(ServerRequestData request, CancellationToken cancel)
    {
        try
        {
            var answer = await SettleLost(request, cancel) ?? await Post(request.api, request.formData, cancel);
            if (cancel.IsCancellationRequested)
                return null;
            var error = TakeOver(request.api, answer);
            if (!cancel.IsCancellationRequested)
                NoteWhetherLost(request, answer, error);
            return error;
        }
        catch (Exception fault) when (!cancel.IsCancellationRequested)
        {
            Log.Exception(fault, $"{request.api} came to no end");
            return _modelData.error = new(EServerErrors.DAMAGED_ANSWER);
        }
    }

    bool IsHeldByAlert(ServerRequestData request)
    {
        try
        {
            return !CheckError(request);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"The error of {request.api} could not be shown");
            return false;
        }
    }

    static void Tell(ServerRequestData request, bool isSuccess)
    {
        try
        {
            request.callback?.Invoke(isSuccess);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"What follows {request.api} failed");
        }
    }
}

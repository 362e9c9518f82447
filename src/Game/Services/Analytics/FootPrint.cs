/*
 * Queues numbered steps and posts them one at a time as URL-encoded forms. Init has to succeed
 * first, since it fills the settings that Print checks and Co_Send reads for each post. Print
 * stamps a step with the time, queues it and starts Co_Send unless _runningRequestProcess says
 * that one is running, which keeps the steps in order.
 */
using Zemvora2;

namespace KzmFootPrint;

/// <summary>How far a start has come.</summary>
public enum EFootPrintNormalStep
{
    /// <summary>
    /// These numbers are sent as sno, so a member put in the middle shifts the later ones: AgeGate
    /// is 12 and IntoTheWorldMap 13.
    /// </summary>
    AppStart = 1,
    ResourcePreload,
    SnsLoginBegin,
    SnsLoginEnd,
    GameServerLogin,
    FCM,
    InitControllers,
    UpdateLocale,
    UpdateSNSFriends,
    UpdateGameData,
    DownloadCDN,
    AgeGate,
    IntoTheWorldMap,
}

public enum EFootPrintPurchaseStep
{
    Begin = 1,
    End,
}

/// <summary>
/// Sent as sid, which tells step 1 of a start from step 1 of a purchase.
/// </summary>
public enum EStepId
{
    Normal = 1,
    Purchase,
}

/// <summary>Tells the step log where players get to, so that one sees where they give up.</summary>
public sealed class FootPrint
{
    /// <summary>Tm: unix milliseconds.</summary>
    public sealed record StepData(int Id, int Step, double Tm);

    sealed record Settings(string Url, string AppId, string AppVersion, string CountryCode, string DeviceId);

    readonly Queue<StepData> _dataQueue = [];
    Settings? _settings;
    bool _runningRequestProcess;

    public static FootPrint Instance => SingletonController.Get<FootPrint>();

    public bool IsInited => _settings is not null;
    public bool IsActived { get; private set; }

    public bool Init(bool active, string url, string appId, string appVersion, string countryCode)
    {
        // Comes before the check, so a failed Init leaves the log uninitialized even if an earlier
        // one had succeeded.
        Release();
        if (Array.Exists([url, appId, appVersion, countryCode], string.IsNullOrEmpty))
        {
            Log.Error("[KzmFootPrint.FootPrint.Init] Please check parameters.");
            return false;
        }
        _settings = new(url, appId, appVersion, countryCode, Device.Id);
        IsActived = active;
        return true;
    }

    /// <summary>
    /// Ends the loop in Co_Send at its next turn. Steps still queued stay there and go out under
    /// the settings of a later Init.
    /// </summary>
    public void Release() => _settings = null;

    public void PrintNormal(EFootPrintNormalStep step) => Print(EStepId.Normal, (int)step);

    public void PrintPurchase(EFootPrintPurchaseStep step) => Print(EStepId.Purchase, (int)step);

    public void Print(EStepId kind, int step)
    {
        if (!IsInited)
        {
            Log.Error("[KzmFootPrint.FootPrint.PrintPurchase] Not initialized.");
            return;
        }
        // Being switched off is no error: the step is dropped without a message and isn't queued.
        if (!IsActived)
            return;
        // Until the server has told its time, this machine's has to do.
        var now =
            TimeManager.serverTime > KZMCommon.Time1970 ? TimeManager.serverTime : Time.Clock.GetUtcNow().UtcDateTime;
        _dataQueue.Enqueue(new((int)kind, step, TimeManager.GetUnixTimeStamp(now)));
        if (!_runningRequestProcess)
            StepRunner.Start(Co_Send());
    }

    /// <summary>One after the other, in their order. What doesn't arrive is lost.</summary>
    IEnumerator Co_Send()
    {
        _runningRequestProcess = true;
        // Without the finally, an exception would leave the flag set, and later steps would be
        // queued but not sent.
        try
        {
            while (_settings is { } settings && _dataQueue.TryDequeue(out var record))
            {
                var post = Web.Post(settings.Url, Form(settings, record), "application/x-www-form-urlencoded");
                yield return post;
                // Only status 0 is logged; an answer such as 500 passes silently, and the step
                // isn't sent again.
                if (post.Result.Status == 0)
                    Log.Error("[KzmFootPrint.FootPrint.Print] ERROR. " + post.Result.Error);
            }
        }
        finally
        {
            _runningRequestProcess = false;
        }
    }

    static byte[] Form(Settings settings, StepData record)
    {
        (string Name, object Value)[] fields =
        [
            ("gid", settings.AppId),
            ("c_ver", settings.AppVersion),
            ("did", settings.DeviceId),
            ("cc", settings.CountryCode),
            ("sid", record.Id),
            ("sno", record.Step),
            ("tm", (long)record.Tm),
            ("os", KZMCommon.OS),
        ];
        // Values are escaped so that an & or = inside one can't break up the pairs.
        var pairs = fields.Select(static one => $"{one.Name}={Convert.ToString(one.Value)!.Escape()}");
        return System.Text.Encoding.ASCII.GetBytes(string.Join('&', pairs));
    }
}

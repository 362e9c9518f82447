using ServerStatics;

namespace Zemvora2.Managers;

/// <summary>
/// The log of contest scores for the support. The server knows every score, so the game keeps none: whatever is handed in here is
/// dropped, and there is nothing to send, store or forget.
/// </summary>
public sealed class DataLoggingManager
{
    public record LoggingData(int id, double tm);

    public record EventLoggingData(int id, double tm, EGameEventId eventId) : LoggingData(id, tm);

    public sealed record ContestEventLoggingData(
        int id,
        double tm,
        EGameEventId eventId,
        int scoreBefore,
        int scoreAfter
    ) : EventLoggingData(id, tm, eventId);

    public const int MAX_COUNT = 100;
    public const string KEY_DATA_LOGGING = "KEY_DATA_LOGGING";

    public static DataLoggingManager Instance => SingletonController.Get<DataLoggingManager>();

    public void AddContestScoreLog(EGameEventId eventId, int scoreBefore, int scoreAfter) { }

    public void AddLoggingData(LoggingData data) { }

    public void CallLogsAction() { }

    public void Clear() { }

    public void Save() { }

    public void Load() { }
}

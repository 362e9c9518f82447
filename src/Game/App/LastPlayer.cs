namespace Zemvora2;

/// <summary>Holds what this folder knows of its player against what the program's own server knows.</summary>
public static class LastPlayer
{
    /// <summary>Goes on as whoever played last, and gives what the player must be told. lastDevice: none when the server knows nobody.</summary>
    public static ProgressLoss Find(string? lastDevice, ProgressLoss ofServer)
    {
        if (lastDevice is null && PlayerPrefsHelper.HasAccount)
            return ProgressLoss.All; // the server's files are gone without a trace
        var isRecovered = Device.RecoverId(lastDevice);
        return isRecovered && ofServer == ProgressLoss.None ? ProgressLoss.Preferences : ofServer;
    }
}

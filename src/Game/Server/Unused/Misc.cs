using KZMFramework;

namespace KzmGameService;

/// <summary>Times and files, as the server code wants them.</summary>
public static class Misc
{
    public static DateTime GetTimeFromUnixTimeStamp(double milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>The machine's local time.</summary>
    public static string Now() => Time.Clock.GetUtcNow().ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss");

    public static void FileWriteAllText(string path, string text) => FileHelper.WriteAllText(path, text);

    public static string FileReadAllText(string path) => File.ReadAllText(path);
}

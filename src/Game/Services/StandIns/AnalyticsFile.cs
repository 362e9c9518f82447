namespace Zemvora2.StandIns;

/// <summary>Analytics go to a file in the data folder and nowhere else: a line of JSON for each event.</summary>
public sealed class AnalyticsFile : IAnalyticsClient
{
    /// <summary>A fuller file is put aside, in place of the one before it.</summary>
    const int MaxBytes = 4 << 20;

    public static string FilePath => Device.DataFolder + "/analytics.jsonl";

    public void LogEvent(string name, IEnumerable<AnalyticsParameter> parameters)
    {
        var values = JsonNode.Object();
        foreach (var parameter in parameters)
            values[parameter.Name] = parameter.Value;
        var line = JsonNode.Object();
        line["time"] = Time.Clock.GetUtcNow().ToString("u");
        line["event"] = name;
        line["parameters"] = values;
        try
        {
            if (new FileInfo(FilePath) is { Exists: true, Length: > MaxBytes })
                File.Move(FilePath, FilePath + ".old", overwrite: true);
            File.AppendAllText(FilePath, line + "\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The analytics event {name} is lost: {error.Message}");
        }
    }
}

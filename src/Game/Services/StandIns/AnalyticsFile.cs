namespace Zemvora2.StandIns;

/// <summary>Analytics go to a file in the data folder and nowhere else.</summary>
public sealed class AnalyticsFile : IAnalyticsClient
{
    public static string FilePath => Device.DataFolder + "/analytics.jsonl";

    public void LogEvent(string name, IEnumerable<AnalyticsParameter> parameters)
    {
        var values = JsonNode.Object();
        foreach (var parameter in parameters)
            values[parameter.Name] = parameter.Value;
        RecordFile.Append(FilePath, ("event", name), ("parameters", values));
    }
}

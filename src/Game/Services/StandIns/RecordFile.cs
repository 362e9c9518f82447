namespace Zemvora2.StandIns;

/// <summary>Keeps on this device what a service would be told: a line of JSON for each record, with its time.</summary>
static class RecordFile
{
    /// <summary>A fuller file is put aside, in place of the one before it.</summary>
    const int MaxBytes = 4 << 20;

    public static void Append(string path, params ReadOnlySpan<(string Name, JsonNode Value)> members)
    {
        var line = JsonNode.Object();
        line["time"] = Time.Clock.GetUtcNow().ToString("u");
        foreach (var (name, value) in members)
            line[name] = value;
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > MaxBytes })
                File.Move(path, path + ".old", overwrite: true);
            File.AppendAllText(path, line + "\n");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A record for {path} is lost: {error.Message}");
        }
    }
}

namespace ServerDatas;

/// <summary>The state of the game's service.</summary>
public sealed class GameStatus : Record
{
    public string ok { get; set; } = "";
    public string play { get; set; } = "";
}

/// <summary>A file to download.</summary>
public sealed class GameRsc : Record
{
    public string id { get; set; } = "";
    public string url { get; set; } = "";
    public string crc { get; set; } = "";
}

/// <summary>A reported message.</summary>
public sealed class Monitor : Record
{
    public string user_id { get; set; } = "";
    public string c_ver { get; set; } = "";
    public string day { get; set; } = "";
    public string hashed_msg { get; set; } = "";
    public string message { get; set; } = "";
    public string count { get; set; } = "";
    public string created { get; set; } = "";
}

/// <summary>When the player last played without a server.</summary>
public sealed class OfflineHistory : Record
{
    public string timestamp { get; set; } = "";
    public string status { get; set; } = "";
}

/// <summary>The answer to a report.</summary>
public sealed class ReportResult : Record
{
    public string result { get; set; } = "";
    public string success { get; set; } = "";
}

/// <summary>A note of the service.</summary>
public sealed class Todo : Record
{
    public string id { get; set; } = "";
    public string title { get; set; } = "";
    public string data { get; set; } = "";
}

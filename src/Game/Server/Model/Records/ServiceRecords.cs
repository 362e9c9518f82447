/*
 * Holds small records about the service: its state, downloads, reported messages, play without a
 * server, answers to reports and notes. They have no logic of their own; their properties are
 * texts that start empty and are assigned through Set. Numbers and times stay as texts too, so a
 * reader has to convert them and allow for an empty one.
 */
namespace ServerDatas;

/// <summary>The state of the game's service.</summary>
public sealed class GameStatus : KzmServerModelDataBase
{
    public string ok { get; set => Set(ref field, value); } = "";
    public string play { get; set => Set(ref field, value); } = "";
}

/// <summary>A file to download.</summary>
public sealed class GameRsc : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string url { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// Nothing here compares this with the downloaded file; that is up to whoever fetches it.
    /// </summary>
    public string crc { get; set => Set(ref field, value); } = "";
}

/// <summary>A reported message.</summary>
public sealed class Monitor : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string c_ver { get; set => Set(ref field, value); } = "";
    public string day { get; set => Set(ref field, value); } = "";
    public string hashed_msg { get; set => Set(ref field, value); } = "";
    public string message { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// A text, so it must be converted before it is added to or compared as a number: "10" sorts
    /// before "9".
    /// </summary>
    public string count { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = "";
}

/// <summary>When the player last played without a server.</summary>
public sealed class OfflineHistory : KzmServerModelDataBase
{
    /// <summary>
    /// Empty until it is set, so an empty text has to be told apart from a time.
    /// </summary>
    public string timestamp { get; set => Set(ref field, value); } = "";
    public string status { get; set => Set(ref field, value); } = "";
}

/// <summary>The answer to a report.</summary>
public sealed class ReportResult : KzmServerModelDataBase
{
    public string result { get; set => Set(ref field, value); } = "";
    public string success { get; set => Set(ref field, value); } = "";
}

/// <summary>A note of the service.</summary>
public sealed class Todo : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string title { get; set => Set(ref field, value); } = "";
    public string data { get; set => Set(ref field, value); } = "";
}

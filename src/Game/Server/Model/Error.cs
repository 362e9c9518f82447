using KzmGameService;
using Zemvora2;

namespace ServerDatas;

/// <summary>Why a request failed. Codes of the server's stand in the table error_msgs, as do those of the transport.</summary>
public sealed class Error
{
    const string ServerFault = "1004",
        DiskFull = "1006";

    public Error() { }

    public Error(EServerErrors failure) => code = Zemvora2.ProjectExtension.ConvertToStrId(failure);

    public string code { get; set; } = "";
    public string msg { get; set; } = "";
    public string data { get; set; } = "";
    public string api { get; set; } = "";

    /// <summary>The server has answered so itself, and the request has had no effect.</summary>
    public bool IsFromServer => !Enum.IsDefined((EServerErrors)code.ToInt());

    /// <summary>The server can keep nothing until there is room again.</summary>
    public bool IsDiskFull => code == DiskFull;

    /// <summary>The server says no, and would say so again. A fault of its own or a full disk is no refusal.</summary>
    public bool IsRefusal => IsFromServer && code != ServerFault && !IsDiskFull;

    /// <summary>The request has gone out and may have taken effect.</summary>
    public bool IsInDoubt { get; set; }

    public void DecodeFromJson(JsonNode node)
    {
        string Read(string key, string present) => node.TryGet(key, out var value) ? value.Value : present;

        code = Read(nameof(code), code);
        msg = Read(nameof(msg), msg);
        data = Read(nameof(data), data);
        api = Read(nameof(api), api);
    }
}

namespace ServerDatas;

/// <summary>Why a request failed. Codes of the server's stand in the table error_msgs, as do those of the transport.</summary>
public sealed record Error(string code, string msg = "", string data = "", string api = "")
{
    /// <summary>No answer, or one of the network's.</summary>
    public const string NETWORK_ERROR = "-9999";

    /// <summary>An answer that makes no sense.</summary>
    public const string DAMAGED_ANSWER = "-8888";

    /// <summary>The server has read the request and says no; the same request again would hear the same.</summary>
    public bool IsRefusal => code is not (NETWORK_ERROR or DAMAGED_ANSWER);

    public static Error From(JsonNode node) =>
        new(node["code"].Value, node["msg"].Value, node["data"].Value, node["api"].Value);
}

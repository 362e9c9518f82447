namespace KzmGameService;

/// <summary>The tables, as the requests see them.</summary>
public interface IServerStatic
{
    /// <summary>Takes over the tables that an answer has brought.</summary>
    void Parse(JsonNode? tables);

    /// <summary>May give a call another address.</summary>
    void GetServerUrl(string api, ref string url);

    /// <summary>What an error means to the player, if the tables have a word on it.</summary>
    ServerDatas.ErrorMsgs? GetErrorMsgs(ServerDatas.Error error);
}

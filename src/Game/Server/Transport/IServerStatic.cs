namespace KzmGameService;

/// <summary>The tables, as the requests see them.</summary>
public interface IServerStatic
{
    /// <summary>Takes over the tables that an answer has brought.</summary>
    void Parse(JsonNode tables);
}

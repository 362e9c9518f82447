namespace GameServer;

/// <summary>A plain web request, from the network or from the game in the same process. The path has no leading "/".</summary>
sealed record WebRequest(
    string Method,
    string Path,
    Dictionary<string, string> Query,
    IReadOnlyDictionary<string, string> Headers,
    byte[] Body
);

/// <summary>
/// What a web route gets. The call has the query as its arguments, the tables, the players and the time; it names no player
/// until the route sets one.
/// </summary>
sealed record WebCall(WebRequest Request, Call Call);

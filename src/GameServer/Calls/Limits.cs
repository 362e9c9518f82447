namespace GameServer;

/// <summary>Sizes far above what a game sends. Requests are served in turn, so one without bounds would hold up all players.</summary>
static class Limits
{
    public const int FormBytes = 1 << 20;
    public const int BatchEntries = 100;

    /// <summary>Of a list, or a JSON object, in an argument.</summary>
    public const int ListEntries = 1000;

    /// <summary>The client tells all friends of the platform in one list.</summary>
    public const int Friends = ListEntries;

    /// <summary>Characters of all that is kept of one player.</summary>
    public const int PlayerLength = 1 << 20;

    public static void Check(int count, int limit, string what)
    {
        if (count > limit)
            throw new Refusal(ErrorCode.BadRequest, $"{what}: {count} is more than {limit}");
    }
}

namespace GameServer;

/// <summary>When a run of an event starts, stops play and ends: for tests and tools that move the clock there.</summary>
public sealed record EventTimes(DateTimeOffset Start, DateTimeOffset RewardAt, DateTimeOffset End)
{
    internal static EventTimes Of(EventRun run) =>
        new(
            DateTimeOffset.FromUnixTimeMilliseconds(run.Start),
            DateTimeOffset.FromUnixTimeMilliseconds(run.RewardAt),
            DateTimeOffset.FromUnixTimeMilliseconds(run.End)
        );
}

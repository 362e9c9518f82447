/*
 * Hands an event to its receiver as a name with text parameters.
 */
namespace Zemvora2;

/// <summary>Where analytics events go.</summary>
public interface IAnalyticsClient
{
    void LogEvent(string name, IEnumerable<AnalyticsParameter> parameters);
}

public sealed record AnalyticsParameter(string Name, string Value);

namespace Zemvora2;

/// <summary>What a player gains who has cleared the whole island.</summary>
public static class IslandStageAllClearAssistant
{
    /// <summary>Percent of the score that the end bonus adds.</summary>
    public static float GetBonusScorePercent() => 0;
}

namespace Zemvora2.ClientDatas;

/// <summary>A stage as the player has it: the mission of its table row and the player's best.</summary>
public sealed class Stage
{
    public int Score { get; set; }
    public int StarCount { get; set; }
    /// <summary>-1 when the table has none.</summary>
    public int MissionId { get; set; } = -1;
    public int MissionCount { get; set; } = -1;
    /// <summary>Separated by colons, as their counts.</summary>
    public string SubMissionIds { get; set; } = "";
    public string SubMissionCounts { get; set; } = "";
    /// <summary>Three scores, separated by commas.</summary>
    public string StarScores { get; set; } = "";
    /// <summary>-1 when the table has none.</summary>
    public int Turn { get; set; } = -1;
    public bool IsQepStage { get; set; }
    public int GetQepReplaceBlockType() => 0;
}

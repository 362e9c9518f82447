namespace ServerStatics;

/// <summary>A stage of either world, as the game reads it.</summary>
public interface IStage
{
    int Id { get; }
    int StageId { get; }
    int MissionId { get; }
    int MissionCount { get; }
    int DetailMessage { get; }
    int Turn { get; }
    string SubMissionIds { get; }
    string SubMissionCounts { get; }
    string ReplaceBlock { get; }
    string DisableItems { get; }
    string StarScores { get; }
    string Star3Reward { get; }
}

/// <summary>A stage of a world. Both worlds have a table of them.</summary>
public abstract class StageRow : Row, IStage
{
    public int stage_id { get; init; } // its number in the world
    public int mission_id { get; init; } // 0 or less: none
    public int mission_count { get; init; }
    public string sub_mission_ids { get; init; } = ""; // separated by commas, as their counts
    public string sub_mission_counts { get; init; } = "";
    public int detail_message { get; init; } // the tooltip; 0 marks a tutorial stage, an item's sub id recommends it
    public int turn { get; init; }
    public string star_score { get; init; } = ""; // three scores, separated by commas
    public string replace_block { get; init; } = ""; // a block type and a mark, "1:13"
    public string disable_items { get; init; } = ""; // "all", or sub ids separated by commas
    public string star3_reward { get; init; } = "";
    public string etc { get; init; } = ""; // a JSON object

    public int Id => id;
    public int StageId => stage_id;
    public int MissionId => mission_id;
    public int MissionCount => mission_count;
    public int DetailMessage => detail_message;
    public int Turn => turn;
    public string SubMissionIds => sub_mission_ids;
    public string SubMissionCounts => sub_mission_counts;
    public string ReplaceBlock => replace_block;
    public string DisableItems => disable_items;
    public string StarScores => star_score;
    public string Star3Reward => star3_reward;
}

/// <summary>A stage of the island.</summary>
public sealed class StageS1 : StageRow;

/// <summary>A stage of space.</summary>
public sealed class StageS2 : StageRow;

namespace Zemvora2;

/// <summary>What wins a stage, and the scores of its three stars.</summary>
public sealed class GoalPatternInfo
{
    public int gMainType = (int)EMainGoalType.GOAL_SCORE;
    public int gGoalCount = 1;
    public int gScore_Star1 = 100000,
        gScore_Star2 = 200000,
        gScore_Star3 = 300000;
    public int gSubMission1,
        gSubCount1;
    public int gSubMission2,
        gSubCount2;
    public int gSubMission3,
        gSubCount3;

    public EMainGoalType MainGoal => (EMainGoalType)gMainType;

    /// <summary>The three slots in order; an unused one has no count.</summary>
    public IEnumerable<(ESubGoalType Goal, int Count)> SubMissions =>
        [
            ((ESubGoalType)gSubMission1, gSubCount1),
            ((ESubGoalType)gSubMission2, gSubCount2),
            ((ESubGoalType)gSubMission3, gSubCount3),
        ];

    public void BindLegacyData(JsonNode node)
    {
        int Read(string key) => node[key].Value.ToInt();

        gMainType = Read("type");
        gGoalCount = Read("goalCount");
        (gSubMission1, gSubCount1) = (Read("blockMission1"), Read("blockCount1"));
        (gSubMission2, gSubCount2) = (Read("blockMission2"), Read("blockCount2"));
        (gSubMission3, gSubCount3) = (Read("blockMission3"), Read("blockCount3"));
        (gScore_Star1, gScore_Star2, gScore_Star3) = (Read("score1"), Read("score2"), Read("score3"));
    }

    public int GetStarCount(int score) =>
        score >= gScore_Star3 ? 3
        : score >= gScore_Star2 ? 2
        : score >= gScore_Star1 ? 1
        : 0;

    public bool IsGemstoneMission() => HasBlockGoal(ESubGoalType.SUB_GOAL_GEMSTONE);

    public bool IsSpaceShipMission() => HasBlockGoal(ESubGoalType.SUB_GOAL_SPACESHIP);

    bool HasBlockGoal(ESubGoalType goal) =>
        MainGoal == EMainGoalType.GOAL_BLOCK && SubMissions.Any(sub => sub.Goal == goal);

    public bool HasSubMission() => IsSubMission(MainGoal);

    /// <summary>Whether a stage with this main goal is won by up to three counts of their own.</summary>
    public static bool IsSubMission(EMainGoalType goal) =>
        goal is EMainGoalType.GOAL_BLOCK or EMainGoalType.GOAL_STEEL_BLOCK;
}

/// <summary>How many carrots of each size the floor hides.</summary>
public sealed class HiddenCarrotInfo
{
    public Dictionary<EBoardType, int> Counts { get; } = [];

    public void BindLegacyData(JsonNode node)
    {
        foreach (var entry in node["hidden"].Items)
            if (entry.Has("type"))
                Counts[(EBoardType)entry["type"].Value.ToInt()] = entry["value"].Value.ToInt();
    }
}

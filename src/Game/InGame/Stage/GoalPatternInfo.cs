/*
 * Holds a stage's main goal, up to three sub-goals with their counts, and the star thresholds. It
 * is filled from one of two record shapes: a flat one, or a converted one that nests the goal and
 * the scores in separate nodes. Both go through the same two readers, and export writes the flat
 * shape. The remaining methods answer questions about the loaded goal and turn a score into stars.
 */
namespace Zemvora2;

/// <summary>What wins a stage, and the scores of its three stars.</summary>
public sealed class GoalPatternInfo
{
    /// <summary>
    /// These defaults describe a plain score stage and hold until a record is bound, which
    /// overwrites all of the fields.
    /// </summary>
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

    /// <summary>
    /// An unchecked cast: a number without a named goal passes through and simply matches none of
    /// the comparisons below.
    /// </summary>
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
        ReadMission(node);
        ReadScores(node, "score");
    }

    /// <summary>Reads the goal of a converted record.</summary>
    public void Bind(JsonNode node)
    {
        // Mission fields have the same names in both shapes; only the node that holds them
        // differs.
        ReadMission(node["mission_info"]);
        ReadScores(node["scores"], "step");
    }

    void ReadMission(JsonNode node)
    {
        (gMainType, gGoalCount) = (node.IntOf("type"), node.IntOf("goalCount"));
        (gSubMission1, gSubCount1) = (node.IntOf("blockMission1"), node.IntOf("blockCount1"));
        (gSubMission2, gSubCount2) = (node.IntOf("blockMission2"), node.IntOf("blockCount2"));
        (gSubMission3, gSubCount3) = (node.IntOf("blockMission3"), node.IntOf("blockCount3"));
    }

    /// <summary>
    /// The key is the prefix of the three names: "step" reads step1, step2 and step3, while "score"
    /// reads score1 to score3.
    /// </summary>
    void ReadScores(JsonNode node, string key)
    {
        gScore_Star1 = node.IntOf($"{key}1");
        gScore_Star2 = node.IntOf($"{key}2");
        gScore_Star3 = node.IntOf($"{key}3");
    }

    public JsonNode Export()
    {
        var json = StageJson.Holding("id", "0");
        json.SetText("type", gMainType);
        json.SetText("goalCount", gGoalCount);
        // Index counts from 0 and the stored names from 1, so slot 0 becomes blockMission1 and
        // blockCount1.
        foreach (var (slot, sub) in SubMissions.Index())
        {
            json.SetText($"blockMission{slot + 1}", (int)sub.Goal);
            json.SetText($"blockCount{slot + 1}", sub.Count);
        }
        json.SetText("score1", gScore_Star1);
        json.SetText("score2", gScore_Star2);
        json.SetText("score3", gScore_Star3);
        return json;
    }

    /// <summary>
    /// Tests the highest threshold first, so the three must rise. Reaching one exactly is enough:
    /// with the defaults, 200000 gives 2 stars and 199999 gives 1.
    /// </summary>
    public int GetStarCount(int score) =>
        score >= gScore_Star3 ? 3
        : score >= gScore_Star2 ? 2
        : score >= gScore_Star1 ? 1
        : 0;

    public bool IsGemstoneMission() => HasBlockGoal(ESubGoalType.SUB_GOAL_GEMSTONE);

    public bool IsSpaceShipMission() => HasBlockGoal(ESubGoalType.SUB_GOAL_SPACESHIP);

    /// <summary>
    /// Sub-goals matter only under the block goal; under any other main goal the slots are ignored.
    /// Only the kind is compared, not its count.
    /// </summary>
    bool HasBlockGoal(ESubGoalType goal) =>
        MainGoal == EMainGoalType.GOAL_BLOCK && SubMissions.Any(sub => sub.Goal == goal);

    public bool HasSubMission() => IsSubMission(MainGoal);

    /// <summary>Whether a stage with this main goal is won by up to three counts of their own.</summary>
    public static bool IsSubMission(EMainGoalType goal) =>
        goal is EMainGoalType.GOAL_BLOCK or EMainGoalType.GOAL_STEEL_BLOCK;
}

/*
 * Compares what a stage's goal asks for with what the stage can deliver, and throws a mistake at
 * the first contradiction. Run starts with the coloured sub-goals, then looks up the main goal in
 * Wanted and counts the matching things on the board. If there are none, it searches the rules
 * that bring things during play. After that come the count of tiles and the need for an exit. The
 * stage is only read, and mistakes point at its first "goal" rule.
 */
using Zemvora2;

namespace ContentBuilder;

/// <summary>Finds goals that can't be reached with what a stage holds.</summary>
sealed class GoalCheck(StageSource stage)
{
    /// <summary>Without one of these on the board or falling onto it, the goal can't be reached.</summary>
    static readonly Dictionary<EMainGoalType, string[]> Wanted = new()
    {
        [EMainGoalType.GOAL_ICE] = ["ice_tile"],
        [EMainGoalType.GOAL_ENERGY] = ["energy"],
        [EMainGoalType.GOAL_WOOD] = ["wood", "carpenter_minion", "carpenter_wood"],
        [EMainGoalType.GOAL_WATER] = ["water", "cloud"],
        [EMainGoalType.GOAL_KING] = ["king_minion"],
        [EMainGoalType.GOAL_QEP_MANDU] = ["wood"],
        [EMainGoalType.GOAL_RAINBOW_TILE] =
        [
            "rainbow_tirpo",
            "rainbow_vanu",
            "rainbow_solpa",
            "rainbow_ketrab",
            "rainbow_uve",
            "rainbow_wixa",
        ],
        [EMainGoalType.GOAL_SPIDER_WEB] = ["spider_web"],
        [EMainGoalType.GOAL_PADDY_FIELD] = ["ground_tile"],
        [EMainGoalType.GOAL_METEO] = ["meteolite"],
        [EMainGoalType.GOAL_CARROT] = ["carrot_1x2", "carrot_2x1", "carrot_2x3", "carrot_3x2"],
        [EMainGoalType.GOAL_SPACE_CAPSULE] = ["space_capsule"],
        [EMainGoalType.GOAL_SNOW_BALL] = ["snow_ball", "snow_man"],
        [EMainGoalType.GOAL_BORTEKI] = ["borteki", "germ"],
        [EMainGoalType.GOAL_BALLOON] = ["balloon_box"],
        [EMainGoalType.GOAL_TURTLE] = ["turtle"],
        [EMainGoalType.GOAL_BILLIARD_BALL] = ["billiard_ball"],
        [EMainGoalType.GOAL_CARPET] = ["carpet_roller"],
        [EMainGoalType.GOAL_BONFIRE] = ["bonfire"],
    };

    /// <summary>Rules through which things come onto the board during play.</summary>
    static readonly string[] BringingRules = ["spawn", "again", "turn", "blackhole"];

    public void Run()
    {
        // Colours go first: a main goal without an entry in Wanted returns just below, and its
        // sub-goals would then go unchecked.
        CheckColours();
        if (!Wanted.TryGetValue(stage.Goal, out var wanted))
            return;

        var onBoard = CountOnBoard(wanted);
        // A stage with an ice creator may start with no ice, or with less than the goal count, so
        // this excuses it from both checks.
        var makesIce = stage.Goal == EMainGoalType.GOAL_ICE && stage.Rules["ice_creator"].Any();
        if (onBoard == 0 && !makesIce && !ComesDuringPlay(wanted))
            throw Mistake($"the goal asks for {wanted[0]}, but the stage has none");

        // These two goals are measured against the number of tiles lying there, one for each cell
        // whatever its level: a goal of 15 with 12 tiles fails. Other goals pass with a single
        // source.
        var countsTiles = stage.Goal is EMainGoalType.GOAL_ICE or EMainGoalType.GOAL_RAINBOW_TILE;
        if (countsTiles && stage.GoalCount > onBoard && !makesIce)
            throw Mistake($"the goal asks for {stage.GoalCount}, but there are only {onBoard}");

        var needsExit =
            stage.Goal is EMainGoalType.GOAL_ENERGY or EMainGoalType.GOAL_WATER or EMainGoalType.GOAL_SNOW_BALL;
        if (needsExit && !stage.Rules["exit"].Any())
            throw Mistake("this goal needs a line \"exit\" with the cells where its blocks leave the board");
    }

    /// <summary>A toy that the refill doesn't bring must lie on the board often enough, or be spawned.</summary>
    void CheckColours()
    {
        foreach (var (kind, count) in stage.SubGoals)
        {
            var colour = (int)kind;
            // Colours from 1 up to the stage's own number come with the refill. With 4 colours, 5
            // and 6 are looked at; 0 ("any") and numbers past the end of Toys are passed over, the
            // latter because they would overrun the array.
            if (colour <= stage.Colours || colour >= StageKinds.Toys.Length)
                continue;
            var toy = StageKinds.Toys[colour];
            var onBoard = stage.Cells.Count(cell => cell.Block?.Code == colour);
            var isSpawned = stage.Rules["spawn"].Any(rule => rule.Words.Contains(toy));
            if (onBoard < count && !isSpawned)
                throw Mistake($"the goal asks for {toy}, which is not among the {stage.Colours} colours of the stage");
        }
    }

    /// <summary>
    /// A cell can add up to five things, and OfType drops the empty places. The kind's name is
    /// compared rather than the code, so a thing counts the same at any level.
    /// </summary>
    int CountOnBoard(string[] kinds) =>
        stage
            .Cells.SelectMany(cell => new[] { cell.Block, cell.Floor, cell.Obstacle, cell.Held, cell.Hidden })
            .OfType<StageThing>()
            .Count(thing => kinds.Contains(thing.Kind.Name));

    bool ComesDuringPlay(string[] kinds) =>
        BringingRules
            .SelectMany(rule => stage.Rules[rule])
            .SelectMany(rule => rule.Words)
            .Any(word => kinds.Contains(WithoutStrength(word)));

    /// <summary>
    /// Names in Wanted carry no level, so "wood2" has to become "wood" before it is compared.
    /// </summary>
    static string WithoutStrength(string word) => word.TrimEnd('1', '2', '3', '4', '5');

    MistakeException Mistake(string text) => stage.Rules["goal"].First().Mistake(text);
}

/*
 * Checks which block a stage's blockCreation rules choose to let in, and when a rule has to hold
 * back. Some tests ask the rules directly through blockCreationInfo, without filling a cell;
 * others empty a cell and have the engine fill it, or play a whole swap, so that the order among
 * the rules counts too. Where chance has a part, a test draws a hundred times or more and looks at
 * the kinds that turn up, not at single draws.
 */
using Zemvora2.InGame;

namespace Zemvora2.Tests;

/// <summary>Which blocks a stage lets in, and when.</summary>
public sealed class NewBlockTests
{
    static (string, JsonNode) Rules(params (string, JsonNode)[] rules) => ("blockCreation", TestStage.Object(rules));

    /// <summary>
    /// While there is energy on the board the rule gives nothing, and those five calls must not
    /// count towards the term. Once it is gone, a term of 2 gives null, null, energy, and then the
    /// same again: the count starts over after each energy given, even though none is put on the
    /// board here.
    /// </summary>
    [Theory] // how often the rule is asked in vain once the board is without energy
    [InlineData(0)]
    [InlineData(2)]
    public void Energy_comes_back_some_time_after_the_last_has_gone(int term)
    {
        using var test = new TestBoard(
            "e . . . / . . . . / . . . .",
            changes: [Rules(("creationEnergyTerm", term)), ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 3))]
        );
        var rules = test.Engine.StageData.GetStage()!.blockCreationInfo;
        for (var turn = 0; turn < 5; turn++)
            Assert.Null(rules.GetCreationDataByTerm());
        test.Board.RemoveBlock(0, isCheckMission: false);
        for (var round = 0; round < 2; round++)
        {
            for (var turn = 0; turn < term; turn++)
                Assert.Null(rules.GetCreationDataByTerm());
            Assert.Equal(EBlockType.TRIGGER_ENERGY, rules.GetCreationDataByTerm()?.Kind);
        }
    }

    /// <summary>
    /// The rule's number is a limit on how many g1 lie on the board, not a waiting time. Two g1
    /// reach a limit of 2, whereas g1 and g2 count as one.
    /// </summary>
    [Theory] // gem stones on the board, the most that the stage wants there, whether one more may come
    [InlineData("g1 . .", 2, true)]
    [InlineData("g1 g1 .", 2, false)]
    [InlineData("g1 g2 .", 2, true)] // those that have grown leave room
    [InlineData("g1 g1 g1", 0, true)] // no limit
    public void Gem_stones_come_until_there_are_enough(string board, int most, bool comes)
    {
        using var test = new TestBoard(
            board + " . / . . . . / . . . .",
            changes:
            [
                Rules(("creationGemstoneTerm", most)),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_GEMSTONE, 5))),
            ]
        );
        var rules = test.Engine.StageData.GetStage()!.blockCreationInfo;
        // A gem stone comes by chance, so one draw proves nothing. Among 200 it should turn up if
        // it is allowed, and plain blocks have to come in between in any case.
        var kinds = Enumerable.Range(0, 200).Select(_ => rules.GetCreationDataByCount()?.Kind).ToList();
        Assert.Equal(comes, kinds.Contains(EBlockType.MATCHABLE_GEMSTONE));
        Assert.Contains(EBlockType.NORMAL, kinds);
    }

    /// <summary>
    /// A rule gives its block only if the stage also has the goal that the block serves, so the gem
    /// stone rule with a spaceship goal yields nothing.
    /// </summary>
    [Theory] // a rule, what the stage asks for, and the block that comes now and then
    [InlineData("creationGemstoneTerm", ESubGoalType.SUB_GOAL_GEMSTONE, "MATCHABLE_GEMSTONE 0")]
    [InlineData("creationSpaceship1Term", ESubGoalType.SUB_GOAL_SPACESHIP, "MATCHABLE_SPACESHIP 0")]
    [InlineData("creationSpaceship2Term", ESubGoalType.SUB_GOAL_SPACESHIP, "MATCHABLE_SPACESHIP 1")] // half grown
    [InlineData("creationGemstoneTerm", ESubGoalType.SUB_GOAL_SPACESHIP, "")]
    public void Only_blocks_of_use_come_by_a_rule(string rule, ESubGoalType goal, string block)
    {
        string[] known = ["creationGemstoneTerm", "creationSpaceship1Term", "creationSpaceship2Term"];
        // The rule under test gets 3 and the others -1, which switches them off. No board is
        // needed, since the rules are asked directly.
        TestStage.Load(
            Rules([.. known.Select(key => (key, (JsonNode)(key == rule ? 3 : -1)))]),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (goal, 5)))
        );
        var rules = StageDataManager.it.GetStage()!.blockCreationInfo;
        // The pattern drops null as well as plain blocks. Distinct then leaves one entry for each
        // kind and condition value, so a second kind slipping in would show in the text.
        var blocks = Enumerable
            .Range(0, 100)
            .Select(_ => rules.GetCreationDataByCount())
            .Where(static made => made is { Kind: not EBlockType.NORMAL })
            .Select(static made => $"{made!.Kind} {made.condition_value}");
        Assert.Equal(block, string.Join(", ", blocks.Distinct()));
    }

    /// <summary>
    /// The swap of cells 1 and 9 makes three 1s in the top row, so new blocks fall in during the
    /// first turn. A rule for turn 1 replaces one of them with an ADD_TURN; a rule for turn 2 is
    /// not due yet.
    /// </summary>
    [Theory]
    [InlineData("1", 1)]
    [InlineData("2", 0)]
    public void A_turn_may_bring_one_block_of_its_own(string turn, int count)
    {
        using var stage = new PlayedStage(
            "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3",
            "6 5 1",
            Rules(("creationBlockTurn", turn), ("creationBlockType", "7"), ("creationSpecialType", "9"))
        );
        stage.Swap(1, 9);
        Assert.Equal(count, stage.Engine.blockBoard!.GetBlockCount(EBlockType.ADD_TURN));
    }

    /// <summary>
    /// With QEP_BLOCK_TYPE at VANU, VANU is no longer drawn. Plain blocks come as QEP in its place,
    /// while steel leaves out both and has five colours left.
    /// </summary>
    [Theory] // a kind of block, and the colours in which it comes where ghosts take the place of the second
    [InlineData(EBlockType.NORMAL, "TIRPO SOLPA KETRAB UVE WIXA QEP")]
    [InlineData(EBlockType.STEEL_BLOCK_NORMAL, "TIRPO SOLPA KETRAB UVE WIXA")]
    public void Ghosts_take_the_place_of_a_colour_but_are_never_of_steel(EBlockType kind, string colours)
    {
        using var test = new TestBoard("1 2 . . / . . . . / . . . .");
        GameInfo.QEP_BLOCK_TYPE = ECharacterType.VANU;
        var drawn = Enumerable
            .Range(0, 200)
            .Select(_ => test.Board.DecideCharacterType(new(0, kind, ECharacterType.RANDOM)));
        Assert.Equal(colours, string.Join(' ', drawn.Distinct().Order()));
    }

    /// <summary>
    /// The rules are asked in the order turn, point, energy. The turn's block and the energy come
    /// once, and the second block is then NORMAL; the point goes on through its list, with colour 1
    /// first and colour 2 next.
    /// </summary>
    [Theory] // the stage's rules, and the first two blocks that fall in during a turn
    [InlineData("turn point energy", "ADD_TURN NORMAL")]
    [InlineData("point energy", "NORMAL1 NORMAL2")]
    [InlineData("plain energy", "TRIGGER_ENERGY NORMAL")] // a point that asks for nothing leaves the choice to the others
    [InlineData("energy", "TRIGGER_ENERGY NORMAL")]
    public void The_first_rule_that_has_a_block_gives_it_and_some_only_once_in_a_turn(string rules, string blocks)
    {
        Dictionary<string, (string, JsonNode)[]> known = new()
        {
            ["turn"] = [("creationBlockTurn", "0"), ("creationBlockType", "7"), ("creationSpecialType", "9")],
            ["plain"] = [("creationBlockPosition", "-1")],
            ["point"] =
            [
                ("creationBlockPosition", "-1"),
                ("blockIndexByPos", "101"),
                ("pos101_num", "0,1"),
                ("pos101_type", "1,2"),
                ("pos101_state", "0,0"),
                ("pos101_count", "0,0"),
            ],
            ["energy"] = [("creationEnergyTerm", 0)],
        };
        using var test = new TestBoard(
            "1 . . / . . .",
            changes:
            [
                Rules([.. rules.Split(' ').SelectMany(rule => known[rule])]),
                ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 3)),
            ]
        );
        // This step is run once, ahead of both blocks, so that they count as falling in during the
        // same turn.
        test.Board.SlidingExistBlockData_Step1ByVertical();
        List<string> made = [];
        for (var i = 0; i < 2; i++)
        {
            // Cell 0 is emptied each time so that there is room for a new block. This also takes
            // away the energy just made, so it is not its presence that keeps a second one from
            // coming.
            test.Board.RemoveBlock(0, isCheckMission: false);
            test.Engine.MakeNewBlock([0]);
            var block = test.Board.GetBlock(0)!;
            // The colour is written only where the point rule comes first, as its list fixes the
            // colour there.
            var isGiven = rules.StartsWith("point") && block.Type == EBlockType.NORMAL;
            made.Add($"{block.Type}{(isGiven ? (int)block.CharacterType : "")}");
        }
        Assert.Equal(blocks, string.Join(' ', made));
        Assert.Equal(made.Contains("TRIGGER_ENERGY") ? "create_energy" : "", test.Sounds);
    }

    /// <summary>
    /// The turn rule is due at once, as its turn is 0 and no swap has been made. So a plain block
    /// in the second case can only be due to isMissionComplete.
    /// </summary>
    [Theory]
    [InlineData(false, EBlockType.ADD_TURN)]
    [InlineData(true, EBlockType.NORMAL)]
    public void Once_the_goal_is_met_only_plain_blocks_come(bool isMet, EBlockType kind)
    {
        using var test = new TestBoard(
            "1 . . / . . .",
            changes: Rules(("creationBlockTurn", "0"), ("creationBlockType", "7"), ("creationSpecialType", "9"))
        );
        test.Engine.gameFlowController!.isMissionComplete = isMet;
        test.Board.SlidingExistBlockData_Step1ByVertical();
        test.Board.RemoveBlock(0, isCheckMission: false);
        Assert.Equal(-1, test.Engine.MakeNewBlock([0]));
        Assert.Equal(kind, test.Board.GetBlock(0)!.Type);
    }
}

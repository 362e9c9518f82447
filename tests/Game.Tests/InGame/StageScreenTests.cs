/*
 * Plays small stages through their real bars, popups and input, and checks what the player sees
 * and which result is reported. The constructor opens the content and sets the main camera before
 * it builds a PlayedStage, and Dispose undoes this in reverse. Tests that need another goal
 * dispose of that stage first and build their own, since counts and score live in the static
 * GameInfo. Most set a GameInfo value, let frames run and then read the view; those that need open
 * play go through OpenPlay first.
 */
using static Zemvora2.GameResult;

namespace Zemvora2.Tests;

/// <summary>A stage as a player has it: with its bars and popups, played by touches.</summary>
public sealed class StageScreenTests : GameTest
{
    /// <summary>
    /// Three rows of five, but cells count eight to a row, so the second row starts at cell 8.
    /// Swapping 1 with 9 lines up three 1s in the top row; swapping 0 with 1 matches nothing.
    /// Several tests rest on these two moves.
    /// </summary>
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

    readonly PlayedStage _stage;

    public StageScreenTests()
    {
        GalleryScene.OpenContent();
        Camera.Main = new SceneObject("Camera") { Position2 = EConfig.Screen.CENTER_POS }.Add(new Camera());
        _stage = new(
            Board,
            "6 5 1",
            ("limit", 2),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 3)))
        );
    }

    public override void Dispose()
    {
        // Some tests have already disposed of this stage, so PlayedStage.Dispose has to bear a
        // second call. The camera's object is reached through Camera.Main and must be destroyed
        // before that is cleared.
        _stage.Dispose();
        Camera.Main!.Object.Destroy();
        Camera.Main = null;
        base.Dispose();
    }

    /// <summary>
    /// Goes through the main camera, so it works only between the constructor and Dispose.
    /// </summary>
    static Vector2 PlaceOf(int cell) => Camera.Main!.ToFrame(Coordinate.ToPosition(cell));

    void OpenPlay() => OpenPlay(_stage);

    /// <summary>
    /// Takes the stage from its goal notice through the countdown to open play. The board must stay
    /// locked during the countdown and no popup may be left over it, or later touches would miss
    /// the blocks.
    /// </summary>
    static void OpenPlay(PlayedStage stage)
    {
        Opened<PopupMissionNotice>();
        Input.Click(PlaceOf(1)); // anywhere
        Assert.True(App.RunUntil(() => Popups.topPopup is PopupReadyGo, 1), "Nobody counts the player in");
        Assert.False(stage.Engine.IS_TOUCHABLE);
        Assert.True(App.RunUntil(() => stage.Engine.IS_TOUCHABLE, 3), "Play did not open");
        Assert.False(Popups.IsShowing(), "Something hides the board");
    }

    /// <summary>What the bar over the board says.</summary>
    string[] Bar() =>
        [
            .. _stage
                .Engine.gameManager!.inGameTopUI!.Object.AllInChildren<Label>()
                .Where(static text => text.Object.IsActive)
                .Select(static text => text.Text),
        ];

    [Fact]
    public void A_stage_leads_from_its_goal_over_a_dragged_block_to_the_result()
    {
        OpenPlay();
        // Moves, goal and score, in the order the labels hang in the tree.
        Assert.Equal(["2", "x3", "0"], Bar());

        // Down and move each get a frame of their own, so that the engine sees a drag. The swap
        // must start while the finger is still down, hence the check before Up.
        Input.Down(PlaceOf(1));
        App.Step();
        Input.Move(PlaceOf(9));
        App.Step();
        Assert.True(_stage.Engine.IS_SWAPING, "The drag is not answered in the next frame");
        Input.Up(PlaceOf(9));

        // The one match clears three blocks and so meets the goal of 3 with one of two moves left,
        // which starts the bonus.
        var heard = SoundsOf(() =>
            Assert.True(App.RunUntil(() => _stage.Engine.IsLastBlivRunning, 20), "The bonus did not begin")
        );
        Assert.Contains("mission_success", heard);
        Assert.True(App.RunUntil(() => _stage.Result is not null, 30), "The stage did not end");
        // The goal's label is no longer active by now, which leaves only two texts.
        Assert.Equal(["0", GameInfo.INDEX_SCORE.ToString("#,##0")], Bar());
        Assert.Equal((int)EStageClearType.Clear_First, _stage.Result!.Get(EKey.ClearType, -1));
        Assert.Equal(1, _stage.Result.Get(EKey.RemainingTurn, -1)); // the bonus has spent it, yet events count it
    }

    [Theory] // moves left, whether the number is red, whether the bar cautions
    [InlineData(11, false, false)]
    [InlineData(10, true, false)]
    [InlineData(6, true, false)]
    [InlineData(5, true, true)]
    public void The_bar_tells_when_moves_run_short(int moves, bool isRed, bool isCautioned)
    {
        // The stage starts with 2 moves, already below both limits. Going up to 20 and refreshing
        // first clears the warning, so that the drop to the tested number is what sets it.
        var bar = _stage.Engine.gameManager!.inGameTopUI!;
        GameInfo.INDEX_REMAIN_TURN = 20;
        App.Step();
        bar.RefreshTurn5Warning();
        GameInfo.INDEX_REMAIN_TURN = moves;
        App.Step();
        Assert.Equal((isRed, isCautioned), (bar.TXT_txtMoves[1].Object.IsActive, bar.ABC_cautionClip.Object.IsActive));

        // Only the case of 5 has a caution to lose here; it must go although the number of moves
        // has not changed.
        _stage.Engine.gameFlowController!.isMissionComplete = true; // the bonus takes the rest
        App.Step();
        Assert.False(bar.ABC_cautionClip.Object.IsActive);
    }

    /// <summary>
    /// The stage's stars lie at 1000, 2000 and 3000 points, and a star counts from exactly its
    /// score on. The engine's count and the sprites in the bar are worked out apart and must agree.
    /// </summary>
    [Theory]
    [InlineData(999, 0)]
    [InlineData(1000, 1)]
    [InlineData(2000, 2)]
    [InlineData(2999, 2)]
    [InlineData(3000, 3)]
    public void Stars_are_earned_at_their_scores(int score, int stars)
    {
        var bar = _stage.Engine.gameManager!.inGameTopUI!;
        GameInfo.INDEX_SCORE = score;
        App.Step();
        Assert.Equal(
            (stars, stars),
            (_stage.Engine.GetCurrStarCount(), bar.IMG_star.Count(static star => star.Sprite!.Name == "hud_star"))
        );
    }

    /// <summary>
    /// The full width of 544 stands for 3600 points, 1.2 times the third star's score. So 1000
    /// points fill 544 / 3.6, about 151, and 9000 stops at the full width.
    /// </summary>
    [Theory] // the score, and how much of the gauge it fills
    [InlineData(1000, 1 / 3.6)]
    [InlineData(2000, 2 / 3.6)]
    [InlineData(3000, 3 / 3.6)]
    [InlineData(9000, 1)]
    public void The_gauge_passes_each_star_as_it_is_earned(int score, double share)
    {
        var bar = _stage.Engine.gameManager!.inGameTopUI!;
        GameInfo.INDEX_SCORE = score;
        // Gives the gauge time to reach its new width before it is measured.
        Pass(1);
        var filled = bar.IMG_gauge.Object.Rect!.Width;
        Assert.Equal(544 * share, filled, tolerance: 1);
        // Ties the drawing to the rule: the fill must have reached as many stars as are earned.
        // The integer division gives 2000 / 1000 = 2, and the cap keeps 9000 at 3.
        Assert.Equal(Math.Min(score / 1000, 3), bar.IMG_star.Count(star => star.Object.Rect!.Anchored.X <= filled));
    }

    [Fact]
    public void Who_hesitates_is_shown_a_move_until_the_next_one_begins()
    {
        // The flag is static, so the finally block must restore it even when an assertion fails,
        // or later tests would run with it off.
        App.IsHeadless = false;
        try
        {
            OpenPlay();
            Assert.Empty(Marks());
            Pass(3.2);
            // Cells 0, 2 and 9 hold the three 1s that a swap of 1 and 9 would join.
            Assert.Equal(((int[])[0, 2, 9]).Select(static cell => Coordinate.ToPosition(cell)), Marks());
            // This swap matches nothing, yet it is accepted as a move, and the marks must go at
            // once, without another frame.
            Assert.True(_stage.Engine.TrySwap(0, 1));
            Assert.Empty(Marks());

            // Without a match to make, two specials side by side are a move.
            _stage.Engine.blockBoard!.SetBlockMap(9, ECharacterType.WIXA);
            foreach (var cell in (int[])[3, 4])
                _stage.Engine.ChangeBlockType(cell, EBlockType.SPECIAL_BLIV_CIRCLE);
            // Changing 9 took the third 1 away, so the search has to be run again on the altered
            // board before the wait.
            Assert.True(_stage.Engine.blockBoard.FindHintBlocks(isForInit: false));
            Pass(4);
            Assert.Equal(((int[])[3, 4]).Select(static cell => Coordinate.ToPosition(cell)), Marks());
        }
        finally
        {
            App.IsHeadless = true;
        }

        // Reads the active marks from top to bottom and left to right, so the order in which they
        // were made does not matter.
        List<Vector2> Marks() =>
            [
                .. _stage
                    .Engine.gameEffector.Object.Children.Where(static mark =>
                        mark is { Name: "hint_effect", IsActive: true }
                    )
                    .Select(static mark => mark.Position2)
                    .OrderByDescending(static place => place.Y)
                    .ThenBy(static place => place.X),
            ];
    }

    [Fact]
    public void Who_leaves_is_asked_first()
    {
        OpenPlay();
        // Closing the question leads back to the pause popup, not to the board, and gives no
        // result. Only the second question, answered with exit, ends the stage as Out.
        Press(_stage.Engine.gameManager!.inGameTopUI!, "BTN_btnPause");
        Press(Opened<PopupGamePause>(), "BTN_btnExit");
        Press(Opened<PopupGameExit>(), "BTN_btnClose");
        Press(Opened<PopupGamePause>(), "BTN_btnExit");
        Assert.Null(_stage.Result);

        Press(Opened<PopupGameExit>(), "BTN_btnExit");

        Assert.Equal((int)EStageClearType.Out, _stage.Result!.Get(EKey.ClearType, -1));
    }

    /// <summary>
    /// Frame 0 marks a star score that is reached and frame 1 one that is missed, so 999 and 1000
    /// lie on either side of the limit.
    /// </summary>
    [Theory] // the score, of 1000 for the first star, and the frame of its mark
    [InlineData(PopupGameExit.EState.EXIT, "POPUP_GAME_EXIT_HEART", 999, 1)]
    [InlineData(PopupGameExit.EState.RESTART, "POPUP_GAME_RESTART_HEART", 1000, 0)]
    public void Who_leaves_sees_what_is_reached_and_what_is_left(
        PopupGameExit.EState way,
        string price,
        int score,
        int mark
    )
    {
        _stage.Dispose();
        var goal = TestStage.Goal(
            (int)EMainGoalType.GOAL_BLOCK,
            0,
            (ESubGoalType.SUB_GOAL_TIRPO, 3),
            (ESubGoalType.SUB_GOAL_VANU, 4),
            (ESubGoalType.SUB_GOAL_UVE, 5)
        );
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", goal));
        GameInfo.INDEX_SCORE = score;
        // An overfilled goal must read as "x 0", never as a negative number.
        GameInfo.SUB_MISSION_REMAIN_COUNT_1 = -1; // more than was asked for
        Popups.Show<PopupGameExit>(popup => popup.SetInfo(way, stage.Engine.gameManager!));
        var question = Opened<PopupGameExit>();
        Assert.Contains(price.Locale(), TextOf(question));
        Assert.Equal(mark, question.CLS_InGameScoreInfo.ABC_toggle.currentLabel);
        Assert.Equal("x 0 | x 4 | x 5", TextOf(question.CLS_InGameMissionInfo._goals));
    }

    [Fact]
    public void A_goal_is_told_whole_before_play_and_by_what_is_left_to_who_leaves()
    {
        _stage.Dispose();
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 10)));
        // The notice shows the whole amount without a space, "x10"; the exit popup writes what is
        // left with one, "x 7".
        Assert.Equal("x10", TextOf(Opened<PopupMissionNotice>()._goals));
        OpenPlay(stage);
        GameInfo.MAIN_MISSION_REMAIN_COUNT = 7;
        Press(stage.Engine.gameManager!.inGameTopUI!, "BTN_btnPause");
        Press(Opened<PopupGamePause>(), "BTN_btnExit");
        Assert.Equal("x 7", TextOf(Opened<PopupGameExit>().CLS_InGameMissionInfo._goals));
    }

    [Fact]
    public void The_buttons_around_the_board_wait_until_it_rests()
    {
        OpenPlay();
        var manager = _stage.Engine.gameManager!;
        var (pause, shuffle) = (manager.inGameTopUI!, manager.inGameExtraItemUI!);
        Assert.True(_stage.Engine.TrySwap(0, 1)); // which goes back
        // While the swap runs, both clicks must come to nothing: no popup opens and item5 stays
        // interactable. Once the board rests, the same click on pause works.
        Press(pause, "BTN_btnPause");
        Press(shuffle, "BTN_item5");
        Pass(0.2);
        Assert.Equal((null, true), (Popups.topPopup, shuffle.BTN_item5.IsInteractable));
        Until(() => !_stage.Engine.IS_RUNNING);
        Press(pause, "BTN_btnPause");
        Opened<PopupGamePause>();
    }

    [Theory] // of ten, how many are left, and how far the icon is filled
    [InlineData(10, 0)]
    [InlineData(5, 0.5)]
    [InlineData(0, 1)]
    public void The_goal_of_energy_fills_up(int left, double share)
    {
        _stage.Dispose();
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", TestStage.Goal((int)EMainGoalType.GOAL_ENERGY, 10)));
        GameInfo.MAIN_MISSION_REMAIN_COUNT = left;
        App.Step();
        var icon = stage.Engine.gameManager!.inGameTopUI!.ABC_energy_missionIcon;
        Assert.True(icon.IsActiveAndEnabled);
        // The icon has a fixed number of frames, so a share of 0.5 may fall between two of them;
        // the tolerance allows for that.
        Assert.Equal(share, (double)icon.currentLabel / (icon.abcSprites.Length - 1), tolerance: 0.06);
    }

    [Fact]
    public void The_bar_counts_each_partial_goal_in_its_place_and_ticks_it_off()
    {
        // Read before the stage is disposed of, to compare the scale for one goal with that for
        // several.
        var sizeOfSingle = _stage.Engine.gameManager!.inGameTopUI!.OBJ_subMissionClip.Scale.X;
        _stage.Dispose();
        var goal = TestStage.Goal(
            (int)EMainGoalType.GOAL_BLOCK,
            0,
            (ESubGoalType.SUB_GOAL_TIRPO, 3),
            (ESubGoalType.SUB_GOAL_NONE, 0),
            (ESubGoalType.SUB_GOAL_UVE, 5)
        );
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", goal));
        var bar = stage.Engine.gameManager!.inGameTopUI!;
        App.Step();
        Assert.Equal([true, false, true], bar.OBJ_subMission.Select(static part => part.IsActive));
        Assert.True(sizeOfSingle > bar.OBJ_subMissionClip.Scale.X);
        Assert.Equal(bar.ABC_subMissionIcon3.Object.WorldPosition2, bar.GetSubIconPos(3));
        Assert.Equal(("x3", "x5"), (bar.TXT_subMissionCount1.Text, bar.TXT_subMissionCount3.Text));

        // A goal at 0 swaps its number for the tick, while one at 1 keeps its number and gets no
        // tick.
        GameInfo.SUB_MISSION_REMAIN_COUNT_1 = 0;
        GameInfo.SUB_MISSION_REMAIN_COUNT_3 = 1;
        App.Step();
        Assert.Equal(
            (true, false, false),
            (
                bar.IMG_subMissionComplete1.Object.IsActive,
                bar.TXT_subMissionCount1.Object.IsActive,
                bar.IMG_subMissionComplete3.Object.IsActive
            )
        );
        Assert.Equal("x1", bar.TXT_subMissionCount3.Text);
    }

    [Fact]
    public void A_goal_of_points_is_told_as_the_score_of_the_first_star()
    {
        _stage.Dispose();
        // The goal itself carries 0; the 1,000 in the text has to come from the first star's
        // score.
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", TestStage.Goal((int)EMainGoalType.GOAL_SCORE, 0)));
        App.Step();
        var text = stage.Engine.gameManager!.inGameTopUI!.TXT_txtNormalMission;
        Assert.Equal((true, "STAGE_MISSION_DESC_1".Locale("1,000")), (text.IsActiveAndEnabled, text.Text));
    }

    [Theory]
    [InlineData(EMainGoalType.GOAL_KING, true)]
    [InlineData(EMainGoalType.GOAL_SCORE, false)]
    public void The_king_laughs_at_those_who_fail_to_beat_him(EMainGoalType goal, bool isHeard)
    {
        _stage.Dispose();
        // With a limit of 1, the swap of 1 and 9 is a valid match that uses up the only move and
        // leaves either goal unmet. The KING_MINION is on the board in both cases, so only the
        // kind of goal decides about the laugh.
        using var stage = new PlayedStage(
            Board,
            "6 5 1",
            ("limit", 1),
            ("goal", TestStage.Goal((int)goal, 0)),
            ("layer_obstacle", TestStage.Layer(0, (4, (int)EObstacleType.KING_MINION)))
        );
        OpenPlay(stage);
        var heard = SoundsOf(() => stage.Swap(1, 9));
        Assert.Equal((int)EStageClearType.Defeat, stage.Result!.Get(EKey.ClearType, -1));
        Assert.Equal(isHeard, heard.Contains("laugh_king_bliv"));
    }

    [Fact]
    public void Sounds_that_are_switched_off_in_a_stage_stay_off()
    {
        OpenPlay();
        var sounds = SoundManager.Instance;
        // The first visit switches the music off and the second the effects. The second popup must
        // open with the music still off, and the first change must not have muted the "ui" group.
        for (var visit = 0; visit < 2; visit++)
        {
            Press(_stage.Engine.gameManager!.inGameTopUI!, "BTN_btnPause");
            var pause = Opened<PopupGamePause>();
            Assert.Equal((visit == 0, true), (pause.TOG_BGM.IsOn, pause.TOG_SFX.IsOn));
            (visit == 0 ? pause.TOG_BGM : pause.TOG_SFX).IsOn = false;
            Assert.Equal((true, visit == 1), (sounds.GetGroupMute("bgm"), sounds.GetGroupMute("ui")));
            Press(pause, "BTN_btnContinue");
            Until(static () => Popups.HasNoPopup);
        }
    }

    [Fact]
    public void A_stage_at_rest_allocates_nothing()
    {
        OpenPlay();
        // Waiting this out keeps the hint's appearance from being counted among the frames at
        // rest.
        Pass(5); // the hint has come
        Assert.Equal(0, RestTests.BytesOfFrames());
    }

    /// <summary>
    /// Clicks the button directly, without going through Input or the camera. First throws if the
    /// view has no button of that name.
    /// </summary>
    static void Press(Behaviour view, string button) =>
        view.Object.AllInChildren<Button>().First(found => found.Name == button).Click();
}

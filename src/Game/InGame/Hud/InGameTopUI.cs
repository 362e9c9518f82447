/*
 * Shows the stage's counters by polling: OnFrame compares the values in GameInfo with the last
 * ones shown and touches texts, icons and gauge where they differ. Init comes first, since it
 * stores the manager and goal, picks the goal's layout and icon, places the stars and runs one
 * frame by hand. The goal decides which parts are switched on and which counters are read.
 * Positions and parts are also handed out, so that effects can fly to them and lessons can point
 * at them.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>The bar over the board: moves, goal, score, pause. It follows the stage's counters by itself, and effects fly to its parts.</summary>
public sealed partial class InGameTopUI : KzmUI, IFlightTargets
{
    const string Sounds = "ingame";
    const float MAX_GAUGE_WIDTH = 544;

    /// <summary>A little less than the gauge, so that its fill has passed a star that is earned.</summary>
    const float StarsWidth = 540;

    /// <summary>The gauge is full at so many times the score of three stars.</summary>
    const float MAX_SCORE_RATIO = 1.2f;
    const int FewTurns = 10,
        VeryFewTurns = 5;

    /// <summary>A single partial goal takes the place of a main goal.</summary>
    const float SingleGoalScale = 1.2f;

    /// <summary>
    /// The numbers that have an animation; each needs a label of the form "play_5_turn" in
    /// Db_plusTurn.
    /// </summary>
    static readonly int[] _plusTurns = [2, 3, 5, 7, 8, 10];

    sealed record SubMission(SceneObject Group, AbcSprites Icon, Label Count, Image Complete);

    /// <summary>
    /// Shares its index with _starScores and IMG_star, and keeps a star from being lit and heard
    /// again on later frames.
    /// </summary>
    readonly bool[] _starSoundPlayed = new bool[3];
    int[] _starScores = [0, 0, 0];
    GameManager _gameManager = null!;
    GoalPatternInfo _goalInfo = new();
    SubMission[] _subMissions = [];
    AbcSprites _goalIcon = null!;
    bool _isWarned;

    // What the texts show: they are written anew only when it changes.
    int _turns = -1,
        _score = -1,
        _count = -1;
    /// <summary>
    /// The counts shown are never below zero, so -1 differs from each of them and forces the first
    /// write.
    /// </summary>
    readonly int[] _subCounts = [-1, -1, -1];

    public Vector2 TextMove1WorldPos => TXT_txtMoves[0].Object.WorldPosition2;
    public Vector2 MissionIconPos => _goalIcon.Object.WorldPosition2;
    public Vector2 GetTurnBGPos => ABC_turnBG.Object.WorldPosition2;

    public Vector2 GetMissionUIPos() => MissionIconPos;

    // The parts that a lesson may point out.
    public SceneObject GetOBJTurn() => OBJ_turn;

    public SceneObject GetOBJMainMission() => OBJ_mainMissionClip;

    public SceneObject GetOBJSubMission() => OBJ_subMissionClip;

    /// <summary>
    /// The order counts from 1; a number outside the array throws, unlike in GetSubIcon.
    /// </summary>
    public SceneObject GetOBJSubMission(int order) => OBJ_subMission[order - 1];

    /// <summary>
    /// The order counts from 1. Other numbers give null, and so does every number before Init,
    /// while the array is still empty.
    /// </summary>
    public AbcSprites? GetSubIcon(int order) =>
        order >= 1 && order <= _subMissions.Length ? _subMissions[order - 1].Icon : null;

    /// <summary>
    /// Falls back to the main icon's place when there is no such partial goal, so an effect still
    /// has somewhere to fly.
    /// </summary>
    public Vector2 GetSubIconPos(int order) => GetSubIcon(order)?.Object.WorldPosition2 ?? MissionIconPos;

    public void Init(GameManager manager)
    {
        _gameManager = manager;
        _goalInfo = StageDataManager.it.GetGoalInfo() ?? new();
        // The default stays in force for partial goals and score goals; only a counted main goal
        // may swap it in InitMission.
        _goalIcon = ABC_missionIcons;
        _subMissions =
        [
            new(OBJ_subMission[0], ABC_subMissionIcon1, TXT_subMissionCount1, IMG_subMissionComplete1),
            new(OBJ_subMission[1], ABC_subMissionIcon2, TXT_subMissionCount2, IMG_subMissionComplete2),
            new(OBJ_subMission[2], ABC_subMissionIcon3, TXT_subMissionCount3, IMG_subMissionComplete3),
        ];
        InitMission();
        InitScoreGauge();
        // Fills texts and icons once by hand, so that Arrange lays out real contents and not empty
        // labels.
        OnFrame();
        Layout.Arrange(Object);
    }

    void InitMission()
    {
        // Three layouts exclude each other: partial goals, a score to reach, or a main goal with a
        // counter.
        if (_goalInfo.HasSubMission())
        {
            SetSubMission();
            return;
        }
        OBJ_mainMissionClip.SetActive(true);
        if (_goalInfo.MainGoal == EMainGoalType.GOAL_SCORE)
        {
            TXT_txtNormalMission.SetActive(true);
            TXT_txtNormalMission.Text = "STAGE_MISSION_DESC_1".Locale(_goalInfo.gScore_Star1.ToCommaString());
            return;
        }
        // Energy has its own icon only on the island; elsewhere it drops to the shared icons, like
        // the goals not named here.
        _goalIcon = _goalInfo.MainGoal switch
        {
            EMainGoalType.GOAL_ENERGY when GeneralDataManager.IsISLAND() => ABC_energy_missionIcon,
            EMainGoalType.GOAL_WATER => ABC_water_missionIcon,
            _ => ABC_missionIcons,
        };
        _goalIcon.SetActive(true);
        TXT_missionCount.SetActive(true);
        // In the shared icons a frame stands for a goal. The energy and water icons use their
        // frames for progress, which ShowProgressInIcon sets.
        if (_goalIcon == ABC_missionIcons)
            _goalIcon.GotoAndStop(GoalIcons.GetMissionIndex(_goalInfo.MainGoal));
        MinionGoalPicture.ShowOn(_goalIcon, _goalInfo.MainGoal);
    }

    void SetSubMission()
    {
        OBJ_subMissionClip.SetActive(true);
        foreach (var (mission, (goal, count)) in _subMissions.Zip(_goalInfo.SubMissions))
        {
            // A goal without a count is not switched on, but it keeps its index, so the counters
            // still match their groups.
            if (count <= 0)
                continue;
            mission.Group.SetActive(true);
            mission.Icon.GotoAndStop(GoalIcons.GetSubMissionIndex(_goalInfo.MainGoal, goal));
        }
        if (_gameManager.gameEngine.HasOnlyOneSubMission())
            OBJ_subMissionClip.SetScale(SingleGoalScale);
    }

    void InitScoreGauge()
    {
        _starScores = [_goalInfo.gScore_Star1, _goalInfo.gScore_Star2, _goalInfo.gScore_Star3];
        // With three stars at 60000 the full gauge is 72000: a first star at 18000 sits at a
        // quarter, 135 of 540, and the third at about 450.
        foreach (var (star, score) in IMG_star.Zip(_starScores))
            star.Object.Rect!.Anchored = new(ShareOfGauge(score) * StarsWidth, 0);
    }

    /// <summary>
    /// Without a score for three stars the share is 0, which avoids dividing by zero. Scores past
    /// the full gauge stay at 1, so the bar cannot outgrow its frame.
    /// </summary>
    float ShareOfGauge(int score) =>
        _goalInfo.gScore_Star3 <= 0 ? 0 : Math.Clamp(score / (_goalInfo.gScore_Star3 * MAX_SCORE_RATIO), 0, 1);

    // --- each frame ----------------------------------------------------------

    protected override void OnFrame()
    {
        // Once the stage is cleared or being left, the bar keeps its last values.
        if (GameEngine.IS_CLEARED || IngameExitHelper.IS_TRYING_GOTO_WORLDMAP)
            return;
        // Goes before UpdateCaution, which reads the _turns that is set here.
        UpdateTurn();
        UpdateCaution();
        UpdateMissionCount();
        UpdateScoreGauge();
    }

    void UpdateTurn()
    {
        var turns = Math.Max(GameInfo.INDEX_REMAIN_TURN, 0);
        if (turns == _turns)
            return;
        _turns = turns;
        var isFew = turns <= FewTurns;
        foreach (var (i, text) in TXT_txtMoves.Index())
        {
            // Both labels get the number, but only one is visible: the first normally, the second
            // from ten turns down.
            text.Text = $"{turns}";
            text.SetActive(i == (isFew ? 1 : 0));
            Pop(text);
        }
        ABC_turnBG.GotoAndStop(isFew ? 1 : 0);
        ABC_remainMove.GotoAndStop(isFew ? 1 : 0);
    }

    /// <summary>It ends with the met goal: the bonus uses up the moves that are left.</summary>
    void UpdateCaution()
    {
        // Above ten turns the caution is hidden; from ten to six it is left as it is, so one that
        // is running goes on if a few turns are added.
        if (_turns > FewTurns || _gameManager.gameEngine.IsWon)
        {
            ABC_cautionClip.SetActive(false);
            return;
        }
        // From five turns down it starts once. Rising above ten hides it but does not clear
        // _isWarned; only RefreshTurn5Warning lets it start again.
        if (_turns > VeryFewTurns || _isWarned)
            return;
        _isWarned = true;
        SoundManager.Instance.Play("remain_turn", Sounds);
        ABC_cautionClip.SetActive(true);
        ABC_cautionClip.GotoAndPlay(isLoop: true, isHide: false);
    }

    /// <summary>The caution comes again with the next few moves.</summary>
    public void RefreshTurn5Warning() => (_isWarned, _turns) = (false, -1);

    void UpdateMissionCount()
    {
        if (_goalInfo.MainGoal == EMainGoalType.GOAL_SCORE)
            return;
        if (_goalInfo.HasSubMission())
        {
            // Each index has its own remembered count, passed by reference so that ShowCount can
            // update it.
            for (var i = 0; i < _subMissions.Length; i++)
                ShowCount(_subMissions[i].Count, _subMissions[i].Complete, RemainOf(i), ref _subCounts[i]);
            return;
        }
        var hasChanged = ShowCount(
            TXT_missionCount,
            IMG_missionComplete,
            GameInfo.MAIN_MISSION_REMAIN_COUNT,
            ref _count
        );
        // The shared icons are left out, because another frame there would show another goal.
        if (hasChanged && _goalIcon != ABC_missionIcons)
            ShowProgressInIcon();
    }

    /// <summary>The icons of energy and water fill up, frame by frame.</summary>
    void ShowProgressInIcon()
    {
        var (total, frames) = (GameInfo.MAIN_MISSION_TOTAL_COUNT, _goalIcon.abcSprites.Length);
        // Whole-number steps: with 20 in total, 15 left and 8 frames it is 5 * 8 / 20, frame 2.
        // With none left the result would be 8, so it is held at the last frame, 7.
        _goalIcon.GotoAndStop(total <= 0 ? 0 : Math.Min((total - _count) * frames / total, frames - 1));
    }

    /// <summary>
    /// Counts from 0, unlike the order in GetSubIcon.
    /// </summary>
    static int RemainOf(int mission) =>
        mission switch
        {
            0 => GameInfo.SUB_MISSION_REMAIN_COUNT_1,
            1 => GameInfo.SUB_MISSION_REMAIN_COUNT_2,
            _ => GameInfo.SUB_MISSION_REMAIN_COUNT_3,
        };

    /// <summary>Shows what is left, or the tick; false when nothing has changed.</summary>
    static bool ShowCount(Label text, Image complete, int count, ref int shown)
    {
        // Collecting more than was asked for can push the counter below zero; it then shows as
        // met.
        count = Math.Max(count, 0);
        if (count == shown)
            return false;
        shown = count;
        text.Text = "x" + $"{count}";
        text.SetActive(count > 0);
        complete.SetActive(count == 0);
        Pop(count > 0 ? text : complete);
        return true;
    }

    /// <summary>Draws the eye to what has changed.</summary>
    static void Pop(Behaviour item)
    {
        // Ends a pop that is still running, so that two tweens do not pull at the same scale.
        Tween.KillAll(item.Object);
        item.Object.SetScale(1.3f);
        item.Object.ScaleTo(1, 0.25);
    }

    void UpdateScoreGauge()
    {
        // Takes over the score in the same step, as the gauge and the stars below read _score.
        if (GameInfo.INDEX_SCORE != _score)
            TXT_txtScore.Text = (_score = GameInfo.INDEX_SCORE).ToCommaString();
        var (bar, width) = (IMG_gauge.Object.Rect!, ShareOfGauge(_score) * MAX_GAUGE_WIDTH);
        // Covers half the remaining way each frame, from 100 towards 200 by 150 and 175, and rests
        // once it is within half a unit.
        if (Math.Abs(bar.Width - width) > 0.5f)
            bar.Width = (bar.Width + width) / 2;
        // The picture's round ends need their room.
        IMG_gauge.SetActive(bar.Width >= IMG_gauge.Sprite!.Slice.X + IMG_gauge.Sprite.Slice.Z);
        for (var i = 0; i < _starSoundPlayed.Length; i++)
        {
            // Each star is checked by itself, so one big gain can light several in the same frame.
            if (_starSoundPlayed[i] || _score < _starScores[i])
                continue;
            _starSoundPlayed[i] = true;
            SoundManager.Instance.Play("archive_gauge", "ui");
            IMG_star[i].Sprite = Assets.Sprite("hud_star");
        }
    }

    // --- buttons and effects ---------------------------------------------------

    public override void OnButtonEvent(Button button)
    {
        // Does not look at which button it was: each one that reports here opens the pause, as
        // long as the engine accepts it.
        if (_gameManager.gameEngine.AcceptsBarButtons)
            PopupManager.Instance.Show<PopupGamePause>(popup => popup.SetInfo(_gameManager));
    }

    /// <summary>Extra turns arrive; the callback comes at the end, at once for a number that has no animation.</summary>
    public void DisplayPlusTurnEffect(int turn, Action? done)
    {
        if (!_plusTurns.Contains(turn))
        {
            done?.Invoke();
            return;
        }
        SoundManager.Instance.Play("notice_plus_turn", Sounds);
        Db_plusTurn.SetActive(true);
        Db_plusTurn.GotoAndPlay(
            $"play_{turn}_turn",
            () =>
            {
                // Hidden first, so that the callback finds the effect finished and whatever it
                // starts is not hidden afterwards.
                Db_plusTurn.SetActive(false);
                done?.Invoke();
            }
        );
    }
}

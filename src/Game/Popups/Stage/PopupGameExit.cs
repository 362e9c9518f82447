/*
 * Confirms leaving or restarting a running stage. SetInfo stores the wanted state and the game
 * manager, then fills the texts, the heart warning, the score and the goals from the stage loaded
 * at that moment. OnButtonEvent acts on the stored pair, so SetInfo must run before a button can
 * be pressed.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>Asks before a stage is left or started over, and shows what would be given up.</summary>
public sealed partial class PopupGameExit : KzmPopup
{
    public enum EState
    {
        NONE = 0,
        RESTART = 1,
        EXIT = 2,
    }

    /// <summary>Frames of the marks.</summary>
    const int Met = 0,
        NotMet = 1;

    GameManager _gameManager = null!;
    EState _state;

    public void SetInfo(EState state, GameManager gameManager)
    {
        (_state, _gameManager) = (state, gameManager);
        // Every state but EXIT gets the restart wording, so the gallery's NONE shows it too.
        var what = (state == EState.EXIT ? "POPUP_GAME_EXIT_EXIT" : "POPUP_GAME_EXIT_RESTART").Locale();
        TXT_txtTitle.Text = what;
        BTN_btnExit.Get<Label>()!.Text = what;
        ABC_mainImage.GotoAndStop(gameManager.enableQepMode ? 1 : 0);
        // Only a restart outside the time of free hearts speaks of a restart's heart. With ten
        // free minutes left, or on EXIT, the other text is used.
        var takesAnother = state == EState.RESTART && FreeHearts.RemainingTime == TimeSpan.Zero;
        OBJ_heartLoss.SetActive(GameManager.HasCostHeart);
        TXT_heartLoss.Text = (takesAnother ? "POPUP_GAME_RESTART_HEART" : "POPUP_GAME_EXIT_HEART").Locale();
        // Without a goal the score and mission parts keep what the scene holds.
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
            return;
        SetScore(goal);
        SetMission(goal);
    }

    void SetScore(GoalPatternInfo goal)
    {
        var (score, least) = (GameInfo.INDEX_SCORE, goal.gScore_Star1);
        // Reaching the one-star score exactly is enough: 5,000 of 5,000 is met, 4,999 is not.
        CLS_InGameScoreInfo.ABC_toggle.GotoAndStop(score < least ? NotMet : Met);
        CLS_InGameScoreInfo.TXT_txtScore.Text = $"{score.ToCommaString()} / {least.ToCommaString()}";
    }

    void SetMission(GoalPatternInfo goal)
    {
        var info = CLS_InGameMissionInfo;
        var isScore = goal.MainGoal == EMainGoalType.GOAL_SCORE;
        info.ABC_toggle.GotoAndStop(NotMet);
        info.TXT_txtNormalMission.SetActive(isScore);
        info._goals.SetActive(!isScore);
        if (isScore)
            info.TXT_txtNormalMission.Text = "STAGE_MISSION_DESC_1".Locale(goal.gScore_Star1.ToCommaString());
        else
            info._goals.ShowRemaining(goal);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnExit)
        {
            SoundManager.Instance.StopGroup(ESoundGroup.BGM);
            SoundManager.Instance.Play(
                GameManager.GetCurrWorldType() == EWorldType.SPACE ? "stage_exit_space" : "stage_exit",
                "ui"
            );
            // NONE matches neither branch, so the sample's bare game manager is never called.
            if (_state == EState.RESTART)
                _gameManager.RestartGame();
            else if (_state == EState.EXIT)
                _gameManager.ExitGame(null, isClear: false, isUpdate: false, isCheckException: true);
        }
        // Reached by every button, which makes all but BTN_btnExit a plain cancel.
        Close();
    }

    [GallerySample]
    internal static void ShowSample()
    {
        GallerySamples.LoadStage();
        PopupManager.Instance.Show<PopupGameExit>(static popup => popup.SetInfo(EState.NONE, new GameManager()));
    }
}

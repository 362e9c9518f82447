using System.Globalization;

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

    GameManager _gameManager = null!;
    EState _state;

    public void SetInfo(EState state, GameManager gameManager)
    {
        (_state, _gameManager) = (state, gameManager);
        var what = (state == EState.EXIT ? "POPUP_GAME_EXIT_EXIT" : "POPUP_GAME_EXIT_RESTART").Locale();
        TXT_txtTitle.Text = what;
        BTN_btnExit.Get<Label>()!.Text = what;
        ABC_mainImage.GotoAndStop(GameInfo.IsQepEnable() ? 1 : 0);
        var least = StageDataManager.it.GetGoalInfo()?.gScore_Star1 ?? 0;
        ABC_score.GotoAndStop(GameInfo.INDEX_SCORE < least ? 1 : 0);
        TXT_txtScore.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{GameInfo.INDEX_SCORE:#,##0} / {least:#,##0}"
        );
        _goals.Show();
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
            if (_state == EState.RESTART)
                _gameManager.RestartGame();
            else if (_state == EState.EXIT)
                _gameManager.ExitGame(null, isClear: false, isUpdate: false, isCheckException: true);
        }
        Close();
    }
}

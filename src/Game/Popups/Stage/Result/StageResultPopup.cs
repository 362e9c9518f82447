using System.Diagnostics.CodeAnalysis;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>What the popups of a cleared and of a lost stage share: they are given a result, and answer what the map is to do next.</summary>
public abstract class StageResultPopup : KzmPopup
{
    public const string PARAM_KEY_GAMERESULT = "game_result",
        PARAM_KEY_GEICD = "geicd",
        PARAM_KEY_CLOSE_RESULT = "close_result";

    protected Season _season = null!;
    protected Stage _stage = null!;

    /// <summary>What the log says when the result is missing or is something else.</summary>
    protected abstract string ResultWarning(bool isMissing);

    protected GameResult? GetGameResultFromParam()
    {
        if (_param[PARAM_KEY_GAMERESULT] is GameResult result)
            return result;
        Warn(nameof(GetGameResultFromParam), ResultWarning(isMissing: !_param.ContainsKey(PARAM_KEY_GAMERESULT)));
        return null;
    }

    protected bool GetSeasonAndStage(
        GameResult result,
        [NotNullWhen(true)] out Season? season,
        [NotNullWhen(true)] out Stage? stage
    )
    {
        var seasonId = result.Get(GameResult.EKey.Season, 0);
        var stageId = result.Get(GameResult.EKey.StageId, 0);
        season = StageManager.Instance.GetSeason(seasonId);
        stage = season?.GetStage(stageId);
        if (season is not null && stage is not null)
            return true;
        var missing = season is null
            ? $"Season 을 찾지 못했습니다. seasonId: {seasonId}"
            : $"Stage 를 찾지 못했습니다. stageId: {stageId}";
        Warn(nameof(GetSeasonAndStage), $"해당 GameResult 의 정보로 {missing}");
        season = null;
        return false;
    }

    protected void Warn(string step, string text) => Log.Warning($"[{GetType().Name}.{step}] {text}");

    protected static string CoinsFor(EStageClearType clearType) =>
        (StageReward.GetStageRewardWithClearType(clearType)?.CoinCount ?? 0).ToString();

    protected void Retry()
    {
        SoundManager.Instance.Play(
            _season.WorldType == EWorldType.SPACE ? "stage_restart_space" : "stage_restart",
            "ui"
        );
        CloseExt(EPopupStageResult_CloseResult.Retry);
    }

    /// <summary>The first answer counts.</summary>
    protected void CloseExt(EPopupStageResult_CloseResult answer)
    {
        _param.AddSafely(PARAM_KEY_CLOSE_RESULT, answer);
        Close();
    }

    public override void Exit() => CloseExt(EPopupStageResult_CloseResult.None);

    /// <summary>The key works while the popup still grows, too.</summary>
    public override bool OnCloseBackButton()
    {
        Exit();
        return true;
    }
}

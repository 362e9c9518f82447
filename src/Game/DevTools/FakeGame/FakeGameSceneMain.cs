using System.Globalization;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2.FakeGame;

/// <summary>Clears or loses a stage by a button, or clears a row of them, and goes back to the map with the result of a played stage.</summary>
public sealed partial class FakeGameSceneMain : KzmUI
{
    public sealed record OpenParam(int SeasonId = 1, int StageId = 1);

    const double PauseSeconds = 1;

    static OpenParam s_openParam = new();

    Stage? _stage;
    Step? _running;

    public static void SetOpenParam(OpenParam openParam) => s_openParam = openParam;

    int StarCount => Math.Max(1, TOG_star.Count(static star => star.IsOn));

    protected override void OnCreate()
    {
        Get<Canvas>()!.Camera = Camera.Main;
        SimpleLoading.Reveal(seconds: 0.2f);
        _stage = StageManager.Instance.GetStage(s_openParam.SeasonId, s_openParam.StageId);
        if (_stage?.Season is not { } season)
        {
            Log.Error(
                $"[FakeGameSceneMain] Do not found Stage. season:{s_openParam.SeasonId}, stage:{s_openParam.StageId}"
            );
            return;
        }
        TXT_Stage.Text = $"{season.WorldType} {_stage.StageId}";
        TXT_Progress.Text = $"{season.CurrentStageId} / {season.MaxStageId}";
        INP_AutoClearStageId.Text = season.MaxStageId.ToString(CultureInfo.InvariantCulture);
        foreach (var star in TOG_star)
            star.SetSilently(true);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        var count = TOG_star.IndexOf(toggle) + 1;
        foreach (var (i, star) in TOG_star.Index())
            star.SetSilently(i < count);
    }

    public override void OnButtonEvent(Button button)
    {
        if (_stage is not { Season: { } season } stage || _running is { IsDone: false })
            return;
        if (button == BTN_Fail)
            GoBack(stage, EStageClearType.Defeat);
        else
            _running = Run(
                Co_Clear(
                    season,
                    stage,
                    button == BTN_AutoClear
                        ? Math.Clamp(INP_AutoClearStageId.Text.ToInt(), stage.StageId, season.MaxStageId)
                        : stage.StageId
                )
            );
    }

    /// <summary>Stops where the server refuses.</summary>
    IEnumerator Co_Clear(Season season, Stage from, int last)
    {
        var stage = from;
        for (var id = from.StageId; id <= last; id++)
        {
            stage = season.GetStage(id)!;
            TXT_Stage.Text = $"{season.WorldType} {id}";
            var result = NewResult(stage, GameResult.CompareWithBest(stage.Score, stage.StarCount, StarCount));
            var report = new StageReport(stage, result, isClear: true);
            yield return report.Deliver();
            if (!report.IsDelivered)
                yield break;
            if (id < last)
                yield return Wait.Seconds(PauseSeconds / 10);
            else
                GoBack(stage, (EStageClearType)result.Get(GameResult.EKey.ClearType, 0));
        }
    }

    GameResult NewResult(Stage stage, EStageClearType clearType) =>
        new(
            stage.Season!.SeasonId,
            stage.StageId,
            (int)clearType,
            score: 1000 * StarCount * (stage.StageId + 9),
            StarCount
        );

    void GoBack(Stage stage, EStageClearType clearType)
    {
        WorldMapSceneMain.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.FakeGameScene,
                WorldType = stage.Season!.WorldType,
                StageId = stage.StageId,
                GameResult = NewResult(stage, clearType),
            }
        );
        KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
    }
}

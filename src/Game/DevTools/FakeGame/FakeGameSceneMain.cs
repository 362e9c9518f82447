/*
 * Takes the place of playing a stage: OnCreate finds the stage named by s_openParam, and the
 * buttons settle how it ends. A clear draws a result, reports it with FakeClear and goes on only
 * if the server accepts it; a loss sends no such report. Both end in GotoWorldMap, which publishes
 * the result, hands it to the map and starts Co_Return, after a loss only once the offer to
 * continue is declined. _return marks that the way back has begun.
 */
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;
using static Zemvora2.GameResult;

namespace Zemvora2.FakeGame;

/// <summary>Clears or loses a stage by a button, or clears a row of them, and goes back to the map with the result of a played stage.</summary>
public sealed partial class FakeGameSceneMain : KzmUI
{
    public sealed record OpenParam(int SeasonId = 1, int StageId = 1);

    const int MostStars = 3,
        MostRandomCount = 10,
        LeastScore = 100,
        MostScore = 9_999;
    const float FadeSeconds = 0.2f,
        DarkSeconds = 0.25f,
        SecondsBetweenClears = 1,
        UnusedAlpha = 0.5f;

    /// <summary>
    /// Static, so that it can be set before the scene exists. Without it OnCreate takes season 1,
    /// stage 1.
    /// </summary>
    static OpenParam? s_openParam;

    static FakeGameSceneMain() => App.Resetting += static () => s_openParam = null;

    /// <summary>
    /// Null if no such stage was found; OnButtonEvent then ignores all buttons.
    /// </summary>
    Stage? _stage;
    /// <summary>
    /// DrawResult sets the score and star count, and MakeResult reads them. Both are 0 until the
    /// first draw, so a loss before any draw reports 0.
    /// </summary>
    int _fixedStarCount = MostStars,
        _resultScore,
        _resultStarCount;
    Step? _return;

    public static void SetOpenParam(OpenParam openParam) => s_openParam = openParam;

    /// <summary>The inputs, with the count of the result that each gives.</summary>
    (InputField Input, EKey Key)[] Counts =>
        [
            (INP_RandomBliv, EKey.RandomBlivCount),
            (INP_StraightBliv, EKey.StraightBlivCount),
            (INP_CircleBliv, EKey.CircleBlivCount),
            (INP_SpaceShip, EKey.SpaceShipCount),
            (INP_RemainingTurns, EKey.RemainingTurn),
        ];

    protected override void OnCreate()
    {
        Get<Canvas>()!.Camera = Camera.Main;
        var (seasonId, stageId) = s_openParam ??= new();
        TXT_Season.Text = Season.SeasonToWorldType(seasonId).ToString();
        TXT_Stage.Text = $"{stageId}";
        _stage = StageManager.Instance.GetStage(seasonId, stageId);
        // Catches a missing stage as well as a stage without a season. The rest of the setup is
        // left out then, StartGame and the reveal included.
        if (_stage?.Season is not { } season)
        {
            Log.Error($"[FakeGameSceneMain.OnCreate] Do not found Stage. season:{seasonId}, stage:{stageId}");
            return;
        }

        TXT_MaxStageId.Text = $"{season.MaxStageId}";
        TXT_CurStageId.Text = $"{season.CurrentStageId}";
        // If the two ids are equal there is no row of stages left to clear, so the field stays
        // empty and is locked together with its button.
        var canAutoClear = season.MaxStageId != season.CurrentStageId;
        INP_AutoClearStageId.Text = canAutoClear ? $"{season.MaxStageId}" : "";
        INP_AutoClearStageId.IsInteractable = BTN_AutoClear.IsInteractable = canAutoClear;
        // Called by hand, so that the stars match the switch from the start and not only after its
        // first change.
        OnToggleEvent(TOG_UseFixedStarCount);
        // The remaining turns are left as the layout has them; the other counts start at 0.
        foreach (var (input, _) in Counts.Where(count => count.Key != EKey.RemainingTurn))
            input.Text = "0";

        AppControllers.Instance.StartGame(); // contests note the rank from before the stage
        SimpleLoading.Reveal(FadeSeconds);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        CG_Stars.IsInteractable = toggle.IsOn;
        CG_Stars.Alpha = toggle.IsOn ? 1 : UnusedAlpha;
    }

    public override void OnButtonEvent(Button button)
    {
        // Without a stage there is nothing to clear or lose. The star buttons count from 0, hence
        // the star + 1 further down.
        if (_stage is not { } stage)
            return;
        if (button == BTN_Clear)
            Run(Co_Clear(stage));
        else if (button == BTN_Fail)
            GotoWorldMap(MakeResult(stage, EStageClearType.Defeat), goods: null);
        else if (button == BTN_AutoClear && !INP_AutoClearStageId.Text.IsNullOrEmpty())
            Run(Co_AutoClear(stage, AutoClearTarget(stage.Season!)));
        else if (button == BTN_MakeRandomValue)
            MakeRandomValues();
        else if (BTN_Star_LIST.IndexOf(button) is >= 0 and var star)
            PickStars(star + 1);
    }

    void MakeRandomValues()
    {
        // Fills the remaining turns as well, which OnCreate leaves alone.
        foreach (var (input, _) in Counts)
            input.Text = $"{Rand.Looks.Range(1, MostRandomCount + 1)}";
    }

    void PickStars(int count)
    {
        _fixedStarCount = count;
        // A count of 2 shows the stars at places 0 and 1 and hides the one at place 2.
        foreach (var (place, star) in IMG_Star_LIST.Index())
            star.SetActive(place < count);
    }

    // --- clearing --------------------------------------------------------------

    IEnumerator Co_Clear(Stage stage)
    {
        // No stars yet means never cleared. It is read before Send, which updates the season from
        // the server's data.
        var isFirstClear = stage.StarCount == 0;
        var goods = new GameEventItemChangeDetector();
        // Collected here and again after the reply, so that the detector has the values from both
        // sides of the clear.
        goods.CollectItemValues();
        // Kept from before the clear, because the date is read anew once the server has answered.
        var clearBefore = LastClearDate();

        var result = DrawResult(stage, isFirstClear ? EStageClearType.Clear_First : EStageClearType.Clear_SameStars);
        var clear = new FakeClear(stage, result, isFirstClear);
        yield return clear.Send();
        goods.CollectItemValues();
        // At least a full day must lie between the two dates: 36 hours are 1.5 days and count, 12
        // hours are 0.5 and don't. A player without an earlier clear is measured from today's
        // midnight.
        if (clear.IsAccepted)
            GotoWorldMap(result.Set(EKey.IsFirstGameToday, (LastClearDate() - clearBefore).TotalDays >= 1), goods);
        else
            WarnOfFailure(stage.StageId);
    }

    int AutoClearTarget(Season season)
    {
        var wanted = INP_AutoClearStageId.Text.ToInt();
        // Keeps the target ahead of the current stage and within the season. With current 10 and
        // maximum 50, a wanted 5 becomes 11, 30 stays, and 80 becomes 50.
        return wanted <= season.CurrentStageId ? season.CurrentStageId + 1 : Math.Min(wanted, season.MaxStageId);
    }

    /// <summary>Stops at a stage that the server refuses, or that doesn't exist.</summary>
    IEnumerator Co_AutoClear(Stage first, int target)
    {
        // One detector serves the whole row: it collects before the first clear and after the
        // last, so the map gets the change over all stages together.
        var goods = new GameEventItemChangeDetector();
        goods.CollectItemValues();
        // Both ends are cleared: from 11 to 13 there are three clears with two pauses between
        // them. A target below the first stage sends nothing.
        for (var id = first.StageId; id <= target; id++)
        {
            // Ends without going back to the map, as a refused clear does too.
            if (first.Season!.GetStage(id) is not { } stage)
                yield break;
            var result = DrawResult(stage, EStageClearType.Clear_First);
            var clear = new FakeClear(stage, result, isFirstClear: true);
            yield return clear.Send();
            if (!clear.IsAccepted)
            {
                WarnOfFailure(id);
                yield break;
            }

            // Shows the stage that comes next, not the one just cleared.
            TXT_Stage.Text = $"{id + 1}";
            // The pause comes only between clears. After the last one the map gets the result of
            // that stage alone.
            if (id < target)
            {
                yield return Wait.Seconds(SecondsBetweenClears);
                continue;
            }
            goods.CollectItemValues();
            GotoWorldMap(result, goods);
        }
    }

    static void WarnOfFailure(int stageId) =>
        Log.Warning($"[FakeGameSceneMain.OnClickBtnClear] StageClear Fail. stageId:{stageId}");

    GameResult DrawResult(Stage stage, EStageClearType clearType)
    {
        // The fields must be drawn before MakeResult is called, because it takes the score and
        // stars from them.
        _resultStarCount = TOG_UseFixedStarCount.IsOn ? _fixedStarCount : Rand.Looks.Range(1, MostStars + 1);
        _resultScore = Rand.Looks.Range(LeastScore, MostScore + 1);
        return MakeResult(stage, clearType);
    }

    GameResult MakeResult(Stage stage, EStageClearType clearType)
    {
        var result = new GameResult(
            stage.Season!.SeasonId,
            stage.StageId,
            (int)clearType,
            _resultScore,
            _resultStarCount
        );
        foreach (var (input, key) in Counts)
            result.Set(key, input.Text.ToInt());
        // False unless told otherwise; Co_Clear sets it again after comparing the clear dates.
        return result.Set(EKey.IsFirstGameToday, false);
    }

    /// <summary>Today's midnight for a player who has never cleared a stage.</summary>
    static DateTime LastClearDate()
    {
        // A date that can't be parsed is treated like a missing one.
        var text = ServerModel.Instance.event_flag.last_stage_clear;
        return !text.IsNullOrEmpty() && TimeManager.TryParseDate(text, out var date)
            ? date
            : TimeManager.localServerTime.Date;
    }

    // --- back to the map ---------------------------------------------------------

    void GotoWorldMap(GameResult result, GameEventItemChangeDetector? goods)
    {
        // Once the way back has begun, further results are dropped, so nothing is published twice
        // while the screen darkens. After a loss _return is still null until the offer is
        // declined.
        if (_return is not null)
            return;
        Broker.Publish(result);
        // Must be set before Co_Return loads the map. After a loss goods is null, since nothing
        // was collected.
        WorldMapSceneMain.SetOpenParam(
            new()
            {
                WorldType = _stage!.Season!.WorldType,
                PreSceneType = ESceneType.FakeGameScene,
                StageId = result.Get(EKey.StageId, 0),
                GameResult = result,
                GameEventItemChangeDetector = goods,
            }
        );
        if (result.Get(EKey.ClearType, 0) == (int)EStageClearType.Defeat)
            OfferToContinue(result);
        else
            _return = Run(Co_Return());
    }

    void OfferToContinue(GameResult result)
    {
        // Without the events' controller the answer is given at once, as if no popup had been
        // shown.
        if (GameEventPopupController.Instance is { } events)
            events.ShowContinuePopup(result, Answered);
        else
            Answered(showedPopup: false, useContinue: false);

        // There are three outcomes. If no event popup was shown, PopupPlusTurn opens; if one was
        // shown and declined, the player returns to the map; if the player continues, the scene
        // just stays. The ??= keeps a second answer from starting a second return.
        void Answered(bool showedPopup, bool useContinue)
        {
            if (!showedPopup)
                PopupManager.Instance.Show<PopupPlusTurn>();
            else if (!useContinue)
                _return ??= Run(Co_Return());
        }
    }

    static IEnumerator Co_Return()
    {
        SimpleLoading.Depart(FadeSeconds);
        // A little longer than the fade of 0.2 seconds, so the loading starts after it.
        yield return Wait.Seconds(DarkSeconds);
        // Forgotten here, so a later visit that sets no parameter starts at the default stage
        // again.
        s_openParam = null;
        KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
    }
}

/*
 * Runs a stage's lesson as a chain of steps. Init takes the patterns and calls Next, which clears
 * the last step, shows the advice, highlights, sets what input is accepted and fades in. From then
 * on the tutorial waits: a tap on BTN_next leads to Next from here, while swaps and items need a
 * call from outside. Quit, by the skip button, after the last step or on a missing pattern, gives
 * the board back and destroys the object after a fade. One coroutine at a time, held in _fade,
 * changes the darkness.
 */
using KZMVYQ;
using ServerStatics;

namespace Zemvora2;

/// <summary>
/// Leads through the lesson of a stage, a row of "tutorial_pattern" for each step. A step ends with a tap, with its swap's turn,
/// or with an item; the engine accepts no other swap meanwhile.
/// </summary>
public sealed partial class InGameTutorial : KzmUI
{
    public enum ELocation
    {
        NONE,
        TOP,
        MID,
        BOTTOM,
    }

    public enum EEtcInfo
    {
        none,
        highlight_board,
        disable_skip,
    }

    /// <summary>In the place of a swap: the step waits for a touch on the board.</summary>
    const int AnyTouch = 99;
    const float FadeStep = 0.07f;
    const double FadeStepSeconds = 0.01;
    const float DarkestAlpha = 0.8f;

    GameManager _gameManager = null!;
    List<TutorialPattern> _patternList = [];
    /// <summary>
    /// Stands before the first step; the call of Next in Init makes it 0.
    /// </summary>
    int _index = -1;
    List<int> _createTypes = [];
    Image _dimmed = null!;
    DragonBonesAnimation DB_finger = null!;
    Step? _fade;

    public bool IS_RUNNING { get; private set; }

    /// <summary>
    /// Usable from Init on, which sets the manager.
    /// </summary>
    GameEngine Engine => _gameManager.gameEngine;
    /// <summary>
    /// Null before the first step, past the last one, and for an empty entry in the list.
    /// </summary>
    TutorialPattern? Current => _patternList.ElementAtOrDefault(_index);

    public void Init(GameManager manager, IEnumerable<TutorialPattern> patterns)
    {
        KzmVYQAnalytics.SendTutorialBegin();
        _gameManager = manager;
        _patternList = [.. patterns];
        _dimmed = Engine.gameEffector.GetDimmed();
        manager.PutBarsBehindBoard(true);
        // Fetched and hidden at once, because Next hides DB_finger through StopHighlight before
        // any step has shown it.
        DB_finger = Engine.gameEffector.GetBoneEffect(EInGameEffect.DB_TUTORIAL_FINGER, EConfig.Screen.CENTER_POS);
        DB_finger.Hide();
        // Must be set before Next, which does nothing while the lesson isn't running.
        IS_RUNNING = true;
        Next();
    }

    public List<int> GetCurrentSwapIndexList() => Current?.swapIndexList ?? [];

    /// <summary>The kinds of the blocks that fall in next. The engine takes from its front; used up, it begins anew.</summary>
    public List<int> GetCurrentCreateTypeList()
    {
        // Next leaves an empty list behind, so the first call in a step fetches that step's kinds.
        // The list itself is returned, not a copy, since the caller takes items out of it.
        if (_createTypes.Count == 0)
            _createTypes = Current?.createTypeList ?? [];
        return _createTypes;
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_skip)
            Quit();
        else if (button == BTN_next)
        {
            // Stops a second tap from skipping a step; the button works again when the fade-in has
            // ended.
            BTN_next.IsInteractable = false;
            Next();
        }
    }

    // --- steps -------------------------------------------------------------------

    public void Next()
    {
        if (!IS_RUNNING)
            return;
        DB_fingerItem.SetActive(false);
        // Has to come before the new highlights, or their depths would be put back along with the
        // old ones.
        StopHighlight();
        _createTypes = [];
        // The regular end. An empty list ends here too, at the first call, as 0 equals its count.
        if (++_index == _patternList.Count)
        {
            Quit();
            return;
        }
        if (Current is not { } step)
        {
            var fault = _index < _patternList.Count ? "can not find tutorial pattern" : "tutorial pattern index error";
            Log.Error($"[InGameTutorial] {fault}. {Engine.GetWorldTypeAndStageIdForLogging()}, index : {_index}");
            Quit();
            return;
        }
        ShowAdvice(step);
        BTN_skip.SetActive(
            !step.etc_info.Split(',', StringSplitOptions.TrimEntries).Contains(nameof(EEtcInfo.disable_skip))
        );
        // Comes before CheckSwap, which points its finger at the place that making a button's copy
        // gives DB_fingerItem.
        CheckHighlight(step);
        CheckSwap(step);
        Fade(Co_TweenActive(true));
    }

    void ShowAdvice(TutorialPattern step)
    {
        IMG_advice.SetActive(step.location != 0);
        if (step.location == 0)
        {
            // Holds until CheckSwap, whose WaitFor sets it again for the step's kind of input.
            Engine.IS_TOUCHABLE = true;
            return;
        }
        var height = (ELocation)step.location switch
        {
            ELocation.TOP => 250,
            ELocation.MID => 0,
            ELocation.BOTTOM => -250,
            _ => 999,
        };
        IMG_advice.Object.Rect!.Anchored = new(0, height);
        TXT_advice.Text = $"TUTORIAL_ADVICE_{step.id}".Locale();
        DB_uve.GotoAndPlay("basic");
    }

    /// <summary>Shows what the player has to do, and opens the board when it is to be done there.</summary>
    void CheckSwap(TutorialPattern step)
    {
        // The order of the cases decides: without a swap, an item button as first highlight comes
        // before the tap, so such a step can show advice and still wait for the item. [99] opens
        // the board even with advice, where an empty list would wait for a tap.
        switch (step.swapIndexList)
        {
            case [var from, var to]:
                ShowFinger(Coordinate.ToPosition(from), GetFingerLabel(from, to));
                WaitFor(board: true);
                break;
            case [] when step.highlightIndexList is [var first, ..] && IsItemButton(first):
                ShowFinger(DB_fingerItem.Object.WorldPosition2, "ggam");
                // Closes the board and hides the button that covers the screen, which leaves the
                // copied item button to be pressed.
                WaitFor();
                break;
            case [] when step.location != 0:
                WaitFor(tap: true);
                break;
            case [] or [AnyTouch]:
                WaitFor(board: true);
                break;
        }
    }

    void WaitFor(bool board = false, bool tap = false)
    {
        Engine.IS_TOUCHABLE = board;
        BTN_next.SetActive(tap); // it covers the screen
        DB_touch.SetActive(tap);
        if (tap)
            DB_touch.GotoAndPlay("play");
    }

    void ShowFinger(Vector2 place, string label) =>
        DB_finger = Engine.gameEffector.GetBoneEffect(EInGameEffect.DB_TUTORIAL_FINGER, place).Play(label);

    /// <summary>
    /// Cells are numbered row by row from the top, so the remainder is the column and the quotient
    /// the row. If a row had 9 cells, 20 to 21 would give (1, 0), "left to right", and 20 to 29 (0,
    /// 1), "top to bottom". From 8 to 9 the row changes, which gives (-8, 1) and the label for
    /// cells that aren't neighbours.
    /// </summary>
    static string GetFingerLabel(int from, int to)
    {
        var width = EConfig.Screen.HORIZONTAL;
        return (to % width - from % width, to / width - from / width) switch
        {
            (1, 0) => "left to right",
            (-1, 0) => "right to left",
            (0, 1) => "top to bottom",
            (0, -1) => "bottom to top",
            _ => "ggam",
        };
    }

    /// <summary>Ends the lesson, with all steps that are left.</summary>
    public void Quit()
    {
        if (!IS_RUNNING)
            return;
        KzmVYQAnalytics.SendTutorialComplete();
        // Set before the rest, so that a second call during the fade returns at once and the end
        // isn't reported twice.
        IS_RUNNING = false;
        Fade(Co_Quit());
        Engine.IS_TOUCHABLE = true;
        Engine.StartHintEffect();
        StopHighlight();
    }

    IEnumerator Co_Quit()
    {
        // After TweenHide the view is already dark-free; fading again would start from full alpha
        // and flash.
        if (_canvasGroup.Alpha > 0)
            yield return Co_TweenActive(false);
        SetAlpha(0);
        _gameManager.PutBarsBehindBoard(false);
        // Last, because the fade runs on this object.
        Object.Destroy();
    }

    // --- fades -------------------------------------------------------------------

    /// <summary>Gives the view of the board free; the lesson goes on with the next step.</summary>
    public void TweenHide() => Fade(Co_TweenActive(false));

    void Fade(IEnumerator fade)
    {
        // Stops the running fade first, or two would set the alpha by turns. The stopped one
        // doesn't reach its last lines, so the new one has to set the end state itself.
        _fade?.Stop();
        _fade = Run(fade);
    }

    IEnumerator Co_TweenActive(bool isShown)
    {
        _canvasGroup.BlocksTouches = isShown;
        if (isShown)
            SoundManager.Instance.Play("auto_hint", ESoundGroup.SFX_INGAME);
        // Makes 15 rounds, from 0 to 0.98, about 0.15 seconds of waiting. As 1 is not hit exactly,
        // the end value is set after the loop. A fade starts from full or none, whatever the alpha
        // was.
        for (var done = 0f; done < 1; done += FadeStep)
        {
            SetAlpha(isShown ? done : 1 - done);
            yield return Wait.Seconds(FadeStepSeconds);
        }
        SetAlpha(isShown ? 1 : 0);
        BTN_next.IsInteractable = isShown;
    }

    void SetAlpha(float alpha)
    {
        // The canvas reaches 1 while the darkness stops at 0.8, so the board stays faintly
        // visible. The dimming image comes from the engine's effects and may be gone before the
        // tutorial, hence the test.
        _canvasGroup.Alpha = alpha;
        if (_dimmed.Exists())
            Engine.gameEffector.DimByDepth(Math.Min(alpha, DarkestAlpha));
    }
}

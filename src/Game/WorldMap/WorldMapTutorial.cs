/*
 * Shows a guide's lines one after another, fading the panel out and in between them. Init picks
 * the starting index and Next advances it, running Co_Next while a line is left and Co_Quit past
 * the last. These coroutines share _isTweening, which makes a new line, a quit or a further fade
 * wait for the running one. A touch moves on; on the line with the world button, a press loads
 * stage 1 of space and starts the game instead.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The little guide leads the player into space: three lines on the island, of which the last is the way there, and two after the first stage.</summary>
public sealed partial class WorldMapTutorial : KzmUI
{
    /// <summary>How far the player has come with it, as this device remembers.</summary>
    public enum EStatus
    {
        NONE,
        NOT_YET,
        RUNNING,
        DONE,
    }

    /// <summary>A line: how the guide moves, whether a touch anywhere goes on, and whether the way into space is open.</summary>
    public sealed record WorldMapTutorialPattern(string label, bool touch, bool icon);

    /// <summary>
    /// Index of the third line, counted from 0: the only one with the world button.
    /// </summary>
    const int LastLineBeforeStage = 2;
    /// <summary>
    /// From 0, fourteen steps reach about 0.98 and the fifteenth is clamped to 1, so a full fade
    /// waits 15 times, about 0.15 seconds in all.
    /// </summary>
    const float FadeStep = 0.07f;
    const double FadeStepSeconds = 0.01;

    static readonly WorldMapTutorialPattern[] _pattern =
    [
        new("idle", touch: true, icon: false),
        new("hello", touch: true, icon: false),
        new("idle", touch: false, icon: true),
        new("idle", touch: true, icon: false),
        new("hello", touch: true, icon: false),
    ];

    Action? _callback;
    int _index = -1;
    bool _isTweening;

    /// <summary>Its pictures are here.</summary>
    public static bool IsAvailable => Assets.Find<FigureData>("guide") is not null;

    public void Init(Action? callback, EStatus status)
    {
        _callback = callback;
        // Next adds one before it shows anything: RUNNING goes from -1 to index 0, DONE from 2 to
        // index 3. Other statuses keep the present index, which is -1 in a new object.
        if (status == EStatus.RUNNING)
            _index = -1;
        else if (status == EStatus.DONE)
            _index = LastLineBeforeStage;
        Next();
    }

    public void Next()
    {
        _index++;
        Run(_index < _pattern.Length ? Co_Next() : Co_Quit());
    }

    public void Quit() => Run(Co_Quit());

    public void TweenShow()
    {
        if (CG_all.Alpha < 1)
            Run(Co_TweenActive(true));
    }

    public void TweenHide()
    {
        if (CG_all.Alpha > 0)
            Run(Co_TweenActive(false));
    }

    IEnumerator Co_Next()
    {
        // The old line must have faded out before its text and buttons are replaced.
        while (_isTweening)
            yield return null;
        var line = _pattern[_index];
        TXT_desc.Text = $"WORLDMAP_SPACE_TUTORIAL_ADVICE_{_index + 1}".Locale(Me.Instance.SpokenName);
        SDB_guide.PlayAnimation(line.label, forced: true);
        SDB_touch.SetActive(line.touch);
        BTN_touch.SetActive(line.touch);
        BTN_switchWorld.SetActive(line.icon);
        yield return Co_TweenActive(true);
    }

    IEnumerator Co_Quit()
    {
        while (_isTweening)
            yield return null;
        // The callback runs before destruction is requested, so it can still reach this object.
        _callback?.Invoke();
        Object.Destroy();
    }

    IEnumerator Co_TweenActive(bool isOn)
    {
        while (_isTweening)
            yield return null;
        _isTweening = true;
        if (isOn)
            SoundManager.Instance.Play("auto_hint", ESoundGroup.SFX_INGAME);
        CG_all.Alpha = isOn ? 0 : 1;
        while (isOn ? CG_all.Alpha < 1 : CG_all.Alpha > 0)
        {
            CG_all.Alpha = Math.Clamp(CG_all.Alpha + (isOn ? FadeStep : -FadeStep), 0, 1);
            yield return Wait.Seconds(FadeStepSeconds);
        }
        _isTweening = false;
    }

    public override void OnButtonEvent(Button button)
    {
        // Presses count only at full alpha with no fade running, so a quick second touch cannot
        // skip a line.
        if (_isTweening || CG_all.Alpha < 1)
            return;
        if (button == BTN_touch)
        {
            // The order matters: the hiding fade raises _isTweening, and the coroutine that Next
            // starts waits on it.
            TweenHide();
            Next();
        }
        else if (StageDataManager.it.LoadStageData(1, EWorldType.SPACE))
            Run(Co_GotoIngameScene(ESceneType.InGameScene));
        else
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "STAGE_DAMAGED");
            TweenHide();
            Quit();
        }
    }

    /// <summary>Straight into the first stage of space; it costs no heart.</summary>
    IEnumerator Co_GotoIngameScene(ESceneType scene)
    {
        _isTweening = true; // no press counts any more
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("touch_worldmap_switching_icon", ESoundGroup.SFX_UI);
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = EWorldType.SPACE,
                SeasonId = (int)EWorldType.SPACE,
                StageId = 1,
                HasCostHeart = false,
            }
        );
        SimpleLoading.ShowTip(SimpleLoading.TipStyle.ToSpace, 0.2f);
        yield return Wait.Seconds(0.25);
        AppControllers.Instance.StartGame();
        yield return KzmSceneManager.Instance.LoadSceneAsync(scene);
    }
}

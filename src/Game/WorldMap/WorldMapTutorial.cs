using System.Globalization;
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

    /// <summary>A line: how the guide moves, and whether a touch anywhere goes on or only the way into space.</summary>
    readonly record struct Line(string Label, bool LeadsToSpace = false);

    static readonly Line[] _pattern =
    [
        new("idle"),
        new("hello"),
        new("idle", LeadsToSpace: true),
        new("idle"),
        new("hello"),
    ];
    const int FirstLineAfterStage = 3;
    const double FadeSeconds = 0.25;

    bool _isTouched,
        _isTweening;

    /// <summary>Its pictures are here.</summary>
    public static bool IsAvailable => Assets.Find<FigureData>("guide") is not null;

    public IEnumerator Co_Play(EStatus status)
    {
        for (var i = status == EStatus.DONE ? FirstLineAfterStage : 0; i < _pattern.Length; i++)
        {
            var line = _pattern[i];
            TXT_desc.Text = string.Create(CultureInfo.InvariantCulture, $"WORLDMAP_SPACE_TUTORIAL_ADVICE_{i + 1}")
                .Locale(Me.Instance.Nickname);
            SDB_guide.PlayAnimation(line.Label, forced: true);
            SDB_touch.SetActive(!line.LeadsToSpace);
            BTN_touch.SetActive(!line.LeadsToSpace);
            BTN_switchWorld.SetActive(line.LeadsToSpace);
            SoundManager.Instance.Play("auto_hint", ESoundGroup.SFX_INGAME);
            yield return Fade(1);
            _isTouched = false;
            yield return Wait.For(() => _isTouched);
            yield return Fade(0);
        }
        Object.Destroy();
    }

    IEnumerator Fade(float alpha)
    {
        _isTweening = true;
        var group = Get<CanvasGroup>()!;
        yield return Tween
            .Value(Object, () => group.Alpha, now => group.Alpha = now, alpha, FadeSeconds)
            .Ease(Eases.Linear);
        _isTweening = false;
    }

    public override void OnButtonEvent(Button button)
    {
        if (_isTweening || _isTouched)
            return;
        if (button == BTN_touch)
            _isTouched = true;
        else if (StageDataManager.it.LoadStageData(1, EWorldType.SPACE))
            Run(Co_GotoIngameScene());
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "STAGE_DAMAGED");
    }

    /// <summary>Straight into the first stage of space; it costs no heart.</summary>
    IEnumerator Co_GotoIngameScene()
    {
        _isTweening = true;
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.Play("touch_worldmap_switching_icon", ESoundGroup.SFX_UI);
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = EWorldType.SPACE,
                SeasonId = (int)EWorldType.SPACE,
                StageId = 1,
            }
        );
        SimpleLoading.ShowTip(SimpleLoading.TipStyle.ToSpace, 0.2f);
        yield return Wait.Seconds(0.25);
        AppControllers.Instance.StartGame();
        yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.InGameScene);
    }
}

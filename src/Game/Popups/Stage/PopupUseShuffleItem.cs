using ServerStatics;

namespace Zemvora2;

/// <summary>Asks whether to shuffle the board for an item, or shows at once that it is being shuffled because no move is left.</summary>
public sealed partial class PopupUseShuffleItem : KzmPopup
{
    /// <summary>The parameter that asks no question.</summary>
    public const string INSTANT = "instant";

    Action<bool>? _answer;

    /// <summary>The callback hears once whether the player wants it.</summary>
    public void SetInfo(Action<bool>? callback) => _answer = callback;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        DB_shuffle.SetTimeScale(Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.shuffle));
        DB_shuffle.GotoAndPlay("ready");
        if (_param.CheckAsBoolean(INSTANT))
            Shuffle();
    }

    void Shuffle()
    {
        TXT_comment.SetActive(false);
        BTN_btnCancel.SetActive(false);
        BTN_shuffle.SetActive(false);
        DB_shuffle.GotoAndPlay("play", () => Close(isCallbackEnabled: false, isAnimationEnabled: false));
    }

    void Answer(bool wanted)
    {
        var answer = _answer;
        _answer = null;
        answer?.Invoke(wanted);
    }

    public override void OnButtonEvent(Button button)
    {
        Answer(button == BTN_shuffle);
        if (button == BTN_shuffle)
            Shuffle();
        else
            Close(isCallbackEnabled: false, isAnimationEnabled: false);
    }

    public override void Exit()
    {
        Answer(false);
        base.Exit();
    }
}

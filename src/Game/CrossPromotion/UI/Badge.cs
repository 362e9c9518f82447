/*
 * Fills the badge from an optional special offer and runs two repeating steps on it, a countdown
 * and a blinking speech bubble. SetInfo stores the callbacks and the end time, then restarts the
 * countdown; OnEnable starts both steps. When the countdown is over, the end time is cleared and
 * the owner is told through OnTimerEnd.
 */
using CrossPromotion.Static;

namespace CrossPromotion.UI;

/// <summary>The treasure chest on the map that opens the list of promotions. It tells of the special offer, when there is one.</summary>
public sealed partial class Badge : UIMono
{
    public enum IMG
    {
        Bg,
        box_front,
        text,
        speechbubble,
        gameIcon,
        time_bg,
    }

    public enum BTN
    {
        collider,
    }

    public enum TXT
    {
        speech,
        time,
        time_debussy,
    }

    public delegate void EVENT();
    public delegate DateTime EVENT_DateTime();

    const double BubbleSeconds = 10;

    readonly BorrowedPicture _gameIcon = new();
    readonly EVENT_DateTime GetUTCNow = TimeManager.GetUtcNow;
    EVENT? OnButtonClicked;
    EVENT? OnTimerEnd;

    /// <summary>None while no countdown runs.</summary>
    DateTime? _end_UTC_Time;
    Step? _timer;
    Step? _bubble;

    public override Type EnumTextType => typeof(TXT);
    public override Type EnumImageType => typeof(IMG);
    public override Type EnumButtonType => typeof(BTN);

    public Label this[TXT id] => m_Txt[(int)id];
    public Image this[IMG id] => m_Img[(int)id];
    public Button this[BTN id] => m_Btn[(int)id];

    public void SetInfo(EVENT? onButtonClicked, EVENT? onTimerEnd, SpecialOffer? offer)
    {
        OnButtonClicked = onButtonClicked;
        OnTimerEnd = onTimerEnd;
        Enable(true, this[IMG.speechbubble], this[TXT.speech]);
        this[TXT.speech].Text = offer is null
            ? Manager.GetUIText("SPEECH_BUBBLE_NORMAL")
            : Util.Translate(offer.speech_bubble);
        OfferLooks.ShowLabel(this[IMG.text], offer?.badge_label ?? (int)LabelStatus.MAX);
        _gameIcon.Ask(offer?.app_icon, this[IMG.gameIcon]);
        // Has to be set before RestartTimer, which reads it. Null hides the clock and leaves the
        // countdown off.
        _end_UTC_Time = offer?.TimerEnd;
        Enable(_end_UTC_Time is not null, this[IMG.time_bg], this[TXT.time], this[TXT.time_debussy]);
        RestartTimer();
    }

    public override void OnButtonEvent(int buttonId)
    {
        if (buttonId == (int)BTN.collider)
            OnButtonClicked?.Invoke();
    }

    public void Dispose() => _gameIcon.GiveBack();

    protected override void OnDestroy() => Dispose();

    protected override void OnEnable()
    {
        // The old loop is stopped first, so that repeated enabling never leaves two of them
        // scaling the same bubble.
        _bubble?.Stop();
        _bubble = Run(Co_ScaleAnimation());
        RestartTimer();
    }

    void RestartTimer()
    {
        _timer?.Stop();
        // On an inactive badge the end time is just kept, and OnEnable starts the countdown later.
        if (_end_UTC_Time is { } end && IsActiveAndEnabled)
            _timer = Run(Co_Timer(end));
    }

    IEnumerator Co_Timer(DateTime end)
    {
        // Waits for the countdown. The fields are cleared before the callback, so a SetInfo called
        // from it can set a new end time that isn't wiped afterwards, and enabling the badge again
        // doesn't report the same end twice.
        yield return OfferLooks.Co_CountDown(end, GetUTCNow.Invoke, this[TXT.time], this[TXT.time_debussy]);
        (_end_UTC_Time, _timer) = (null, null);
        OnTimerEnd?.Invoke();
    }

    IEnumerator Co_ScaleAnimation()
    {
        var bubble = new Delay(BubbleSeconds);
        // Begins hidden: scale 0 for the first 10 seconds, 1 for the next 10, and so on until the
        // step is stopped.
        for (var isShown = false; ; isShown = !isShown)
        {
            this[IMG.speechbubble].Object.SetScale(isShown ? 1 : 0);
            yield return bubble.FromNow();
        }
    }
}

namespace Zemvora2;

/// <summary>Tells the player once in a season that the bakery is open, and leads to the kitchen.</summary>
public sealed partial class PopupGameEventStart_BAKERY : PopupGameEvent_Base
{
    const double MessageDelay = 0.5;

    public override Type GetNextPopupType() => typeof(PopupBakeryEventMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        _effectAnimator.SetTrigger("reset");
        _messageAnimator.SetTrigger("reset");
        _buttonAnimator.SetTrigger("reset");
    }

    protected override void PostOpen() => Run(Co_Directing());

    IEnumerator Co_Directing()
    {
        _effectAnimator.SetTrigger("show");
        yield return Wait.Seconds(MessageDelay);
        _messageAnimator.SetTrigger("show");
        _buttonAnimator.SetTrigger("show");
    }
}

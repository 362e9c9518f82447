namespace Zemvora2;

/// <summary>Tells the player once in a season that the race is on, and leads to the lake.</summary>
public sealed partial class PopupGameEventStart_GACHA : PopupGameEvent_Base
{
    const double EntranceSeconds = 2.5;

    public override Type GetNextPopupType() => typeof(PopupGachaEventMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOk)
            Exit();
    }

    protected override void PrevOpen() => Run(Co_AwaitSwans());

    IEnumerator Co_AwaitSwans()
    {
        ShowImages(false);
        yield return Wait.Seconds(EntranceSeconds);
        ShowImages(true);
    }

    /// <summary>Does nothing: everybody is told the same.</summary>
    public void SetInfo() { }

    void ShowImages(bool areShown)
    {
        TXT_txtSub.SetActive(areShown);
        IMG_abTitle.SetActive(areShown);
        BTN_btnOk.SetActive(areShown);
    }
}

/*
 * Plays the card of one day: it falls in, a button appears, and a press turns the card and closes
 * the popup. SetInfo must give the day before the card is played, because PlayCard builds bone
 * names from it.
 */
namespace Zemvora2;

/// <summary>The card of a day falls in, and the player turns it.</summary>
public sealed partial class PopupRubyCardReward : KzmPopup
{
    const double ButtonSeconds = 0.2,
        TurnSeconds = 1;

    int _days;

    public void SetInfo(int days) => _days = days;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        BTN_btnGet.SetActive(false);
        SDB_card.SetActive(false);
    }

    protected override void PostOpen()
    {
        // The back button is off, so the player leaves by turning the card.
        isBackButtonUsable = false;
        base.PostOpen();
        SDB_card.SetActive(true);
        SDB_card.OnAnimationComplete += OnLanded;
        PlayCard("down");
    }

    void OnLanded(string animation)
    {
        // Unsubscribes before the next animation, or the end of "still" or "turn" would bring the
        // button in again.
        SDB_card.OnAnimationComplete -= OnLanded;
        PlayCard("still");
        BTN_btnGet.SetActive(true);
        BTN_btnGet.Object.SetScale(0);
        BTN_btnGet.Object.ScaleTo(1, ButtonSeconds).Ease(Eases.OutBack);
    }

    public override void OnButtonEvent(Button button) => Run(Co_Turn());

    IEnumerator Co_Turn()
    {
        // Keeps a second press from starting a second turn.
        BTN_btnGet.IsInteractable = false;
        PlayCard("turn");
        yield return Wait.Seconds(TurnSeconds);
        Close();
    }

    void PlayCard(string animation)
    {
        SDB_card.PlayAnimation(animation, forced: true);
        // Day 3 plays the bone "day3", on both sides of the card.
        SDB_card.Armature.gotoAndPlayAtBone($"day{_days}", "front");
        SDB_card.Armature.gotoAndPlayAtBone($"day{_days}", "behind");
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRubyCardReward>(popup => popup.SetInfo(days: 3));
}

/*
 * Shows the count of paid days and a closing sentence, both worked out from what the caller passes
 * to SetInfo; any button closes it.
 */
namespace Zemvora2;

/// <summary>How many days of the ruby card were paid, and whether another comes.</summary>
public sealed partial class PopupRubyCardDetail : KzmPopup
{
    public void SetInfo(int maxStep, int todayStep, int stackedStepCount, string backgroundUrl, bool hasNextDay)
    {
        TXT_txtAccrueDay.Text = "POPUP_RUBY_CARD_DETAIL_STACKED_STEP_COUNT".Locale(stackedStepCount);
        UMG_bg.SetImage(backgroundUrl);
        // Both must hold: step 3 of 7 with a next day promises more, while step 7 of 7, or a last
        // valid day, reads as complete.
        var goesOn = maxStep != todayStep && hasNextDay;
        TXT_description.Text = (
            goesOn ? "POPUP_RUBY_CARD_DETAIL_NEXT_DAY" : "POPUP_RUBY_CARD_DETAIL_COMPLETE"
        ).Locale();
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRubyCardDetail>(popup =>
            popup.SetInfo(7, 3, 3, Statics.Instance.ruby_card.Values.First().detail_img_url, hasNextDay: true)
        );
}

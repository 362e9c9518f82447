/*
 * Runs the whole age question as one coroutine. PrevOpen sets the captions and starts Co_Ask,
 * which shows its pages through Co_Show; that waits until OnButtonEvent sets _isPressed. Meanwhile
 * OnFrame enables the OK button only while the fields of the page hold a valid value, and _first
 * tells which fields those are. A successful save closes the popup, a failed one starts the
 * question again, and a button other than OK calls Exit.
 */
using Zemvora2;

namespace KzmAgeGate;

/// <summary>Asks for the player's age or birthday, and for a guardian where one is needed. Closed before its end it brings no answer.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupAgeGate))]
public sealed partial class PopupAgeGate : KzmPopup
{
    readonly AgeGateManager _gate = AgeGateManager.Instance;

    bool _isPressed;

    /// <summary>None: there is nothing to fill in.</summary>
    InputField? _first;

    protected override void PrevOpen()
    {
        TXT_CaptionMan.Text = AgeGateManager.GetLocale("POPUP_INPUT_CAPTION_MAN");
        TXT_CaptionAge.Text = AgeGateManager.GetLocale("POPUP_INPUT_CAPTION_AGE");
        TXT_CaptionYear.Text = AgeGateManager.GetLocale("POPUP_INPUT_CAPTION_YEAR");
        TXT_CaptionMonth.Text = AgeGateManager.GetLocale("POPUP_INPUT_CAPTION_MONTH");
        TXT_CaptionDay.Text = AgeGateManager.GetLocale("POPUP_INPUT_CAPTION_DAY");
        // A date is written in one go.
        INP_Year.Changed += text =>
        {
            if (text.Length == INP_Year.MaxLength)
                INP_Month.Activate();
        };
        INP_Month.Changed += text =>
        {
            if (text.Length == INP_Month.MaxLength)
                INP_Day.Activate();
        };
        Run(Co_Ask());
    }

    IEnumerator Co_Ask()
    {
        var asksBirthday = _gate.AgeInputStyle == AgeGateManager.EAgeInputStyle.BirthDay;
        for (; ; )
        {
            yield return Co_Show(
                asksBirthday ? "POPUP_INPUT_MESSAGE_STYLE_2" : "POPUP_INPUT_MESSAGE_STYLE_1",
                "POPUP_INPUT_CAPTION_BTN_OK",
                asksBirthday ? INP_Year : INP_Age
            );
            // Both values must be read before the guardian is asked: Co_Show empties the fields
            // for each page, and the guardian's birthday goes into the same ones.
            var birthday = asksBirthday ? Date : null;
            var age = birthday is { } date ? AgeGateManager.CalcAge(date) : INP_Age.Text.ToInt();
            if (age < _gate.BasisAge)
                yield return Co_AskGuardian(age);

            var saved = new Reply();
            AgeGateManager.Save(age, birthday, saved.Take);
            yield return saved;
            // A failed save goes back to the first question, so a child's guardian is asked again
            // too.
            if (!saved.IsSuccess)
                continue;
            Close();
            yield break;
        }
    }

    IEnumerator Co_AskGuardian(int age)
    {
        yield return Co_Show("POPUP_CONFIRM_CAPTION_MESSAGE", "POPUP_CONFIRM_CAPTION_BTN_OK");
        // The request for a guardian is shown once; only the birthday question and the failure
        // notice repeat.
        for (; ; )
        {
            yield return Co_Show("POPUP_GUARDIAN_MESSAGE", "POPUP_INPUT_CAPTION_BTN_OK", INP_Year);
            // Date has a value here because the OK button of this page is enabled only while
            // IsFilledIn finds one.
            var guardian = AgeGateManager.CalcAge(Date!.Value);
            // Both conditions must hold. If AdultAge were 20 and NokAgeDiff 15, a guardian of 24
            // would fail for a child of 10, and one of 25 would pass.
            if (guardian >= _gate.AdultAge && guardian - age >= _gate.NokAgeDiff)
                yield break;
            yield return Co_Show("POPUP_FAIL_AGEDIFF_MESSAGE", "POPUP_FAIL_AGEDIFF_BTN_OK");
        }
    }

    /// <summary>Waits until the player has filled in what is asked and pressed the button.</summary>
    IEnumerator Co_Show(string message, string button, InputField? first = null)
    {
        (TXT_Message.Text, TXT_Ok.Text) = (AgeGateManager.GetLocale(message), AgeGateManager.GetLocale(button));
        OBJ_Style1.SetActive(first == INP_Age);
        OBJ_Style2.SetActive(first == INP_Year);
        foreach (var field in (InputField[])[INP_Age, INP_Year, INP_Month, INP_Day])
            field.Text = "";
        // A page without fields gets the date hint as well, but OnFrame keeps it hidden because
        // IsFilledIn is true there.
        TXT_Hint.Text = (first == INP_Age ? "AGE_GATE_HINT_AGE" : "AGE_GATE_HINT_DATE").Locale(_gate.MaxAge);
        _first = first;
        _first?.Activate();
        // Drops a press made between two pages, for instance during a save, so that each page
        // needs its own.
        _isPressed = false;
        yield return Wait.For(() => _isPressed);
        _isPressed = BTN_Ok.IsInteractable = false;
    }

    /// <summary>
    /// Parsed anew from the fields at each read. It is null both for text that is no date and for
    /// an age outside 1 to MaxAge.
    /// </summary>
    DateTime? Date =>
        AgeGateManager.ParseBirthDay(
            INP_Year.Text.PadLeft(4, '0') + INP_Month.Text.PadLeft(2, '0') + INP_Day.Text.PadLeft(2, '0')
        )
            is { } date
        && IsAge(AgeGateManager.CalcAge(date))
            ? date
            : null;

    bool IsFilledIn => _first is null || (_first == INP_Age ? IsAge(INP_Age.Text.ToInt()) : Date is not null);

    /// <summary>The player has written into the last field of the question.</summary>
    bool HasTried => (_first == INP_Age ? INP_Age : INP_Day).Text.Length > 0;

    bool IsAge(int years) => years >= 1 && years <= _gate.MaxAge;

    protected override void OnFrame()
    {
        BTN_Ok.IsInteractable = !_isPressed && IsFilledIn;
        TXT_Hint.SetActive(!IsFilledIn && HasTried);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            _isPressed = true;
        else
            Exit();
    }
}

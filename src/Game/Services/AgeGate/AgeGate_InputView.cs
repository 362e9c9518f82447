/*
 * Collects an age or a date of birth, as Gate.AgeInputStyle says, and reports the outcome through
 * one DoneCallback. SetView has to come first: it stores the callback, the style and the limit
 * that the other methods read. OnFrame then re-reads the fields each frame to switch the OK button
 * and the hint, and OnClickBtnOk runs the same check again to get the values it reports. Other
 * buttons, the back button and an unknown style end in Decline.
 */
using KzmAgeGate.Core;
using Zemvora2;

namespace KzmAgeGate.View;

/// <summary>Asks for the age or the date of birth. OK can be pressed while what is written makes sense.</summary>
public sealed partial class AgeGate_InputView : AgeGate_BaseView
{
    /// <summary>The age is -1 unless it was the age that was asked for.</summary>
    public delegate void DoneCallback(bool isAnswered, int age, DateTime? birthday);

    /// <summary>
    /// Closes a gap that the year check in ReadBirthday leaves: on 10 January a birth date of 31
    /// December has last year's number but is only 10 days old, so it is refused.
    /// </summary>
    const int LeastDaysOfAge = 365;

    DoneCallback? _doneCallback;
    EAgeInputStyle _style;
    int _maxAge;

    Label IV_TXT_BtnOkCaption => IV_BTN_Ok.Get<Label>()!;

    InputField[] InputFields => [IV_INP_Age, IV_INP_Year, IV_INP_Month, IV_INP_Day];

    protected override void OnCreate()
    {
        IV_TXT_CaptionMan.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_MAN");
        IV_TXT_CaptionAge.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_AGE");
        IV_TXT_CaptionYear.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_YEAR");
        IV_TXT_CaptionMonth.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_MONTH");
        IV_TXT_CaptionDay.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_DAY");
        IV_TXT_BtnOkCaption.Text = Gate.GetLocale("POPUP_INPUT_CAPTION_BTN_OK");
        GoOnWhenFull(IV_INP_Year, IV_INP_Month);
        GoOnWhenFull(IV_INP_Month, IV_INP_Day);
    }

    /// <summary>A date is written in one go.</summary>
    static void GoOnWhenFull(InputField input, InputField next) =>
        input.Changed += text =>
        {
            if (text.Length == input.MaxLength)
                next.Activate();
        };

    public void SetView(DoneCallback done)
    {
        _doneCallback = done;
        _style = Gate.AgeInputStyle;
        _maxAge = Gate.MaxAge;
        // The callback is already stored at this point, so Decline can reach the caller even
        // though no question is shown.
        if (_style is not (EAgeInputStyle.Age or EAgeInputStyle.BirthDay))
        {
            Log.Error($"[AgeGate_InputView.SetView] Invalid AgeInputStyle. {_style}");
            Decline();
            return;
        }
        // Text left from an earlier showing would otherwise count as input in the first OnFrame.
        foreach (var input in InputFields)
            input.Text = "";
        var asksAge = _style == EAgeInputStyle.Age;
        IV_BTN_Ok.IsInteractable = false;
        IV_TXT_Message.Text = Gate.GetLocale(asksAge ? "POPUP_INPUT_MESSAGE_STYLE_1" : "POPUP_INPUT_MESSAGE_STYLE_2");
        TXT_Hint.Text = (asksAge ? "AGE_GATE_HINT_AGE" : "AGE_GATE_HINT_DATE").Locale(_maxAge);
        IV_TXT_CaptionMan.SetActive(Gate.Regulation == ERegulation.KR);
        IV_OBJ_Style1.SetActive(asksAge);
        IV_OBJ_Style2.SetActive(!asksAge);
        (asksAge ? IV_INP_Age : IV_INP_Year).Activate();
    }

    protected override void OnFrame()
    {
        // A press beside the fields doesn't end the writing: there is nothing else to do here.
        if (Pointer.WentUp && InputField.Focused is null)
            Array.Find(InputFields, static input => input.IsActiveAndEnabled && input.Text == "")?.Activate();
        // The hint waits for the last field, so a player who has written only the year isn't yet
        // told that the date is wrong.
        var lastField = _style == EAgeInputStyle.Age ? IV_INP_Age : IV_INP_Day;
        IV_BTN_Ok.IsInteractable = IsAvailableInputValues(out _, out _);
        TXT_Hint.SetActive(!IV_BTN_Ok.IsInteractable && lastField.Text.Length > 0);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == IV_BTN_Ok)
            OnClickBtnOk();
        else
            Decline();
    }

    public override bool OnBackButton()
    {
        Decline();
        return true;
    }

    void OnClickBtnOk()
    {
        if (IsAvailableInputValues(out var age, out var birthday))
            _doneCallback?.Invoke(true, age, birthday);
    }

    void Decline() => _doneCallback?.Invoke(false, -1, null);

    bool IsAvailableInputValues(out int age, out DateTime? birthday)
    {
        // With the birthday style the age is -1 and fails the range below, so only a valid date
        // can make the result true. With the age style the date stays null and the range 1 to
        // _maxAge decides.
        age = _style == EAgeInputStyle.Age ? IV_INP_Age.Text.ToInt() : -1;
        birthday = _style == EAgeInputStyle.BirthDay ? ReadBirthday() : null;
        return birthday is not null || (age >= 1 && age <= _maxAge);
    }

    DateTime? ReadBirthday()
    {
        // Padding gives the parser a fixed width: 2015, 3 and 7 become 20150307.
        var text =
            IV_INP_Year.Text.PadLeft(4, '0') + IV_INP_Month.Text.PadLeft(2, '0') + IV_INP_Day.Text.PadLeft(2, '0');
        if (AgeGateManager.TryParseBirthDay(text) is not { } date)
            return null;
        // Compares calendar years only: with Gate.Now in 2025 and a _maxAge of 100, the years 1925
        // to 2024 pass.
        var isYearInRange = date.Year >= Gate.Now.Year - _maxAge && date.Year < Gate.Now.Year;
        return isYearInRange && (Gate.Now - date).TotalDays >= LeastDaysOfAge ? date : null;
    }
}

/*
 * Leads from a question to the guardian's page and on to one result for the caller. OnCreate
 * connects the web view's events, and SetView has to supply the child's age and the callback
 * before the buttons are of use. OK opens the page, OnMessage takes its answer, and Judge weighs
 * the guardian's birthday. SetState decides what is visible, while PostProcess ends the view and
 * reports.
 */
using KzmAgeGate.Core;
using Zemvora2;

namespace KzmAgeGate.View;

/// <summary>Tells a child that a guardian has to agree, shows the guardian's page and judges its answer.</summary>
public sealed partial class AgeGate_ConfirmView : AgeGate_BaseView
{
    public enum ECloseResult
    {
        Unsuccessful,
        Passed,
        /// <summary>
        /// The guardian is an adult, but not older than the child by enough years.
        /// </summary>
        FailAgeDiff,
    }

    public enum State
    {
        Begin,
        WebView,
        /// <summary>
        /// Done and Cancel both end the view: neither panel is shown, and the back key is no longer
        /// taken.
        /// </summary>
        Done,
        Cancel,
    }

    const string AnswerPrefix = "//identityVerification?";
    const int Confirmed = 1;

    int _userAge;
    Action<ECloseResult>? _doneCallback;
    State _state;

    Label CFV_TXT_OkCaption => CFV_BTN_Ok.Get<Label>()!;
    Label CFV_TXT_CancelCaption => CFV_BTN_Cancel.Get<Label>()!;

    protected override void OnCreate()
    {
        CFV_TXT_Message.Text = Gate.GetLocale("POPUP_CONFIRM_CAPTION_MESSAGE");
        CFV_TXT_OkCaption.Text = Gate.GetLocale("POPUP_CONFIRM_CAPTION_BTN_OK");
        CFV_TXT_CancelCaption.Text = Gate.GetLocale("POPUP_CONFIRM_CAPTION_BTN_CANCEL");
        _webView.MessageReceived += OnMessage;
        // Closing the page leads back to the question and does not end the gate.
        _webView.ShouldClose += () => SetState(State.Begin);
        _webView.PageErrorReceived += OnPageError;
    }

    /// <summary>No alert tells of it: the back key that closed one would reach this view first, and end the gate.</summary>
    void OnPageError(int code, string message)
    {
        // Has to come before the text is shown, because SetState hides TXT_error.
        SetState(State.Begin);
        TXT_error.Text = message;
        TXT_error.SetActive(true);
    }

    public void SetView(int userAge, Action<ECloseResult> done)
    {
        _userAge = userAge;
        _doneCallback = done;
        SetState(State.Begin);
    }

    public override void OnButtonEvent(Button button)
    {
        // Any button but OK acts as the back key. OK counts only at the question, so a second
        // press does not load the page again.
        if (button != CFV_BTN_Ok)
            OnBackButton();
        else if (_state == State.Begin)
            ShowAgreementView();
    }

    public override bool OnBackButton()
    {
        // False leaves the key to others once the view has ended.
        if (_state is State.Done or State.Cancel)
            return false;
        if (_state == State.WebView)
            SetState(State.Begin);
        else
            PostProcess(State.Cancel, ECloseResult.Unsuccessful);
        return true;
    }

    void SetState(State state)
    {
        _state = state;
        TXT_error.SetActive(false);
        if (state != State.WebView)
            _webView.Hide();
        OBJ_agreement.SetActive(state == State.WebView);
        OBJ_question.SetActive(state == State.Begin);
    }

    void ShowAgreementView()
    {
        var page = Gate.ConfirmUrl;
        if (!Web.IsAddress(page, out _))
        {
            Log.Error("[AgeGate_Confirm] Do not found ConfirmURL.");
            PostProcess(State.Cancel, ECloseResult.Unsuccessful);
            return;
        }
        // Set before loading, so that an error raised by Load can return to the question without
        // being overwritten.
        SetState(State.WebView);
        _webView.Show();
        // A page address that already has a query is continued with '&': p?a=1 becomes
        // p?a=1&game_id=...
        _webView.Load($"{page}{(page.Contains('?') ? '&' : '?')}game_id={Gate.AppId}&user_id={Gate.UserId.Escape()}");
    }

    /// <summary>Only the guardian service can speak for a guardian.</summary>
    void OnMessage(Uri sender, string message)
    {
        var isAnswer =
            Web.IsSameSite(Gate.ConfirmUrl, sender) && message.StartsWith(AnswerPrefix, StringComparison.Ordinal);
        // A message from another site or without the prefix is read as an empty query. It has no
        // status, so it ends as Unsuccessful.
        var answer = System.Web.HttpUtility.ParseQueryString(isAnswer ? message[AnswerPrefix.Length..] : "");
        if (answer["status"].ToInt() == Confirmed)
            PostProcess(State.Done, Judge(AgeGateManager.TryParseBirthDay(answer["birthDay"])));
        else
            PostProcess(State.Cancel, ECloseResult.Unsuccessful);
    }

    /// <summary>
    /// With an adult age of 19 and a difference of 15, a child of 12 passes with a guardian of 27.
    /// One of 26 gives FailAgeDiff, and one of 18, or without a readable birthday, gives
    /// Unsuccessful.
    /// </summary>
    ECloseResult Judge(DateTime? guardianBirthday)
    {
        if (guardianBirthday is not { } birthday || Gate.CalcAge(birthday) < Gate.AdultAge)
            return ECloseResult.Unsuccessful;
        return Gate.CalcAge(birthday) - _userAge < Gate.NokAgeDiff ? ECloseResult.FailAgeDiff : ECloseResult.Passed;
    }

    void PostProcess(State state, ECloseResult result)
    {
        SetState(state);
        Object.SetActive(false);
        // Last, so the callback finds the view closed and may call SetView again without its state
        // being overwritten.
        _doneCallback?.Invoke(result);
    }
}

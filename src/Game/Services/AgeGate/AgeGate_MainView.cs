/*
 * Takes one age question from Show to Save. The input view answers to OnInput, which saves at once
 * or, under the KR regulation and below Gate.BasisAge, opens the guardian view. Its result leads
 * to Save, to Hide, or to the age-difference notice, which returns to the guardian view. Declining
 * also goes through Save, with an age of -1 and no birthday, so the callback hears of it in the
 * same way.
 */
using KzmAgeGate.Core;
using Zemvora2;

namespace KzmAgeGate.View;

/// <summary>The age gate's popup: leads from the question to the guardian where one is needed, and saves whatever comes of it.</summary>
public sealed partial class AgeGate_MainView : AgeGate_BaseView
{
    const int NoAge = -1;
    const double AppearSeconds = 0.3;

    Action<bool>? _doneCallback;
    int _age = NoAge;
    DateTime? _birthDay;
    IDisposable? _saving;

    AgeGate_BaseView[] Views => [_inputView, _confirmView, _failAgeDiffView];

    /// <summary>done learns whether the server has taken the answer.</summary>
    public void Show(Action<bool> done, AgeGateManager.PopupCustomParam? customParam)
    {
        _doneCallback = done;
        _age = NoAge;
        _birthDay = null;
        customParam?.Apply(Get<Canvas>()!, customParam.Camera, OBJ_views);
        ShowOnly(_inputView);
        _inputView.SetView(OnInput);
    }

    public void Show(Action<bool> done)
    {
        if (Gate.IsInited)
        {
            Show(done, customParam: null);
            return;
        }
        Log.Warning(
            "[AgeGate_MainView.Show] AgeGateManager is not initialized. Please initialize to AgeGateManager first."
        );
        // Has to be stored before Hide, which reports through it once Gate.Save answers.
        _doneCallback = done;
        Hide();
    }

    /// <summary>Ends without an answer.</summary>
    public void Hide() => Save(NoAge, null);

    /// <summary>
    /// ShowOnly leaves one view active, and that view decides what going back means. After Save
    /// none is active, and the result is false.
    /// </summary>
    public override bool OnBackButton() =>
        Array.Find(Views, static view => view.Object.ActiveSelf)?.OnBackButton() ?? false;

    /// <summary>
    /// The loading wait that Save begins is released here and not when the server answers, so it
    /// lasts until the popup is destroyed.
    /// </summary>
    protected override void OnDestroy() => _saving?.Dispose();

    void OnInput(bool isAnswered, int age, DateTime? birthday)
    {
        if (!isAnswered)
        {
            Hide();
            return;
        }
        _birthDay = birthday;
        // A birthday takes precedence, because the input view passes -1 as the age along with it.
        _age = birthday is { } date ? Gate.CalcAge(date) : age;
        if (Gate.Regulation == ERegulation.KR && _age < Gate.BasisAge)
            AskGuardian();
        else
            Save(_age, _birthDay);
    }

    void AskGuardian()
    {
        ShowOnly(_confirmView);
        _confirmView.SetView(_age, OnGuardian);
    }

    void OnGuardian(AgeGate_ConfirmView.ECloseResult result)
    {
        switch (result)
        {
            case AgeGate_ConfirmView.ECloseResult.Passed:
                Save(_age, _birthDay);
                break;
            case AgeGate_ConfirmView.ECloseResult.FailAgeDiff:
                ShowOnly(_failAgeDiffView);
                _failAgeDiffView.SetView(AskGuardian);
                break;
            default:
                Hide();
                break;
        }
    }

    /// <summary>The popup is out of the way meanwhile: nothing can be answered twice, and an alert of the connection can be read.</summary>
    void Save(int age, DateTime? birthday)
    {
        // _saving doubles as the guard: once it is set, further calls return without saving or
        // calling back.
        if (_saving is not null)
            return;
        _saving = SimpleLoading.Wait();
        Object.SetActive(false);
        foreach (var view in Views)
            view.SetActive(false);
        Gate.Save(age, birthday, isSaved => _doneCallback?.Invoke(isSaved));
    }

    void ShowOnly(AgeGate_BaseView shown)
    {
        foreach (var view in Views)
            view.SetActive(view == shown);
        SoundManager.Instance.Play("popup", ESoundGroup.SFX_UI);
        OBJ_views.SetScale(0.8f);
        OBJ_views.ScaleTo(1, AppearSeconds).Ease(Eases.OutBack).RealTime();
    }
}

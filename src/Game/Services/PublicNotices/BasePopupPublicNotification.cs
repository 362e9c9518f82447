/*
 * Runs a notice from its check to its closing, while derived classes supply the image or web view.
 * InitPopup stores the callbacks and must come before Show. Show refuses what can't be displayed,
 * otherwise Co_Show opens the popup, unlocks the buttons and sets the view. A click leads through
 * DoAction or the tick for today to Hide, and Co_Hide cleans up and calls done. IsVisible guards
 * against a second Show or Hide, and _btnLock lets one click through for each showing.
 */
using Zemvora2;

namespace KZMVYQ;

/// <summary>Shows one public notice at a time, outside the popup stacks, and reports when it is closed.</summary>
public abstract class BasePopupPublicNotification : KzmUI
{
    const double DirectDuration = 0.15;
    const double TickSeconds = 0.25;

    /// <summary>So long the link of an action may take to cover the game; then the notice goes by itself.</summary>
    const double LinkSeconds = 0.5;

    // Filled by the layout.
    public CanvasGroup CG_input = null!;
    public SceneObject OBJ_Contents = null!;
    public Image IMG_Blind = null!;
    public Image IMG_Content = null!;
    public Image IMG_CheckMark = null!;
    public Button BTN_Close = null!;
    public Button BTN_FullScreen = null!;
    public Button BTN_Action = null!;
    public Button BTN_IgnoreToday = null!;
    public Label TXT_ActionLabel = null!;
    public Rect RT_AlignBox = null!;

    /// <summary>
    /// Any of these callbacks may be null. Without the sounds the popup is silent, but without an
    /// opener or the availability check CheckData refuses the notices that need it.
    /// </summary>
    Func<int, bool>? _isAvailableXpromoFunc;
    Action<int, Action>? _openXpromoAction;
    Action<int, Action>? _openAppAction;
    Action<int>? _setIgnoreVisibleToday;
    Action? _playButtonSfx;
    Action? _playPopupSfx;
    Action? _doneCallback;
    float _blindAlpha;
    bool _btnLock;

    /// <summary>
    /// Nothing in this class sets it. While it is false CheckData turns web pages away, and
    /// InitPopup calls InitWebView.
    /// </summary>
    protected bool _initedWebView;
    protected PublicNotificationData _data = null!;

    public bool IsVisible { get; private set; }

    /// <summary>The notice's action has been started.</summary>
    public bool IsConfirmButtonClicked { get; private set; }

    protected abstract void InitWebView();
    /// <summary>
    /// False from either view method makes the notice close again right after it has opened.
    /// </summary>
    protected abstract bool SetViewWith_WebView();
    protected abstract bool SetViewWith_Image();
    protected abstract void _BeforeHide();

    protected virtual void _AfterHide() { }

    public void InitPopup(
        PopupCustomParam param,
        Func<int, bool>? isAvailableXpromo,
        Action<int, Action>? openXpromo,
        Action<int, Action>? openApp,
        Action<int>? setIgnoreVisibleToday,
        Action? playButtonSfx,
        Action? playPopupSfx
    )
    {
        _isAvailableXpromoFunc = isAvailableXpromo;
        _openXpromoAction = openXpromo;
        _openAppAction = openApp;
        _setIgnoreVisibleToday = setIgnoreVisibleToday;
        _playButtonSfx = playButtonSfx;
        _playPopupSfx = playPopupSfx;
        // The layout's own value is the full strength that SetPresence scales, so it must be read
        // before the first animation changes it.
        _blindAlpha = IMG_Blind.Alpha;
        param.Apply(Get<Canvas>()!, param.CustomCamera, OBJ_Contents);
        Object.SetActive(false);
        if (!_initedWebView)
            InitWebView();
    }

    // --- coming and going ----------------------------------------------------

    /// <summary>For a notice that can't be shown done comes at once.</summary>
    public void Show(PublicNotificationData? data, Action done, bool immediately)
    {
        if (IsVisible || data is null || !CheckData(data))
        {
            done();
            return;
        }
        // Set only after the check, so a refused notice leaves the one on show and its callback
        // untouched.
        _data = data;
        _doneCallback = done;
        IsVisible = true;
        IsConfirmButtonClicked = false;
        _btnLock = true;
        SetButtons();
        IMG_CheckMark.SetActive(false);
        IMG_Content.SetActive(data.viewType == EViewType.IMAGE);
        IMG_Content.Alpha = 0;
        RT_AlignBox.Owner.SetActive(data.viewType == EViewType.WEB_PAGE);
        Object.SetActive(true);
        StopSteps();
        Run(Co_Show(immediately));
    }

    public void Hide(bool immediately)
    {
        // Cleared even when nothing is visible, so that an opener which reports back late finds it
        // false in HideSoon and starts no second closing.
        IsConfirmButtonClicked = false;
        if (!IsVisible)
            return;
        // Falls at the start of closing, not at its end, so another Hide during the animation
        // returns above.
        IsVisible = false;
        _btnLock = true;
        StopSteps();
        Run(Co_Hide(immediately));
    }

    bool CheckData(PublicNotificationData data)
    {
        var canShow = data.viewType == EViewType.IMAGE || (data.viewType == EViewType.WEB_PAGE && _initedWebView);
        var hasParam = data.actionParam.Length > 0;
        // An unknown action counts as impossible. A promotion needs both openers and must be
        // available at this moment; a URL or an app needs a parameter that isn't empty.
        var canAct = data.action switch
        {
            EAction.NONE => true,
            EAction.OPEN_URL => hasParam,
            EAction.OPEN_APP => hasParam && _openAppAction is not null,
            EAction.OPEN_XPROMO => _openXpromoAction is not null
                && _openAppAction is not null
                && IsPromoAvailable(data),
            _ => false,
        };
        return canShow && data.viewUrl.Length > 0 && canAct;
    }

    /// <summary>
    /// The number -1 means that there is no usable id. An id of 12 is put to the callback; -1, or a
    /// missing callback, gives false.
    /// </summary>
    bool IsPromoAvailable(PublicNotificationData data) =>
        data.ActionParamToInt() is not -1 and var id && _isAvailableXpromoFunc?.Invoke(id) == true;

    /// <summary>False when the promotion that the notice is about has gone.</summary>
    bool SetButtons()
    {
        var isPromoGone = _data.action == EAction.OPEN_XPROMO && !IsPromoAvailable(_data);
        TXT_ActionLabel.Text = _data.btLabel.Locale();
        BTN_FullScreen.SetActive(false);
        BTN_Action.SetActive(_data.action != EAction.NONE && !isPromoGone);
        return !isPromoGone;
    }

    IEnumerator Co_Show(bool immediately)
    {
        _playPopupSfx?.Invoke();
        if (!immediately)
            yield return Co_Animate(isOpening: true);
        SetPresence(1);
        CG_input.IsInteractable = true;
        // Unlocked before the view is set: if that fails, Hide locks again, and an unlocking after
        // it would undo that.
        _btnLock = false;
        if (!SetView())
            Hide(immediately: false);
    }

    /// <summary>
    /// SetButtons runs a second time here, after the animation, because a promotion may have ended
    /// since Show; the notice then closes.
    /// </summary>
    bool SetView() => (_data.viewType == EViewType.IMAGE ? SetViewWith_Image() : SetViewWith_WebView()) && SetButtons();

    IEnumerator Co_Hide(bool immediately)
    {
        _BeforeHide();
        _playPopupSfx?.Invoke();
        if (!immediately)
            yield return Co_Animate(isOpening: false);
        SetPresence(0);
        (IMG_Content.Sprite?.Page as PixelTexture)?.Dispose();
        IMG_Content.Sprite = null;
        _AfterHide();
        // Taken out and cleared before the call, and the object is switched off first, so done may
        // show the next notice at once without its callback or visibility being lost.
        var done = _doneCallback;
        _doneCallback = null;
        Object.SetActive(false);
        done?.Invoke();
    }

    /// <summary>
    /// Follows a quarter of a sine wave, quick at first and then slowing. Halfway, at 0.075 of 0.15
    /// seconds, part is about 0.71, so opening stands at 0.71 and closing at 0.29. The loop ends
    /// before part reaches 1, which is why the callers set the final value themselves.
    /// </summary>
    IEnumerator Co_Animate(bool isOpening)
    {
        for (var time = 0f; time < DirectDuration; time += Time.FrameSeconds)
        {
            var part = (float)Math.Sin(time / DirectDuration * Math.PI / 2);
            SetPresence(isOpening ? part : 1 - part);
            yield return null;
        }
    }

    void SetPresence(float part)
    {
        OBJ_Contents.SetScale(part);
        IMG_Blind.Alpha = part * _blindAlpha;
    }

    // --- buttons -------------------------------------------------------------

    public override void OnButtonEvent(Button button) => OnButtonClick(button);

    public void OnButtonClick(Button button)
    {
        if (_btnLock)
            return;
        // Stays locked until the next showing has opened, so a double click can't start two
        // actions.
        _btnLock = true;
        if (button != BTN_Close)
            _playButtonSfx?.Invoke();
        if (button == BTN_IgnoreToday)
        {
            Run(Co_OnClickIgnoreToday());
            return;
        }
        CG_input.IsInteractable = false;
        if (button == BTN_Close)
            Hide(immediately: false);
        else
            DoAction(HideSoon);
    }

    IEnumerator Co_OnClickIgnoreToday()
    {
        IMG_CheckMark.SetActive(true);
        // Leaves the check mark visible for a moment before the notice goes.
        yield return Wait.RealSeconds(TickSeconds);
        CG_input.IsInteractable = false;
        _setIgnoreVisibleToday?.Invoke(_data.id);
        Hide(immediately: false);
    }

    void DoAction(Action done)
    {
        IsConfirmButtonClicked = true;
        // Chosen for OPEN_URL as well, but used only in the branch below, which that action
        // doesn't reach.
        var open = _data.action == EAction.OPEN_APP ? _openAppAction : _openXpromoAction;
        if (_data.action == EAction.OPEN_URL)
            Browser.Open(_data.actionParam);
        else if (_data.ActionParamToInt() is not -1 and var id && open is not null)
        {
            // The opener decides when done runs, so the notice stays until it reports back. In the
            // other cases, a URL or an id of -1, done runs at once.
            open(id, done);
            return;
        }
        done();
    }

    void HideSoon()
    {
        // The opener may report back after the popup has been destroyed or closed by other means;
        // then there is nothing left to hide.
        if (IsAlive && IsConfirmButtonClicked)
            Run(Later());

        IEnumerator Later()
        {
            yield return Wait.RealSeconds(LinkSeconds);
            Hide(immediately: false);
        }
    }
}

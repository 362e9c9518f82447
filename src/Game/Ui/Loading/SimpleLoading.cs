namespace Zemvora2;

/// <summary>
/// The layer over everything that takes all touches, and the back key, while something is waited for. It counts: each
/// <see cref="Show"/> needs its <see cref="Hide"/>. What hides a change of scenes is a <see cref="Curtain"/> or the panel with a tip;
/// both stay until the new place calls <see cref="Reveal"/>.
/// </summary>
public sealed partial class SimpleLoading : KzmUI
{
    public enum TipStyle
    {
        Default,
        Qep,
        Lightning,
        Firecracker,
        ToIsland,
        ToSpace,
    }

    public enum State
    {
        None,
        DimmedOnly,
        Ani,
    }

    /// <summary>Frames of the tip panel's background.</summary>
    public static class TipBgStyle
    {
        public const int Default = 0,
            Qep = 1;
    }

    /// <summary>Frames of the tip panel's title.</summary>
    public static class TipTitleStyle
    {
        public const int Lightning = 0,
            Firecracker = 1,
            Qep = 2,
            ToIsland = 3,
            ToSpace = 4;
    }

    /// <summary>The frames of each <see cref="TipStyle"/>; where there is no title, one of the first two is drawn by lot.</summary>
    static readonly (int Background, int? Title)[] Tips =
    [
        (TipBgStyle.Default, null),
        (TipBgStyle.Qep, TipTitleStyle.Qep),
        (TipBgStyle.Default, TipTitleStyle.Lightning),
        (TipBgStyle.Default, TipTitleStyle.Firecracker),
        (TipBgStyle.Default, TipTitleStyle.ToIsland),
        (TipBgStyle.Default, TipTitleStyle.ToSpace),
    ];

    /// <summary>What is said below each title.</summary>
    static readonly string[] TipTexts =
    [
        "LOADING_TIP_LIGHTNING",
        "LOADING_TIP_FIRECRACKER",
        "LOADING_TIP_QEP",
        "LOADING_TIP_WORLDS",
        "LOADING_TIP_WORLDS",
    ];

    static SimpleLoading? _instance;

    int _shownCount,
        _passCount;
    State _showState;
    bool _visibleTip;
    Tween? _fade,
        _tipFade,
        _toysFade;

    /// <summary>Those that are closed now; the darkest one counts.</summary>
    readonly List<Cover> _curtains = [];

    /// <summary>Hides the way to another place.</summary>
    IDisposable? _journey;

    public static bool IsShownTip => _instance.Exists() && _instance._visibleTip;
    public bool IsShown => (_shownCount > 0 && _passCount == 0) || _visibleTip || _curtains.Count > 0;

    public static bool IsActive() => _instance.Exists() && _instance.IsShown;

    public static SimpleLoading Initialize()
    {
        if (_instance.Exists())
            return _instance;
        _instance = Layout.Create<SimpleLoading>();
        SceneManager.Keep(_instance.Object);
        return _instance;
    }

    /// <summary>One more wait; showAni: with a spinner.</summary>
    public static void Show(bool showAni)
    {
        var loading = Initialize();
        if (loading._shownCount++ == 0 && loading._curtains.Count == 0)
            loading.SetDim(0);
        loading._showState = showAni ? State.Ani : State.DimmedOnly;
        loading.Refresh();
    }

    /// <summary>One wait less, or none at all.</summary>
    public static void Hide(bool forceHide)
    {
        if (!_instance.Exists())
            return;
        _instance._shownCount = forceHide ? 0 : Math.Max(0, _instance._shownCount - 1);
        if (_instance._shownCount == 0)
            _instance._showState = State.None;
        _instance.Refresh();
    }

    /// <summary>False lets touches through while something is waited for, until true takes that back.</summary>
    public static void SetGraphicRaycasterEnabled(bool b)
    {
        var loading = Initialize();
        loading._passCount = Math.Max(0, loading._passCount + (b ? -1 : 1));
        loading.Refresh();
    }

    /// <summary>Takes a wait that ends with the block, on whatever way out: <c>using var wait = SimpleLoading.Wait();</c></summary>
    public static IDisposable Wait(bool showAni = true)
    {
        Show(showAni);
        return new Waiting();
    }

    sealed class Waiting : IDisposable
    {
        bool _isOver;

        public void Dispose()
        {
            if (!_isOver)
                Hide(false);
            _isOver = true;
        }
    }

    /// <summary>Darkens the screen until the block ends; of several the last one to go brightens it.</summary>
    public static IDisposable Curtain(float seconds, float alpha = 1)
    {
        var loading = Initialize();
        var curtain = new Cover(loading, seconds, alpha);
        loading._curtains.Add(curtain);
        loading.FollowCurtains(seconds);
        return curtain;
    }

    sealed class Cover(SimpleLoading loading, float seconds, float alpha) : IDisposable
    {
        public float Alpha => alpha;

        public void Dispose()
        {
            if (loading.IsAlive && loading._curtains.Remove(this))
                loading.FollowCurtains(seconds);
        }
    }

    void FollowCurtains(float seconds)
    {
        Refresh();
        Fade(seconds, _curtains.Select(static curtain => curtain.Alpha).DefaultIfEmpty().Max());
    }

    /// <summary>Darkens the screen for the way to another place, which ends it with <see cref="Reveal"/>. Toys run there meanwhile.</summary>
    public static void Depart(float seconds)
    {
        var loading = Initialize();
        if (loading._journey is not null)
            return;
        loading._journey = Curtain(seconds);
        loading.Refresh();
        loading.CG_toys.SetActive(true);
        loading._toysFade = Fade(loading.CG_toys, loading._toysFade, seconds, 1);
    }

    /// <summary>The new place is ready to be seen.</summary>
    public static void Reveal(float seconds)
    {
        HideTip(seconds);
        var loading = Initialize();
        loading._journey?.Dispose();
        loading._journey = null;
        loading.FollowCurtains(seconds);
        loading._toysFade = Fade(loading.CG_toys, loading._toysFade, seconds, 0)
            .OnDone(() => loading.CG_toys.SetActive(false));
    }

    public static void Fade(float inDuration, float inAlpha)
    {
        if (!_instance.Exists())
            return;
        _instance._fade?.Kill();
        _instance._fade = _instance.IMG_Dimmed.FadeTo(inAlpha, inDuration).Ease(Eases.Linear).RealTime();
    }

    void SetDim(float alpha)
    {
        _fade?.Kill();
        IMG_Dimmed.Alpha = alpha;
    }

    public static void ShowTip(TipStyle tipStyle, float duration)
    {
        var loading = Initialize();
        if (IsShownTip)
            return;
        loading._visibleTip = true;
        loading.Refresh();
        var (background, title) = Tips[Math.Clamp((int)tipStyle, 0, Tips.Length - 1)];
        loading.ABC_Bg.GotoAndStop(background);
        var shownTitle = title ?? Rand.Looks.Range(0, 2);
        loading.ABC_TIP.GotoAndStop(shownTitle);
        loading.TXT_tip.Text = TipTexts[shownTitle].Locale();
        loading.SDB_loading.PlayAnimation("play", true);
        loading._tipFade = Fade(loading.CG_tip, loading._tipFade, duration, 1);
    }

    public static void HideTip(float duration)
    {
        var loading = Initialize();
        if (!IsShownTip)
            return;
        loading._visibleTip = false;
        loading.Refresh();
        loading._tipFade = Fade(loading.CG_tip, loading._tipFade, duration, 0);
    }

    static Tween Fade(CanvasGroup group, Tween? running, float duration, float alpha)
    {
        running?.Kill();
        return Tween
            .Value(group.Object, () => group.Alpha, value => group.Alpha = value, alpha, duration)
            .Ease(Eases.Linear)
            .RealTime();
    }

    void Refresh()
    {
        IMG_touchBlocker.SetActive(IsShown);
        var spins = _showState == State.Ani && IsShown && _journey is null; // the toys show that work is under way
        if (spins == OBJ_Loading.ActiveSelf)
            return;
        OBJ_Loading.SetActive(spins);
        if (spins)
            ANI_Loading.SetTrigger("show"); // a wait of one frame must not flash
    }
}

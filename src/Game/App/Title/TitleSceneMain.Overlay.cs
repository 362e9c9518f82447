namespace Zemvora2;

// The loading overlay and the gauge: the steps ask for them, and both give way while a popup of the game is open.
public sealed partial class TitleSceneMain
{
    IDisposable? _overlay;
    bool _wantsOverlay,
        _wantsGauge = true;

    /// <summary>A popup has lifted the overlay.</summary>
    bool isHideSimpleLoading;

    /// <summary>True: the player can only wait. By force the overlay goes whoever else has asked for it.</summary>
    public void SetBlock(bool inValue, bool force)
    {
        _wantsOverlay = _wantsGauge = inValue;
        RefreshBlock();
        if (force && !inValue)
            SimpleLoading.Hide(true);
    }

    public void OnCreatePopup(Type popup)
    {
        isHideSimpleLoading = true;
        RefreshBlock();
    }

    public void OnDestroyPopup(Type popup)
    {
        isHideSimpleLoading = _popups.IsShowing();
        RefreshBlock();
    }

    /// <summary>Lifts the overlay for a question that belongs to no stack of popups.</summary>
    IEnumerator Co_WaitForPlayer(Reply answer)
    {
        if (answer.IsDone)
            yield break;
        _wantsOverlay = false;
        RefreshBlock();
        yield return answer;
        _wantsOverlay = true;
        RefreshBlock();
    }

    void RefreshBlock()
    {
        OBJ_guageBar.SetActive(_wantsGauge && !isHideSimpleLoading);
        var before = _overlay;
        var wantsPinwheel = !OBJ_guageBar.ActiveSelf; // the gauge has one of its own
        _overlay = _wantsOverlay && !isHideSimpleLoading ? SimpleLoading.Wait(wantsPinwheel) : null;
        before?.Dispose();
    }
}

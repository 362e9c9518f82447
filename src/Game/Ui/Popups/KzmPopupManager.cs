using System.Reflection;
using ServerStatics;
using Zemvora2;

namespace KzmPopupManager;

/// <summary>
/// A stack of popups. It makes the popups that are asked for, keeps them in order, darkens what lies below the top one,
/// and holds back reserved popups until the one they wait for has closed.
/// </summary>
public abstract class KzmPopupManager : Behaviour
{
    /// <summary>A request that waits for another popup to close.</summary>
    abstract record ReservedPopupData
    {
        public abstract void Show(KzmPopupManager stack);
    }

    sealed record ReservedPopupData<T>(
        Action<T>? creationCallback,
        KzmPopup.Callback? closedCallback,
        Hashtable? param,
        bool isEnableOpenAnimation
    ) : ReservedPopupData
        where T : KzmPopup
    {
        public override void Show(KzmPopupManager stack) =>
            stack.Show(creationCallback, closedCallback, param, isEnableOpenAnimation);
    }

    const int OverlayOrder = 10000;
    const double DarkenSeconds = 0.2,
        BrightenSeconds = 0.3;

    /// <summary>False: nothing that is asked for shows.</summary>
    public static bool enabledPopup { get; set; } = true;

    static KzmPopupManager() => App.Resetting += static () => enabledPopup = true;

    readonly List<KzmPopup> _popupList = [];
    readonly List<Type> _popupLoadedList = [];

    /// <summary>What shows when the popup at that place of the stack has closed.</summary>
    readonly SortedDictionary<int, List<ReservedPopupData>> _reservedPopupDataDic = [];
    readonly List<IPopupEventListener> _popupEventListenerList = [];
    int _popupCreationCount,
        _madeCount;
    Tween? _darkening;
    float _darkness;
    bool _isDark;

    public Camera? viewCamera { get; set; }
    public int displayedPopupCount => _popupList.Count;
    public int loadedPopupCount => _popupLoadedList.Count;
    public int reservedPopupCount => displayedPopupCount;
    public bool HasNoPopup => _popupList.Count == 0;
    public bool HasNoLoadedPopup => _popupLoadedList.Count == 0;

    /// <summary>Nothing shows, and nothing is about to.</summary>
    public bool IsQuiet => HasNoPopup && HasNoLoadedPopup;
    public KzmPopup? topPopup => _popupList.LastOrDefault();

    public abstract string SortingLayer { get; }

    /// <summary>Names the camera that sees its popups; without one they lie over everything.</summary>
    public abstract string? CameraPrefabResourcePath { get; }

    public virtual int GetVersion(Type popup) => 0;

    public bool IsShowing() => _popupList.Count > 0;

    public bool Has(Type popup) => GetPopup(popup) is not null;

    public bool Has<T>()
        where T : KzmPopup => Has(typeof(T));

    public KzmPopup? GetPopup(Type type) => _popupList.Find(popup => popup.GetType() == type);

    public T? GetPopup<T>()
        where T : KzmPopup => (T?)GetPopup(typeof(T));

    public int GetMaxSortingOrder() => _popupList.Sum(popup => popup.usableSortingLayerDepth);

    public void AddListener(IPopupEventListener listener) => _popupEventListenerList.Add(listener);

    public void RemoveListener(IPopupEventListener listener) => _popupEventListenerList.Remove(listener);

    /// <summary>The one stack of that class, which outlives the scenes.</summary>
    public static T Initialize<T>()
        where T : KzmPopupManager, new()
    {
        var holder = new SceneObject($"[Singleton] {typeof(T).Name}");
        SceneManager.Keep(holder);
        return holder.Add(new T());
    }

    // --- showing -----------------------------------------------------------

    /// <summary>
    /// Asks for a popup and returns at once. The creation callback fills it before it opens; the closed callback gets its table
    /// of parameters. A popup that can't be made counts as closed: the callback runs all the same.
    /// </summary>
    public void Show<T>(
        Action<T>? creationCallback = null,
        KzmPopup.Callback? closedCallback = null,
        Hashtable? param = null,
        bool inIsEnableOpenAnimation = true
    )
        where T : KzmPopup =>
        Show(
            typeof(T),
            creationCallback is null ? null : popup => creationCallback((T)popup),
            closedCallback,
            param,
            inIsEnableOpenAnimation
        );

    public void Show(
        Type type,
        Action<KzmPopup>? creationCallback = null,
        KzmPopup.Callback? closedCallback = null,
        Hashtable? param = null,
        bool inIsEnableOpenAnimation = true
    )
    {
        if (enabledPopup)
            _ = CreatePopup(type, creationCallback, closedCallback, param, inIsEnableOpenAnimation);
    }

    /// <summary>For a sequence, which goes on when the popup has closed.</summary>
    public IWait ShowUntilClosed<T>(Action<T>? creationCallback = null, Hashtable? param = null)
        where T : KzmPopup
    {
        var closed = new Reply();
        Show(creationCallback, _ => closed.Take(), param);
        return closed;
    }

    /// <summary>Shows the popup now, or when the one that is on top now has closed.</summary>
    public void Reserve<T>(
        Action<T>? creationCallback = null,
        KzmPopup.Callback? closedCallback = null,
        Hashtable? param = null,
        bool inIsEnableOpenAnimation = true
    )
        where T : KzmPopup
    {
        if (HasNoPopup)
            Show(creationCallback, closedCallback, param, inIsEnableOpenAnimation);
        else
            QueueAt(_popupList.Count - 1)
                .Add(new ReservedPopupData<T>(creationCallback, closedCallback, param, inIsEnableOpenAnimation));
    }

    List<ReservedPopupData> QueueAt(int key)
    {
        if (!_reservedPopupDataDic.TryGetValue(key, out var queue))
            _reservedPopupDataDic[key] = queue = [];
        return queue;
    }

    async Task CreatePopup(
        Type type,
        Action<KzmPopup>? creationCallback,
        KzmPopup.Callback? closedCallback,
        Hashtable? param,
        bool isAnimated
    )
    {
        var popup = await LoadPopupAsync(type, AddressOf(type), ++_popupCreationCount);
        if (popup is null)
        {
            closedCallback?.Invoke(param ?? []);
            return;
        }
        foreach (var listener in _popupEventListenerList.ToArray())
            listener.OnCreatePopup(type);
        try
        {
            creationCallback?.Invoke(popup);
            popup.Open(closedCallback, param, isAnimated);
        }
        catch (Exception error)
        {
            // Half-open it would lock the game for good.
            Log.Exception(error, $"{type.Name} failed to open");
            var hasCallback = popup.isOpend;
            popup.Close(isAnimationEnabled: false);
            if (!hasCallback)
                closedCallback?.Invoke(param ?? []);
        }
    }

    static string AddressOf(Type type) =>
        type.GetCustomAttribute<PopupAttribute>()?.address ?? PopupAttribute.Root + type.Name;

    /// <summary>Makes the popup a frame later. Whatever happens, the overlay and the place in the list are given back.</summary>
    protected virtual async Task<KzmPopup?> LoadPopupAsync(Type type, string address, int creationKey)
    {
        SimpleLoading.Show(true);
        _popupLoadedList.Add(type);
        try
        {
            await Task.Yield(); // a popup never shows inside the call that asks for it
            OpenArchive(address);
            return InstanciatePopup(type);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The popup {type.Name} can't be shown");
            return null;
        }
        finally
        {
            _popupLoadedList.Remove(type);
            SimpleLoading.Hide(false);
        }
    }

    /// <summary>The shipped archive is open from the start; the downloaded one opens with its first popup.</summary>
    static void OpenArchive(string address)
    {
        if (address.StartsWith(PopupAttribute.LocalRoot, StringComparison.Ordinal))
            return;
        if (Statics.Instance.cdn_url.GetCdnDataPath("popup") is { } path && File.Exists(path))
            AssetBundleManager.Instance.GetAssetBundle(path);
    }

    protected KzmPopup InstanciatePopup(Type type)
    {
        var popup = (KzmPopup)Layout.Create(type, Object);
        popup.popupManager = this;
        popup.Number = ++_madeCount;
        foreach (var below in _popupList.ToArray())
            below.OnOtherPopupCreating();
        if (CameraPrefabResourcePath is not null)
        {
            CreateViewCamera();
            popup.viewCamera = viewCamera;
            popup.sortingOrder = topPopup is { } top ? top.sortingOrder + popup.usableSortingLayerDepth : 0;
        }
        else
            popup.sortingOrder = OverlayOrder;
        popup.canvas.SortingLayer = SortingLayer;
        _popupList.Add(popup);
        SetDimmed();
        return popup;
    }

    protected void CreateViewCamera()
    {
        if (!viewCamera.Exists())
            viewCamera = new SceneObject(Path.GetFileName(CameraPrefabResourcePath)!, Object)
            {
                Position2 = Camera.Frame / 2,
            }.Add(new Camera { Order = 10 });
    }

    public void RemoveCamera()
    {
        viewCamera?.Object.Destroy();
        viewCamera = null;
    }

    /// <summary>One dark layer shows: that of the topmost popup which wants one.</summary>
    void SetDimmed()
    {
        var top = _popupList.FindLast(popup => popup.isDimmed);
        foreach (var popup in _popupList)
            if (popup == top)
                popup.ShowDimmed();
            else
                popup.HideDimmed();
        if (top is null && _isDark) // the popups were taken away without being closed
        {
            _darkening?.Kill();
            (_isDark, _darkness) = (false, 0);
        }
        ShowDarkness(_darkness);
    }

    /// <summary>The dark layer comes with the first popup that wants one, and goes while the last of them closes.</summary>
    internal void FadeDark(bool isAnimated = true)
    {
        var isDark = _popupList.Exists(static popup => popup is { isDimmed: true, isClosed: false });
        if (isDark == _isDark)
            return;
        _isDark = isDark;
        _darkening?.Kill();
        var seconds = isDark ? DarkenSeconds : BrightenSeconds;
        _darkening = Tween
            .Value(Object, () => _darkness, ShowDarkness, isDark ? 1 : 0, isAnimated ? seconds : 0)
            .Ease(isDark ? Eases.OutSine : Eases.InQuad)
            .RealTime();
    }

    void ShowDarkness(float darkness)
    {
        _darkness = darkness;
        foreach (var popup in _popupList)
            popup.Darkness = darkness;
    }

    // --- removing -----------------------------------------------------------

    /// <summary>Takes a closing popup out, and closes those above it first, from the top down.</summary>
    public void Remove(KzmPopup popup, bool isCancelledNext)
    {
        if (!_popupList.Contains(popup))
            return;
        CloseUppers(popup);
        if (popup == topPopup)
        {
            ShowReserved(_popupList.Count - 1, isCancelledNext);
            Drop(popup);
        }
        else
            RemovePopupAtList(popup);
        SetDimmed();
    }

    /// <summary>Those that came when it was closing already stay. Of what waits for one that closes here, only the first still comes.</summary>
    void CloseUppers(KzmPopup popup)
    {
        var uppers = _popupList
            .Skip(_popupList.IndexOf(popup) + 1)
            .TakeWhile(upper => upper.Number <= popup.LastToTakeAlong)
            .Reverse();
        foreach (var upper in uppers.ToArray())
        {
            if (_reservedPopupDataDic.TryGetValue(_popupList.IndexOf(upper), out var queue))
                queue.RemoveRange(1, queue.Count - 1);
            upper.LastToTakeAlong = popup.LastToTakeAlong;
            upper.Close(isAnimationEnabled: false);
        }
    }

    void ShowReserved(int key, bool isCancelled)
    {
        if (!_reservedPopupDataDic.TryGetValue(key, out var queue))
            return;
        if (!isCancelled && queue.Count > 0)
        {
            queue[0].Show(this);
            queue.RemoveAt(0);
        }
        if (isCancelled || queue.Count == 0)
            _reservedPopupDataDic.Remove(key);
    }

    /// <summary>Takes out this one popup alone: what waits for it goes on waiting at its place in the stack.</summary>
    public void RemovePopupAtList(KzmPopup popup)
    {
        var key = _popupList.IndexOf(popup);
        if (key < 0)
            return;
        Drop(popup);
        // Those above move down by one, and what waits for them with them.
        foreach (var above in _reservedPopupDataDic.Keys.Where(above => above > key).ToArray())
        {
            QueueAt(above - 1).AddRange(_reservedPopupDataDic[above]);
            _reservedPopupDataDic.Remove(above);
        }
    }

    void Drop(KzmPopup popup)
    {
        popup.Object.Destroy();
        _popupList.Remove(popup);
        foreach (var other in _popupList.ToArray())
            other.OnOtherPopupDestorying();
        foreach (var listener in _popupEventListenerList.ToArray())
            listener.OnDestroyPopup(popup.GetType());
    }

    public void RemoveTopPopup(bool isCancelledNext = false) => topPopup?.Close(isCanceledNext: isCancelledNext);

    /// <summary>Drops every popup and all that wait. No callback runs: the scene to which they belong ends.</summary>
    public void Clear()
    {
        foreach (var popup in _popupList)
            popup.Object.Destroy();
        _popupList.Clear();
        SetDimmed();
        _popupLoadedList.Clear();
        _reservedPopupDataDic.Clear();
        StopSteps();
    }
}

/*
 * Holds a list of controllers with unique ids and passes game situations, a one-second tick and
 * window changes on to those that implement the matching interface. A reported situation waits in
 * a queue until OnFrame hands it first to the controllers, then to Broker. OnFrame also adds up
 * frame time for TickSecond, which watches the local date as well, while OnAway skips the queue
 * and tells at once. These calls go through Each, which catches exceptions; registering and
 * removing call the controller directly, so a failure there reaches the caller.
 */
namespace Zemvora2;

/// <summary>Keeps the controllers that live beside all scenes, and tells them, and everybody who listens, what the player is doing.</summary>
public sealed class AppControllers : SingletonBehaviour<AppControllers>
{
    public enum ESituation
    {
        UNKNOWN,
        ENTERED_LOBBY,
        LEFT_LOBBY,
        START_GAME,
        FAILED_GAME,
        CLEARED_GAME,
        CLEARED_GAME_FIRST,
    }

    readonly List<IController> _list = [];
    readonly Queue<ESituation> _situations = [];
    DateTimeOffset _latestDateTime = Time.Clock.GetUtcNow().ToLocalTime();
    /// <summary>
    /// Null until the first minimising. Coming back does not clear it, so FocusOutElapsedTime goes
    /// on counting from the last one.
    /// </summary>
    long? _focusLeaveTime;
    float _elapsedTime;

    /// <summary>Seconds since the window was last minimised, or else since the start.</summary>
    public float FocusOutElapsedTime =>
        (float)(_focusLeaveTime is { } left ? Time.Clock.GetElapsedTime(left).TotalSeconds : Time.Unscaled);

    /// <summary>False when one with that id is there already.</summary>
    public bool Register(IController inController)
    {
        if (Find(inController.controllerId) is not null)
        {
            Log.Warning($"[AppControllers::Register] Duplicated id: {inController.controllerId}");
            return false;
        }
        Log.Info($"[AppControllers::Register] Register id: {inController.controllerId}");
        // Listed before it is initialised, so Get already finds it from within
        // InitializeController.
        _list.Add(inController);
        inController.InitializeController();
        return true;
    }

    public void Register(params IEnumerable<IController> inControllers)
    {
        foreach (var controller in inControllers)
            Register(controller);
    }

    public void Unregister(IController inController)
    {
        if (Find(inController.controllerId) is not { } known)
        {
            Log.Warning($"[AppControllers::Unregister] Not found id: {inController.controllerId}");
            return;
        }
        Log.Info($"[AppControllers::Unregister] Unregister id: {known.controllerId}");
        _list.Remove(known);
        known.FinalizeController();
    }

    public void Clear()
    {
        // Unlike in Unregister, the controllers are still listed while they are finalised.
        // FinalizeController must not register or unregister here, since a changed list makes this
        // loop throw.
        foreach (var controller in _list)
            controller.FinalizeController();
        _list.Clear();
    }

    public new T? Get<T>()
        where T : class, IController
    {
        // Finds a controller only if its controllerId is the full name of T; asking by an
        // interface or base type fails unless the id is that very name.
        var id = typeof(T).FullName!;
        var controller = Find(id) as T;
        KzmDebug.Assert(controller is not null, $"[AppControllers::Get] '{id}' is not registered controller!");
        return controller;
    }

    public void EnteredLobby() => Report(ESituation.ENTERED_LOBBY);

    public void LeftLobby() => Report(ESituation.LEFT_LOBBY);

    public void StartGame() => Report(ESituation.START_GAME);

    public void FailedGame() => Report(ESituation.FAILED_GAME);

    public void ClearGame(bool isFirstClear) =>
        Report(isFirstClear ? ESituation.CLEARED_GAME_FIRST : ESituation.CLEARED_GAME);

    IController? Find(string id) => _list.Find(controller => controller.controllerId == id);

    /// <summary>It is told in the next frame, once however often it was reported.</summary>
    void Report(ESituation situation)
    {
        // Only waiting situations count as duplicates. Left, entered and left again within one
        // frame is told as left, entered.
        if (!_situations.Contains(situation))
            _situations.Enqueue(situation);
    }

    protected override void OnFrame()
    {
        // Taken off the queue before it is told, so what a controller reports meanwhile is still
        // handled in this frame. A handler that always reports its own situation again would keep
        // this loop from ending.
        while (_situations.TryDequeue(out var situation))
        {
            Tell(situation);
            Broker.Publish(situation);
        }
        if ((_elapsedTime += Time.FrameSeconds) < 1)
            return;
        // The remainder is dropped: 0.98 plus a frame of 0.05 gives one tick and starts again from
        // 0, and a frame of three seconds also gives just one.
        _elapsedTime = 0;
        TickSecond();
    }

    void Tell(ESituation situation)
    {
        switch (situation)
        {
            case ESituation.ENTERED_LOBBY:
                Each<ILobbyUpdatable>(static one => one.OnEnterLobby());
                break;
            case ESituation.LEFT_LOBBY:
                Each<ILobbyUpdatable>(static one => one.OnLeaveLobby());
                break;
            case ESituation.START_GAME:
                Each<IGamePlay>(static one => one.OnStartGame());
                break;
            case ESituation.FAILED_GAME:
                Each<IGamePlay>(static one => one.OnFailedGame());
                break;
            case ESituation.CLEARED_GAME:
                Each<IGamePlay>(static one => one.OnClearedGame(false));
                break;
            case ESituation.CLEARED_GAME_FIRST:
                Each<IGamePlay>(static one => one.OnClearedGame(true));
                break;
        }
    }

    void TickSecond()
    {
        Each<IUpdatablePerSecond>(static one => one.OnNewSecond());
        Each<IExpirable>(static one =>
        {
            if (!one.IsExpired)
                one.OnExpired();
        });
        // The player's own calendar, not the server's.
        var now = Time.Clock.GetUtcNow().ToLocalTime();
        if (now.Day != _latestDateTime.Day)
        {
            // A new month is told instead of a new day, so daily work has to hang on both calls.
            if (now.Month != _latestDateTime.Month)
                Each<IDailyUpdatable>(static one => one.OnNewMonth());
            else
                Each<IDailyUpdatable>(static one => one.OnNewDay());
        }
        _latestDateTime = now;
    }

    protected override void OnAway(bool away)
    {
        if (away)
        {
            _focusLeaveTime = Time.Clock.GetTimestamp();
            Each<IFocusUpdatable>(static one => one.OnLeaveFocus());
            return;
        }
        // Read once, so that all hear the same number. Without an earlier minimising it is
        // Time.Unscaled.
        var seconds = FocusOutElapsedTime;
        Each<IFocusUpdatable>(one => one.OnEnterFocus(seconds));
    }

    /// <summary>In the order in which they were registered; one that fails keeps no other from hearing.</summary>
    void Each<T>(Action<T> tell)
        where T : class
    {
        // By index, because a handler may register another controller: it lands at the end and is
        // reached in this same pass, where a foreach would throw.
        for (var i = 0; i < _list.Count; i++)
        {
            if (_list[i] is not T controller)
                continue;
            try
            {
                tell(controller);
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{controller.GetType().Name} failed");
            }
        }
    }
}

namespace Zemvora2;

/// <summary>Hears how the stages go.</summary>
public interface IGamePlay
{
    void OnStartGame();
    void OnFailedGame();
    void OnClearedGame(bool isFirstClear);
}

/// <summary>Hears when the window is minimised and restored.</summary>
public interface IFocusUpdatable
{
    /// <summary>With the seconds that the player was away.</summary>
    void OnEnterFocus(float inElapsedTime);
    void OnLeaveFocus();
}

public interface IUpdatablePerSecond
{
    void OnNewSecond();
}

/// <summary>Something that ends at a time it knows: it is told so every second until it says that it has expired.</summary>
public interface IExpirable
{
    bool IsExpired { get; }
    void OnExpired();
}

/// <summary>Hears of each new day or, when the month changes too, of the new month instead.</summary>
public interface IDailyUpdatable
{
    void OnNewDay();
    void OnNewMonth();
}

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
    long _focusLeaveTime;
    float _elapsedTime;

    public void Register(params IEnumerable<IController> inControllers)
    {
        foreach (var controller in inControllers)
        {
            if (_list.Exists(known => known.controllerId == controller.controllerId))
            {
                Log.Warning($"[AppControllers::Register] Duplicated id: {controller.controllerId}");
                continue;
            }
            _list.Add(controller);
            controller.InitializeController();
        }
    }

    public void Clear()
    {
        foreach (var controller in _list)
            controller.FinalizeController();
        _list.Clear();
    }

    public new T? Get<T>()
        where T : class, IController => _list.OfType<T>().FirstOrDefault();

    public void EnteredLobby() => Report(ESituation.ENTERED_LOBBY);

    public void LeftLobby() => Report(ESituation.LEFT_LOBBY);

    public void StartGame() => Report(ESituation.START_GAME);

    public void FailedGame() => Report(ESituation.FAILED_GAME);

    public void ClearGame(bool isFirstClear) =>
        Report(isFirstClear ? ESituation.CLEARED_GAME_FIRST : ESituation.CLEARED_GAME);

    /// <summary>It is told in the next frame, once however often it was reported.</summary>
    void Report(ESituation situation)
    {
        if (!_situations.Contains(situation))
            _situations.Enqueue(situation);
    }

    protected override void OnFrame()
    {
        while (_situations.TryDequeue(out var situation))
        {
            Tell(situation);
            Broker.Publish(situation);
        }
        if ((_elapsedTime += Time.FrameSeconds) < 1)
            return;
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
        var seconds = (float)Time.Clock.GetElapsedTime(_focusLeaveTime).TotalSeconds;
        Each<IFocusUpdatable>(one => one.OnEnterFocus(seconds));
    }

    /// <summary>In the order in which they were registered; one that fails keeps no other from hearing.</summary>
    void Each<T>(Action<T> tell)
        where T : class
    {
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

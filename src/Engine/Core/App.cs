using R3;

namespace Engine;

/// <summary>The frame loop. A window calls <see cref="Step"/> sixty times a second; a run without one calls it as fast as it can.</summary>
public static class App
{
    /// <summary>True when nothing is drawn or heard.</summary>
    public static bool IsHeadless { get; set; } = true;

    /// <summary>Set by <see cref="Quit"/>; the window closes after the frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Runs at the start of each frame, when its input is known.</summary>
    public static event Action? FrameStarting;

    /// <summary>
    /// Raised by <see cref="Reset"/>. A class that keeps something of a run in statics subscribes in its static constructor and forgets it here.
    /// </summary>
    public static event Action? Resetting;

    /// <summary>Leaves the process as a new one would find it, so that the program can run in it again. Nothing is saved.</summary>
    public static void Reset()
    {
        SceneManager.Clear();
        Resetting?.Invoke();
        SceneManager.Clear(); // of what the farewells have made
        StepRunner.Clear();
        Tween.Clear();
        Time.Clock.ClearTimers();
        Time.Scale = 1;
        Broker.Clear();
        MainThread.Replace();
        Input.Clear();
        Assets.CloseAll();
        Layout.Look = "";
        IsQuitting = false;
    }

    public static void Start()
    {
        SynchronizationContext.SetSynchronizationContext(MainThread.Instance);
        ObservableSystem.DefaultTimeProvider = Time.Clock;
        ObservableSystem.RegisterUnhandledExceptionHandler(error => Log.Exception(error, "An observer failed"));
    }

    /// <summary>One frame: what came in, then timers, components, steps, tweens, and last what was destroyed.</summary>
    public static void Step()
    {
        // Tests change threads; what is awaited in a frame has to come back to the frames.
        if (SynchronizationContext.Current != MainThread.Instance)
            SynchronizationContext.SetSynchronizationContext(MainThread.Instance);
        Time.Advance();
        MainThread.Instance.Drain();
        Input.Advance();
        Touches.Advance();
        FrameStarting?.Invoke();
        SceneManager.Advance();
        FrameList.Run(late: false);
        StepRunner.Advance();
        Tween.AdvanceAll();
        SceneManager.BuildNext();
        FrameList.Run(late: true);
        StepRunner.EndFrame();
        SceneObject.DestroyPending();
        Prefs.Save();
    }

    /// <summary>Runs frames until the condition holds; false when it did not within that many seconds of play.</summary>
    public static bool RunUntil(Func<bool> condition, double seconds)
    {
        for (var frames = (int)(seconds * Time.FramesPerSecond); frames > 0; frames--)
        {
            if (condition())
                return true;
            Step();
        }
        return condition();
    }

    /// <summary>Published when the system reports that it is short of memory.</summary>
    public readonly record struct LowMemory;

    /// <summary>Published when the player turns to another window, and back. The game goes on meanwhile.</summary>
    public readonly record struct WindowFocus(bool IsGained);

    /// <summary>The window was minimised (true) or restored (false), or the computer has slept.</summary>
    public static void SetAway(bool away) => FrameList.ForEach(behaviour => behaviour.OnAway(away));

    public static void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        FrameList.ForEach(behaviour => behaviour.OnQuit());
    }
}

using System.Collections;
using System.Diagnostics;

namespace Zemvora2.Tests;

// Waiting, looking and pressing.
public abstract partial class GameTest
{
    const int HurriedFrames = 60 * Time.FramesPerSecond;
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(60);

    public static PopupManager Popups => PopupManager.Instance;
    public static ESceneType Scene => KzmSceneManager.Instance.CurrSceneType;

    /// <summary>The popup that the player has to deal with first, on either stack.</summary>
    public static KzmPopup? TopPopup => Autopilot.TopPopup;

    /// <summary>Plays so many seconds, frame by frame. For hours and days, set <see cref="Now"/>.</summary>
    public static void Pass(double seconds) => App.RunUntil(static () => false, seconds);

    /// <summary>Plays until the condition holds; fails with what is on the screen if it never does.</summary>
    public static void Until(Func<bool> condition)
    {
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; !condition(); frame++)
        {
            // Sockets and workers take real time, which frames alone don't give them.
            var isLate = frame > HurriedFrames;
            if (isLate || StartOptions.Current.Server.Length > 0)
                Thread.Sleep(1);
            if (isLate && Stopwatch.GetElapsedTime(start) > _patience)
                Assert.Fail($"It takes too long. {DescribeScreen()}");
            App.Step();
        }
    }

    /// <summary>Makes a call and plays on until its callback; gives whether it succeeded.</summary>
    public static bool Ask(Action<Callback> call)
    {
        bool? result = null;
        call(isSuccess => result = isSuccess);
        Until(() => result is not null);
        return result!.Value;
    }

    /// <summary>Runs a sequence to its end.</summary>
    public static void Finish(IEnumerator sequence)
    {
        var step = StepRunner.Start(sequence);
        Until(() => step.IsDone);
        Assert.Null(step.Error);
    }

    /// <summary>The popup on top of the stack, the game's by default, when it takes input.</summary>
    public static T Opened<T>(PopupStack? stack = null)
        where T : KzmPopup
    {
        stack ??= Popups;
        Until(() => stack is { HasNoLoadedPopup: true, topPopup: T { TakesInput: true } });
        return (T)stack.topPopup!;
    }

    /// <summary>Closes whatever else comes up until a popup of this kind takes input.</summary>
    public static T SkipTo<T>()
        where T : KzmPopup
    {
        SkipPopupsUntil(static () => TopPopup is T { TakesInput: true });
        return (T)TopPopup!;
    }

    public static void SkipPopupsUntil(Func<bool> condition) =>
        Until(() =>
        {
            if (condition())
                return true;
            Autopilot.SkipPopup();
            return false;
        });

    /// <summary>Waits for an alert on either stack, presses its only button or its "yes", and gives all that it said.</summary>
    public static string AnswerAlert(bool yes = true)
    {
        Until(static () => TopPopup is SimplePopup { TakesInput: true });
        var alert = (SimplePopup)TopPopup!;
        var text = TextOf(alert);
        var choice = yes ? alert.BTN_right : alert.BTN_left;
        Press(alert.BTN_center.IsActiveAndEnabled ? alert.BTN_center : choice);
        Until(() => TopPopup != alert);
        return text;
    }

    /// <summary>Presses the button as soon as it can be pressed.</summary>
    public static void Press(Button button)
    {
        Until(() => button is { IsActiveAndEnabled: true, IsInteractable: true, IsLocked: false });
        button.Click();
    }

    /// <summary>Presses the button of this name, as in "BTN_Start": in the popup on top, or in the scene when there is none.</summary>
    public static void Press(string name)
    {
        Button? button = null;
        Until(() => (button = FindButton(name)) is not null);
        Press(button!);
    }

    /// <summary>Presses the button, and gives the last part of the address that the browser is asked for.</summary>
    public static string PageBehind(string button)
    {
        var page = "none";
        Log.Written += Listen;
        Press(button);
        Log.Written -= Listen;
        return page;

        void Listen(LogLevel level, string text, string place)
        {
            if (text.StartsWith("The browser is asked for", StringComparison.Ordinal))
                page = text[(text.LastIndexOf('/') + 1)..];
        }
    }

    /// <summary>All texts that a view shows, with " | " between them.</summary>
    public static string TextOf(Behaviour view) => Autopilot.TextOf(view);

    /// <summary>The sounds that begin while the action runs. What sounded before falls silent.</summary>
    public static List<string> SoundsOf(Action action)
    {
        var channels = SoundManager.Instance.Object.AllInChildren<SoundChannel>().ToList();
        foreach (var channel in channels)
        {
            channel.Stop();
            channel.Clip = null;
        }
        action();
        return [.. channels.Select(static channel => channel.Clip?.Name).OfType<string>()];
    }

    static Button? FindButton(string name) =>
        Autopilot.InFront<Button>().FirstOrDefault(button => button.Object.Name == name);

    static string DescribeScreen() => $"{Autopilot.Describe()}; first logged error: {Errors.FirstOrDefault()}";
}

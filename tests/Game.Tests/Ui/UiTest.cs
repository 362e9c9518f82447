namespace Zemvora2.Tests;

/// <summary>A game without a scene: popups, lists and sounds on their own, with all that went wrong written down.</summary>
public abstract class UiTest : IDisposable
{
    readonly List<string> _errors = [];

    protected UiTest()
    {
        App.Start();
        Input.Clear(); // of a finger that another test left on the screen
        Device.UseFolder(Path.Combine(Path.GetTempPath(), "zemvora2-tests", Guid.NewGuid().ToString("N")));
        Log.Written += Note;
    }

    protected static PopupManager Popups => PopupManager.Instance;

    /// <summary>What the log was told in errors.</summary>
    protected IReadOnlyList<string> Errors => _errors;

    void Note(LogLevel level, string text, string place)
    {
        if (level is LogLevel.Error or LogLevel.Exception)
            _errors.Add(text);
    }

    protected static void Pass(double seconds) => App.RunUntil(static () => false, seconds);

    /// <summary>The popup on top when it is open.</summary>
    protected static T Opened<T>(PopupStack? stack = null)
        where T : KzmPopup
    {
        stack ??= Popups;
        Assert.True(
            App.RunUntil(() => stack.HasNoLoadedPopup && stack.topPopup is T { TakesInput: true }, 2),
            $"{typeof(T).Name} did not open: {stack.topPopup}"
        );
        return (T)stack.topPopup!;
    }

    public virtual void Dispose()
    {
        Log.Written -= Note;
        ServerRequestManager.Instance.Clear(); // or the next test would wait behind what this one asked for
        Popups.Clear();
        SystemPopupManager.Instance.Clear();
        SimpleLoading.Hide(true);
        SoundManager.Instance.Object.Destroy();
        Input.Clear();
        Pass(0.05);
        Directory.Delete(Device.DataFolder, recursive: true);
    }
}

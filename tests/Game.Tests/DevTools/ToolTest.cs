namespace Zemvora2.Tests;

/// <summary>The fixture of the developers' tools.</summary>
public abstract class ToolTest : GameTest
{
    /// <summary>Opens a tool's scene as the command line does.</summary>
    protected T Open<T>(string scene)
        where T : Behaviour
    {
        Serve();
        DevToolScenes.Register();
        SceneManager.LoadAsync(scene);
        Until(static () => SceneManager.FindFirst<T>() is not null);
        Pass(0.3);
        return SceneManager.FindFirst<T>()!;
    }

    protected static T Named<T>(string name)
        where T : Behaviour => Autopilot.InFront<T>().Single(control => control.Name == name);

    /// <summary>Gathers all that is logged while the action runs.</summary>
    protected static List<string> LogOf(Action action)
    {
        List<string> lines = [];
        Log.Written += Take;
        action();
        Log.Written -= Take;
        return lines;

        void Take(LogLevel level, string text, string place) => lines.Add(text);
    }
}

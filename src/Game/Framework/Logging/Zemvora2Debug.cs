using Corvialta;
using KzmGameService;

namespace Zemvora2;

/// <summary>The game's own log: the closer a build is to the players, the less it says.</summary>
public static class Zemvora2Debug
{
    public static void Log(string text)
    {
        if (KzmBuildSettings.Deploy < EDeploy.STAGE)
            Engine.Log.Info(text);
    }

    public static void LogWarning(string text)
    {
        if (KzmBuildSettings.Deploy < EDeploy.SERVICE)
            Engine.Log.Warning(text);
    }

    public static void LogError(string text) => Engine.Log.Error(text);

    // Only a build for an editor, which defines EDITOR, keeps these calls.
    [System.Diagnostics.Conditional("EDITOR")]
    public static void EditorLog(string text) => Engine.Log.Info(text);

    [System.Diagnostics.Conditional("EDITOR")]
    public static void EditorLogWarning(string text) => Engine.Log.Warning(text);

    [System.Diagnostics.Conditional("EDITOR")]
    public static void EditorLogError(string text) => Engine.Log.Error(text);
}

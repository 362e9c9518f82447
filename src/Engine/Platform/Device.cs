using System.Diagnostics;
using System.Security.Cryptography;

namespace Engine;

/// <summary>The machine and the folders the program may use. Paths always have "/" between their parts.</summary>
public static class Device
{
    const string IdKey = "device_id";
    const int IdLetters = 32;
    static readonly TimeSpan _openerAnswers = TimeSpan.FromSeconds(3);

    /// <summary>What must survive: settings, progress, downloaded content.</summary>
    public static string DataFolder { get; private set; } = "";

    /// <summary>What may be thrown away at any time.</summary>
    public static string CacheFolder => DataFolder + "/cache";

    /// <summary>What came with the program.</summary>
    public static string ShippedFolder { get; set; } =
        AppContext.BaseDirectory.Replace('\\', '/').TrimEnd('/') + "/shipped";

    /// <summary>How much of the frame a notch or a rounded corner hides; nothing, in a window.</summary>
    public static (float Top, float Bottom) SafeInsets => (0, 0);

    public static string Model => Environment.MachineName;

    /// <summary>The system's language by its English name, "Korean" or "English", which also stands for all others. Tests set the one they want.</summary>
    public static string Language
    {
        get => field ??= Sdl.SystemLanguage == "ko" ? "Korean" : "English";
        set;
    }

    public static string System => global::System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    public static long MemoryMegabytes => GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;

    /// <summary>The number of the graphics card's model; 0 as long as the window's library tells none.</summary>
    public static int GraphicsId => 0;

    /// <summary>Stays the same on this data folder; 32 hexadecimal digits.</summary>
    public static string Id
    {
        get
        {
            if (!HasId)
                SetId(Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(IdLetters / 2)));
            return Prefs.GetText(IdKey);
        }
    }

    static bool HasId => Prefs.GetText(IdKey).Length == IdLetters;

    /// <summary>Goes on under the id that was used here last, if the preferences that held it are gone. True when that was so.</summary>
    public static bool RecoverId(string? last)
    {
        if (HasId || last is not { Length: IdLetters })
            return false;
        SetId(last);
        return true;
    }

    static void SetId(string id)
    {
        Prefs.SetText(IdKey, id);
        Prefs.Save();
    }

    public static void UseFolder(string folder)
    {
        DataFolder = Path.GetFullPath(folder).Replace('\\', '/').TrimEnd('/');
        Directory.CreateDirectory(CacheFolder);
        Prefs.Load(DataFolder + "/preferences.json");
    }

    /// <summary>
    /// Tells of a problem in a small window of its own, or in a notice of a Linux desktop, for players who see no console.
    /// The problem may be that the game's window has no library, so this asks nothing of its class.
    /// </summary>
    public static void ShowProblem(string title, string message)
    {
        if (OperatingSystem.IsWindows() || OperatingSystem.IsMacOS())
            Sdl.ShowMessage(title, message);
        else if (Console.IsErrorRedirected)
            ShowNotice(title, title, message, stays: true);
    }

    /// <summary>Shows a notice on a Linux desktop, without waiting for it; false when nothing there shows any.</summary>
    /// <param name="stays">It stays until the player clicks it.</param>
    public static bool ShowNotice(string program, string title, string message, bool stays = false)
    {
        var urgency = stays ? "critical" : "normal";
        return Starts("notify-send", $"--app-name={program}", $"--urgency={urgency}", "--", title, message)
            || Starts(
                "busctl",
                [.. _askForNotice, program, "0", "", title, message, "0", "1", "urgency", "y", stays ? "2" : "1", "-1"]
            );
    }

    /// <summary>What notify-send says to the desktop, for the many that come without it.</summary>
    static readonly string[] _askForNotice =
    [
        "--user",
        "call",
        "--",
        "org.freedesktop.Notifications",
        "/org/freedesktop/Notifications",
        "org.freedesktop.Notifications",
        "Notify",
        "susssasa{sv}i",
    ];

    static bool Starts(string program, params string[] arguments)
    {
        // With outputs of its own: whoever reads the game's would else wait for this program, too.
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        try
        {
            Process.Start(start)?.Dispose();
            return true;
        }
        catch (global::System.ComponentModel.Win32Exception)
        {
            return false;
        }
    }

    /// <summary>Opens a page in the browser; false when none came. Addresses come from tables and servers, so anything but a web page is refused.</summary>
    public static async Task<bool> OpenAddress(string address)
    {
        if (!Web.IsAddress(address, out var uri))
        {
            Log.Warning($"Not a web address, not opened: {address}");
            return false;
        }
        Log.Info($"The browser is asked for {uri.GetLeftPart(UriPartial.Path)}");
        if (App.IsHeadless)
            return true;
        try
        {
            using var opener = Process.Start(new ProcessStartInfo(uri.AbsoluteUri) { UseShellExecute = true });
            if (opener is null || OperatingSystem.IsWindows() || await HasOpened(opener))
                return true;
            Log.Warning($"No browser opened {uri.AbsoluteUri}: the system's opener ended with {opener.ExitCode}");
            return false;
        }
        catch (Exception error)
            when (error is global::System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning($"No browser opened {uri.AbsoluteUri}: {error.Message}");
            return false;
        }
    }

    /// <summary>The opener of Linux and Mac tells by its exit code whether it found a browser. One that stays has become the browser.</summary>
    static async Task<bool> HasOpened(Process opener)
    {
        await Task.WhenAny(opener.WaitForExitAsync(), Task.Delay(_openerAnswers));
        return !opener.HasExited || opener.ExitCode == 0;
    }
}

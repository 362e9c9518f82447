/*
 * Connects the engine's layout system to this assembly: texts get translated, figures get their
 * sounds, and layouts come from embedded resources. Register runs by itself when the module is
 * initialised, before other code of the assembly is used. It leaves the controls and styles to a
 * background task, which Layout.Preparation holds.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zemvora2;

/// <summary>Gives the engine the game's controls, styles and layouts, which are part of the program.</summary>
static class Views
{
#pragma warning disable CA2255 // So every program and every test that uses the game has its views.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Register()
    {
        var game = typeof(Views).Assembly;
        Layout.Translate = static text => text.Locale();
        Figure.SoundAsked += static sound => SoundManager.Instance.PlayWithClipAtGroup(sound);
        Layout.Source = name => Read(game, name + ".xml");
        Layout.Preparation = Task.Run(() => AddControlsAndStyles(game));
    }

    static void AddControlsAndStyles(Assembly game)
    {
        LayoutBuilder.Register(game, KnownControls.All);
        foreach (
            var file in game.GetManifestResourceNames()
                .Where(static name => name.StartsWith("styles/", StringComparison.Ordinal))
        )
            Layout.AddStyles(Read(game, file)!, file);
    }

    /// <summary>
    /// Null when no resource has exactly that name. The style files can't meet this case, as their
    /// names come from the manifest itself.
    /// </summary>
    static string? Read(Assembly assembly, string file)
    {
        using var stream = assembly.GetManifestResourceStream(file);
        return stream is null ? null : new StreamReader(stream).ReadToEnd();
    }
}

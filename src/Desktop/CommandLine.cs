using System.Globalization;
using Engine;
using GameServer;
using Microsoft.Xna.Framework.Graphics;
using ServerStatics;

namespace Zemvora2.Desktop;

/// <summary>The player can mend it: told in one line, without a stack trace.</summary>
sealed class StartProblem(string message) : Exception(message)
{
    /// <summary>For what also players meet who type no options. The game's own texts may not be there yet.</summary>
    public static string InLanguage(string korean, string english)
    {
        try
        {
            return LocaleUrl.Language == LocaleCode.KO ? korean : english;
        }
        catch (DllNotFoundException) // the window's library, which knows the system's language
        {
            return english;
        }
    }

    /// <summary>What went wrong at first. A missing library comes wrapped, and with advice for programmers after its first sentence.</summary>
    public static string CauseOf(Exception error)
    {
        if (error is NoSuitableGraphicsDeviceException)
            return InLanguage(
                "게임에 필요한 OpenGL을 그래픽 드라이버가 지원하지 않아요. 그래픽 카드 제조사의 최신 드라이버를 설치해 주세요. 원격 데스크톱이나 가상 컴퓨터에서는 실행되지 않을 수 있어요.",
                "The graphics driver doesn't support the OpenGL that the game needs. Please install the newest driver from the maker of the graphics card. The game may not run over a remote desktop or in a virtual machine."
            );
        var cause = error.GetBaseException();
        return cause is DllNotFoundException ? cause.Message.Split(". ")[0] + "." : cause.Message;
    }
}

/// <summary>The program's options, read once at the start.</summary>
sealed record CommandLine
{
    sealed record Option(string Name, string Value, string Help, Func<CommandLine, string, CommandLine> Take);

    static readonly Option[] _options =
    [
        new(
            "--scene",
            "NAME",
            "open a scene directly",
            static (line, text) => line with { Start = line.Start with { Scene = text } }
        ),
        new(
            "--stage",
            "WORLD:NUMBER",
            "play a stage at once, such as island:7",
            static (line, text) => line with { Start = line.Start with { Stage = text } }
        ),
        new(
            "--data",
            "DIR",
            "keep settings and progress in this folder",
            static (line, text) => line with { DataFolder = text }
        ),
        new(
            "--language",
            "CODE",
            "choose the language of the game, such as ko or en",
            static (line, text) => line with { Start = line.Start with { Language = Language(text) } }
        ),
        new(
            "--server",
            "URL",
            "play on this server instead of the program's own",
            static (line, text) => line with { Start = line.Start with { Server = Address(text) } }
        ),
        new(
            "--clock",
            "SHIFT",
            "move the clock of the program's own server, such as +3d, +5h or +30m",
            static (line, text) => line with { Clock = Shifted(text) }
        ),
        new(
            "--seed",
            "N",
            "make the board repeat its chances",
            static (line, text) =>
                line with
                {
                    Seed = (int)Number("--seed", text, int.MinValue, int.MaxValue, whole: true),
                }
        ),
        new(
            "--screenshot",
            "FILE",
            "save the window's picture and end",
            static (line, text) => line with { Screenshot = FileIn("--screenshot", text) }
        ),
        new(
            "--after",
            "SECONDS",
            "when to take that picture; 3 if not given",
            static (line, text) => line with { After = Number("--after", text, 0, 86400) }
        ),
        new(
            "--steps",
            "'STEP; STEP'",
            "take these steps in a player's place, and end",
            static (line, text) => line with { Steps = Walkthrough.Read(text) }
        ),
        new(
            "--controls",
            "FILE",
            "keep in this file what can be clicked and where, for a tool that leads the mouse",
            static (line, text) => line with { ControlsFile = FileIn("--controls", text) }
        ),
    ];

    public StartOptions Start { get; init; } = new();
    public string DataFolder { get; init; } =
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify // it is made when it is used
            ),
            "Zemvora2"
        );
    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public int? Seed { get; init; }
    public string Screenshot { get; init; } = "";
    public double After { get; init; } = 3;
    public string[] Steps { get; init; } = [];
    public string ControlsFile { get; init; } = "";

    public static string Help =>
        string.Join(
            '\n',
            [
                "usage: play [options]",
                .. _options.Select(static option => $"  {$"{option.Name} {option.Value}", -22} {option.Help}"),
                $"  {"--dev", -22} with ./play: build and run the development level, with its debug information",
                $"  {"--help", -22} show this",
                Walkthrough.Help,
            ]
        );

    public static CommandLine Read(string[] arguments)
    {
        var line = new CommandLine();
        for (var i = 0; i < arguments.Length; i++)
        {
            var parts = arguments[i].Split('=', 2);
            var option =
                Array.Find(_options, option => option.Name == parts[0])
                ?? throw new StartProblem(
                    $"There is no option '{arguments[i]}'; there are: {string.Join(", ", _options.Select(static option => option.Name))}, --help"
                );
            var value =
                parts.Length == 2 ? parts[1]
                : ++i < arguments.Length ? arguments[i]
                : "";
            if (value.Length == 0)
                throw new StartProblem($"{option.Name} needs a value: {option.Name} {option.Value}");
            line = option.Take(line, value);
        }
        if (line.Clock is ShiftedClock && line.Start.Server.Length > 0)
            throw new StartProblem("--clock moves the program's own server; give it to the one that --server names");
        return line;
    }

    static double Number(string option, string text, double least, double most, bool whole = false) =>
        double.TryParse(
            text,
            whole ? NumberStyles.AllowLeadingSign : NumberStyles.Float,
            CultureInfo.InvariantCulture,
            out var number
        )
        && number >= least
        && number <= most
            ? number
            : throw new StartProblem($"{option} takes a number from {least} to {most}, not '{text}'");

    static ShiftedClock Shifted(string text) =>
        ShiftedClock.Parse(text) ?? throw new StartProblem($"--clock takes {ShiftedClock.Usage}, not '{text}'");

    static string Language(string text)
    {
        string[] known = [.. LocaleUrl.ShippedLanguages.Order()];
        return known.Contains(text)
            ? text
            : throw new StartProblem($"--language takes {string.Join(" or ", known)}, not '{text}'");
    }

    static string FileIn(string option, string path) =>
        Directory.Exists(Path.GetDirectoryName(Path.GetFullPath(path))) && !Directory.Exists(path)
            ? path
            : throw new StartProblem($"{option} takes a file in a folder that exists, not '{path}'");

    static string Address(string text) =>
        Web.IsAddress(text, out _)
            ? text
            : throw new StartProblem($"--server takes a web address such as http://localhost:8080/, not '{text}'");
}

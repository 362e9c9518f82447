/*
 * Reads the sources of three folders under src/Game/InGame, drops what follows // and what stands
 * in plain quotes, and fails with path, line and code wherever a drawing type is still named.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Zemvora2.Tests;

/// <summary>Board, turn and handlers play without a window, thousands of games at a time. What shows lives in the folder Presentation.</summary>
public sealed partial class RulesDrawNothingTests
{
    [GeneratedRegex(
        @"\b(Sprite|SpriteView|SpriteSet|Drawable|Figure|FigureSlot|Canvas|CanvasGroup|Image|Label|Camera|Assets)\b"
    )]
    private static partial Regex DrawingType { get; }

    [Fact]
    public void The_rules_use_no_drawing_types()
    {
        var inGame = Path.GetFullPath(Path.Combine(Here(), "../../../../src/Game/InGame"));
        var found =
            from folder in (string[])["Board", "Stage", "Handlers"]
            from file in Directory.EnumerateFiles(Path.Combine(inGame, folder), "*.cs", SearchOption.AllDirectories)
            from line in File.ReadLines(file).Index()
            let code = line.Item.Split("//")[0]
            where DrawingType.IsMatch(Regex.Replace(code, "\"[^\"]*\"", ""))
            select $"{Path.GetRelativePath(inGame, file)}:{line.Index + 1}: {code.Trim()}";
        Assert.Empty(found);
    }

    /// <summary>
    /// The caller's own source path is filled in at build time; the first ".." takes off its file
    /// name and the other three lead to the root.
    /// </summary>
    static string Here([CallerFilePath] string file = "") => file;
}

/*
 * Reads the words for one thing into a record of kind, level and fields, and turns names of cells
 * into indices. Read looks up the kind, splits off a level if needed, then checks each name=value
 * against what that kind allows. Cells is used both for values that begin with @ and by the board
 * and way code, so all of them count cells alike. Anything not understood throws a mistake tied to
 * the line.
 */
using System.Text.RegularExpressions;
using static ContentBuilder.StageKinds;

namespace ContentBuilder;

/// <summary>One thing in a cell, with what the stage says about it.</summary>
public sealed partial record StageThing(Kind Kind, int Level, Dictionary<string, List<string>> Fields)
{
    /// <summary>The number in the stage's layer.</summary>
    public int Code => Field("colour") is { } colour ? Array.IndexOf(Toys, colour) : Kind.Code + Level - 1;

    /// <summary>
    /// Gives only the first value when a field was written more than once, and null when it was not
    /// written.
    /// </summary>
    public string? Field(string name) => Fields.TryGetValue(name, out var values) ? values[0] : null;

    /// <summary>Reads "wood2" or "steam_machine direction=1 steam_index=@c3-e3": a name with its level, then what else is to say. Cells are written @c3, rows of them @c3-e3.</summary>
    public static StageThing Read(TextLine line, IEnumerable<string> words)
    {
        // The words are gone through twice, here and in the loop below, so the sequence must give
        // the same words each time.
        var (name, fields) = (
            words.FirstOrDefault() ?? throw line.Mistake("a thing is missing"),
            new Dictionary<string, List<string>>()
        );
        // The full name is tried first, so a kind whose own name ends in a digit is not taken for
        // a level.
        var kind = Find(name);
        var level = 1;
        if (kind is null && Leveled().Match(name) is { Success: true } leveled)
            (kind, level) = (
                Find(leveled.Groups[1].Value),
                int.Parse(leveled.Groups[2].Value, CultureInfo.InvariantCulture)
            );
        if (kind is null)
            throw line.Mistake($"there is no {name}{Spelling.Hint(name, Names)}");
        if (level < 1 || level > kind.Levels)
            throw line.Mistake(
                $"{kind.Name} has {(kind.Levels == 1 ? "no levels" : $"the levels 1 to {kind.Levels}")}"
            );
        foreach (var word in words.Skip(1))
        {
            // Splits at the first "=" only, so a value may itself contain one.
            if (word.Split('=', 2) is not [var field, var value] || value == "")
                throw line.Mistake($"write \"{word}\" as name=value");
            if (!kind.Fields.Contains(field))
                throw line.Mistake($"{kind.Name} knows no {field}{Spelling.Hint(field, kind.Fields)}");
            // A colour may be given as its index in Toys, but is stored by name, because Code
            // searches Toys for that name.
            if (field == "colour" && int.TryParse(value, out var colour) && colour >= 0 && colour < Toys.Length)
                value = Toys[colour];
            if (field == "colour" && !Toys.Contains(value))
                throw line.Mistake($"{value} is no colour{Spelling.Hint(value, Toys)}");
            // A field written again adds a value to its list and does not replace the first.
            if (!fields.TryGetValue(field, out var values))
                fields[field] = values = [];
            values.Add(string.Join(',', value.Split(',').SelectMany(part => Numbers(field, part))));
        }
        var thing = new StageThing(kind, level, fields);
        MinionCheck.Run(line, thing);
        return thing;

        IEnumerable<string> Numbers(string field, string part) =>
            (
                part is ['@', ..] ? Cells(line, part[1..])
                : field != "colour" && NumberOf(kind, field, part) is { } number ? [number]
                : null
            )?.Select(number => number.ToString(CultureInfo.InvariantCulture))
            ?? [part];
    }

    /// <summary>"c3" is a cell: column c, row 3 from the top. "a1-c1-c4" are all cells on the way, corner by corner.</summary>
    public static List<int> Cells(TextLine line, string text)
    {
        var cells = new List<int>();
        foreach (var corner in text.Split('-').Select(Cell))
        {
            if (cells.Count == 0)
            {
                cells.Add(corner);
                continue;
            }
            // The step stays 0 for a slanting way such as a1-b2 and also for a corner repeated at
            // once, such as c3-c3; both are refused.
            var (from, step) = (cells[^1], 0);
            if (from / StageSource.Side == corner / StageSource.Side)
                step = Math.Sign(corner - from);
            else if (from % StageSource.Side == corner % StageSource.Side)
                step = Math.Sign(corner - from) * StageSource.Side;
            if (step == 0)
                throw line.Mistake($"\"{text}\" must go along rows and columns");
            // Starts one step behind the last cell, so no corner is added twice: a1-c1-c4 gives 0,
            // 1, 2, 10, 18, 26.
            for (var at = from + step; at != corner + step; at += step)
                cells.Add(at);
        }
        // A way that comes back keeps its first cell twice: a1-b1-b2-a2-a1 gives 0, 1, 9, 8, 0.
        // StageWays.IsRing relies on that.
        return cells;

        // Takes exactly a small letter a to h and a digit 1 to 8.
        int Cell(string name) =>
            name.Length == 2
            && name[0] - 'a' is >= 0 and < StageSource.Side and var column
            && name[1] - '1' is >= 0 and < StageSource.Side and var row
                ? column + row * StageSource.Side
                : throw line.Mistake(
                    $"\"{name}\" is no cell; write a letter for the column and a number for the row, such as c3"
                );
    }

    /// <summary>
    /// Only one digit from 1 to 9 can be a level: "wood2" splits into wood and 2, while "wood12"
    /// does not match.
    /// </summary>
    [GeneratedRegex("^([a-z_]+?)([1-9])$")]
    private static partial Regex Leveled();
}

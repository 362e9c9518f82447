/*
 * Finds the known word that takes the fewest letter edits to reach, for hints in mistake messages.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace ContentBuilder;

/// <summary>Guesses what a misspelt word was meant to be.</summary>
public static class Spelling
{
    /// <summary>"; did you mean X?" or nothing.</summary>
    public static string Hint(string word, IEnumerable<string> known) =>
        Nearest(word, known) is { } meant ? $"; did you mean {meant}?" : "";

    /// <summary>None when nothing known is near.</summary>
    public static string? Nearest(string word, IEnumerable<string> known)
    {
        var (candidate, distance) = known
            .Distinct()
            .Select(candidate => (candidate, distance: Distance(word, candidate)))
            .OrderBy(pair => pair.distance)
            .FirstOrDefault();
        // A word of 9 letters may be 3 edits away, one of up to 5 letters just 1. With no known
        // words the default pair is (null, 0), which passes and still gives null.
        return distance <= Math.Max(1, word.Length / 3) ? candidate : null;
    }

    static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            // One row of the edit table is enough: corner keeps the value above and to the left
            // before row[j] is overwritten.
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var change = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[b.Length];
    }
}

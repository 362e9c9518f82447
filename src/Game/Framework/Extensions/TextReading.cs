/*
 * Reads numbers and flags with TryParse, so bad input gives 0 or false and never throws.
 */
using System.Globalization;

namespace Zemvora2;

/// <summary>Numbers from texts of files and servers: what can't be read is 0, whatever the machine's region.</summary>
static class TextReading
{
    /// <summary>
    /// Takes a sign and outer spaces, but no commas or decimal point: "1,234" reads as 0.
    /// </summary>
    const NumberStyles Whole =
        NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite;
    /// <summary>
    /// Also takes commas and exponents: "1,234.5" gives 1234.5 and "1e3" gives 1000.
    /// </summary>
    const NumberStyles Real =
        Whole | NumberStyles.AllowDecimalPoint | NumberStyles.AllowThousands | NumberStyles.AllowExponent;

    /// <summary>
    /// Too large counts as unreadable: "3000000000" gives 0 here but is read by Long.
    /// </summary>
    public static int Int(string? text) =>
        int.TryParse(text, Whole, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static long Long(string? text) =>
        long.TryParse(text, Whole, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static double Double(string? text) =>
        double.TryParse(text, Real, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static float Float(string? text) =>
        float.TryParse(text, Real, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static bool Bool(string? text) => bool.TryParse(text, out var value) && value;
}

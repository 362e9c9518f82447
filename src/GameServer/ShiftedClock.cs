using System.Globalization;
using System.Text.RegularExpressions;

namespace GameServer;

/// <summary>The machine's clock, moved ahead or back: for seeing today what the server does on another day.</summary>
public sealed partial class ShiftedClock(TimeSpan shift) : TimeProvider
{
    public const string Usage = "a shift in days, hours or minutes, such as +3d, -2h or +1d30m";

    public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + shift;

    /// <summary>Null when the text is not of the form that <see cref="Usage"/> tells.</summary>
    public static ShiftedClock? Parse(string text)
    {
        var match = ShiftPattern().Match(text);
        if (!match.Success)
            return null;

        int Amount(string unit) =>
            match.Groups[unit].Success ? int.Parse(match.Groups[unit].Value, CultureInfo.InvariantCulture) : 0;

        var shift = new TimeSpan(Amount("days"), Amount("hours"), Amount("minutes"), seconds: 0);
        return new ShiftedClock(text.StartsWith('-') ? -shift : shift);
    }

    [GeneratedRegex("^[+-]?(?=[0-9])((?<days>[0-9]{1,4})d)?((?<hours>[0-9]{1,4})h)?((?<minutes>[0-9]{1,5})m)?$")]
    private static partial Regex ShiftPattern();
}

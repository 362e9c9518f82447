using System.Globalization;
using Zemvora2;

namespace KZMFramework;

/// <summary>
/// The framework's own helpers where they differ from the game's <see cref="ExtensionMethod"/>.
/// No extension methods where names meet: call those by class name.
/// </summary>
public static class KZMExtension
{
    /// <summary>Only no text, "" and exactly "null".</summary>
    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] string? text) =>
        string.IsNullOrEmpty(text) || text == "null";

    public static bool IsNullOrEmpty<T>(
        [System.Diagnostics.CodeAnalysis.NotNullWhen(false)] IReadOnlyCollection<T>? items
    ) => items is null or { Count: 0 };

    /// <summary>1,234,567</summary>
    public static string ToCommaString(this long number) => number.ToString("#,##0", CultureInfo.InvariantCulture);

    public static string ToCommaString(this int number) => ((long)number).ToCommaString();

    public static string ToCommaString(string text) => TextReading.Int(text).ToCommaString();

    public static string ToShortString(this string text, int length, string suffix) =>
        text.Length > length ? text.Start(length) + suffix : text;

    public static bool IsItSameDay(this DateTime one, DateTime other) => one.Date == other.Date;

    public static void AddByList<TKey, TValue>(this IDictionary<TKey, List<TValue>> map, TKey key, TValue value)
    {
        if (!map.TryGetValue(key, out var list))
            map[key] = list = [];
        list.Add(value);
    }

    public static T PopAt<T>(this List<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }
}

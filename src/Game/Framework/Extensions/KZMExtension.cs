/*
 * Gives framework code small helpers for text, collections and copies. Some are worked out here,
 * with parsing left to TextReading and deep copies to StoredForm; the group at the end passes its
 * calls straight on to the game's ExtensionMethod. Methods declared without "this" are called by
 * class name, so they don't compete with the game's extension methods where both namespaces are
 * imported. The StringHelper here forwards Format in the same way, so both namespaces fill in
 * texts by the same rules. Nothing here keeps state.
 */
using Zemvora2;

namespace KZMFramework;

/// <summary>
/// The framework's own helpers where they differ from the game's <see cref="ExtensionMethod"/>.
/// No extension methods where names meet: call those by class name.
/// </summary>
public static partial class KZMExtension
{
    /// <summary>Only no text, "" and exactly "null".</summary>
    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] string? text) =>
        string.IsNullOrEmpty(text) || text == "null";

    /// <summary>
    /// Null counts as empty. Only Count is read, so the items are never walked through.
    /// </summary>
    public static bool IsNullOrEmpty<T>(
        [System.Diagnostics.CodeAnalysis.NotNullWhen(false)] IReadOnlyCollection<T>? items
    ) => items is null or { Count: 0 };

    /// <summary>1,234,567</summary>
    public static string ToCommaString(this long number) => number.ToString("#,##0");

    /// <summary>
    /// The cast picks the long overload; without it this method would call itself without end.
    /// </summary>
    public static string ToCommaString(this int number) => ((long)number).ToCommaString();

    /// <summary>
    /// "1234567" gives "1,234,567". Text that is no whole number, or is too large for an int, gives
    /// "0", and so does text that already has commas.
    /// </summary>
    public static string ToCommaString(string text) => TextReading.Int(text).ToCommaString();

    /// <summary>
    /// The limit leaves out the suffix: with length 5, a text of 5 letters stays as it is, while
    /// one of 6 is cut and then gets the suffix on top.
    /// </summary>
    public static string ToShortString(this string text, int length, string suffix) =>
        text.Length > length ? text.Start(length) + suffix : text;

    /// <summary>
    /// Compares the calendar dates as they stand and converts no time zones.
    /// </summary>
    public static bool IsItSameDay(this DateTime one, DateTime other) => one.Date == other.Date;

    public static void AddByList<TKey, TValue>(this IDictionary<TKey, List<TValue>> map, TKey key, TValue value)
    {
        // A new list goes into the map before the value is added, so the value lands in the list
        // that the map holds.
        if (!map.TryGetValue(key, out var list))
            map[key] = list = [];
        list.Add(value);
    }

    public static T PopAt<T>(this List<T> list, int index)
    {
        // The item is read before the removal, because later items then move down one place. A bad
        // index throws here, with the list still unchanged.
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }

    /// <summary>
    /// Only "true", in any case, gives true; "1" and null give false.
    /// </summary>
    public static bool ToBool(this string? text) => TextReading.Bool(text);

    /// <summary>
    /// The list is new but its elements are shared; DeepCopy is for separate ones.
    /// </summary>
    public static List<T> Copy<T>(this List<T> list) => [.. list];

    /// <summary>For what an object file can hold; anything else is an error.</summary>
    public static T DeepCopy<T>(T item)
        where T : class => StoredForm.Read<T>(StoredForm.Write(item));

    public static int IndexOf<T>(T[] array, T item) => Array.IndexOf(array, item);

    public static bool Contains<T>(T[] array, T item) => IndexOf(array, item) >= 0;

    public static void ForEach<T>(this T[] array, Action<T> action) => Array.ForEach(array, action);

    // --- the same as the game's ----------------------------------------------

    public static int ToInt(string? text) => ExtensionMethod.ToInt(text);

    public static int IntValue(string? text) => ExtensionMethod.IntValue(text);

    public static float ToFloat(string? text) => ExtensionMethod.ToFloat(text);

    public static float FloatValue(string? text) => ExtensionMethod.FloatValue(text);

    public static double ToDouble(string? text) => ExtensionMethod.ToDouble(text);

    public static double DoubleValue(string? text) => ExtensionMethod.DoubleValue(text);

    public static bool BoolValue(string? text) => ExtensionMethod.BoolValue(text);

    public static string MD5(string text) => ExtensionMethod.MD5(text);

    public static string UTF8(string text) => ExtensionMethod.UTF8(text);

    public static string Unicode(string text) => ExtensionMethod.Unicode(text);

    public static string Escape(string text) => ExtensionMethod.Escape(text);

    public static string Unescape(string text) => ExtensionMethod.Unescape(text);

    public static string ConvertClassString(string text) => ExtensionMethod.ConvertClassString(text);

    public static string Short(string text, int length = 7) => ExtensionMethod.Short(text, length);

    public static string Join<T>(IEnumerable<T>? list, string delimiter = ",") => ExtensionMethod.Join(list, delimiter);

    public static string Obj2String(object item) => ExtensionMethod.Obj2String(item);

    public static string ToStringTab(object item) => ExtensionMethod.ToStringTab(item);

    public static void Shuffle<T>(IList<T> list) => ExtensionMethod.Shuffle(list);

    public static void AddOrAssign<TKey, TValue>(IDictionary<TKey, TValue> map, TKey key, TValue value) =>
        ExtensionMethod.AddOrAssign(map, key, value);
}

/// <summary>The framework's name for the game's <see cref="Zemvora2.StringHelper"/>.</summary>
public static class StringHelper
{
    public static string Format(string format, params object?[] args) => Zemvora2.StringHelper.Format(format, args);
}

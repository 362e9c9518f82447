/*
 * Turns keys into texts in the player's language, fits Korean particles to them, and adds helpers
 * for encrypted strings, popup parameters, scene objects and rectangles. Locale with arguments
 * escapes the string ones and then fills them in through StringHelper.Format. ConvertPost needs
 * the finished text, because the letter before a particle mark decides the form; it fetches that
 * form through Locale too. Rectangle edges are counted inward from the anchors, so the getters for
 * right and top turn the sign of the stored offset.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;
using KZMFramework;

namespace Zemvora2;

/// <summary>Texts in the player's language, and helpers for popup parameters and views.</summary>
public static partial class ProjectExtension
{
    // Particles that depend on the word before them: after an open syllable, else.
    static readonly (string Macro, string Open, string Closed)[] Particles =
    [
        ("[ro_euro]", "KR_RO", "KR_EURO"),
        ("[i_ga]", "KR_GA", "KR_I"),
        ("[eun_neun]", "KR_NEUN", "KR_EUN"),
        ("[eul_reul]", "KR_REUL", "KR_EUL"),
        ("[wa_gwa]", "KR_WA", "KR_GWA"),
    ];

    /// <summary>The text of the key; a missing key gives the key itself.</summary>
    public static string Locale(this string? key) => Statics.Instance.locale.GetText(key) ?? "";

    /// <summary>Only the text itself may hold tags: what is put into it may be a name that a player has chosen.</summary>
    public static string Locale(this string? key, params object?[] args)
    {
        // A missing key comes back as its own text and is then formatted like any other.
        var text = key.Locale();
        // Without arguments the text skips formatting, so braces in it stay as they are.
        if (args.Length == 0 || text.Length == 0)
            return text;
        // Only strings are escaped. Numbers go through unchanged, so that a format such as {1:D2}
        // still works on them.
        return StringHelper.Format(
            text,
            [.. args.Select(static arg => arg is string part ? Markup.Escape(part) : arg)]
        );
    }

    /// <summary>Puts the right Korean particle after each word.</summary>
    public static string ConvertPost(this string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        foreach (var (macro, open, closed) in Particles)
        {
            // Marks that don't occur are skipped without a lookup. A mark at the very start has no
            // letter before it and takes the closed form.
            var at = text.LastIndexOf(macro, StringComparison.Ordinal);
            if (at >= 0)
                text = text.Replace(macro, (at > 0 && EndsOpen(text[at - 1]) ? open : closed).Locale());
        }
        return text;
    }

    /// <summary>
    /// The digits 2, 4, 5 and 9 are read in Korean as i, sa, o and gu, which end in a vowel. '&gt;'
    /// closes a markup tag and counts as open as well. A letter that is neither listed nor a Korean
    /// syllable counts as closed.
    /// </summary>
    static bool EndsOpen(char letter) =>
        letter is '2' or '4' or '5' or '9' or '>'
        || (KZMCommon.IsSyllable(letter) && !KZMCommon.HasFinalConsonant(letter));

    /// <summary>
    /// Null, empty and blank texts come back unchanged. Others are trimmed first, so spaces around
    /// the text don't survive a round trip.
    /// </summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Encrypt(this string? text) =>
        string.IsNullOrWhiteSpace(text) ? text : AES.Encrypt(text.Trim());

    /// <summary>
    /// Form decoding reads '+' as a space; spaces are turned back into '+' before the cipher sees
    /// the text.
    /// </summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Decrypt(this string? text) =>
        string.IsNullOrEmpty(text) ? text : AES.Decrypt(text.Replace(' ', '+'));

    /// <summary>Drops what the game's font can't show, pictures above all.</summary>
    public static string RemoveEmoji(this string? text) =>
        text is null
            ? ""
            : string.Concat(
                text.Where(letter =>
                    CharUnicodeInfo.GetUnicodeCategory(letter)
                        is not (
                            UnicodeCategory.Control
                            or UnicodeCategory.Format
                            or UnicodeCategory.Surrogate
                            or UnicodeCategory.PrivateUse
                            or UnicodeCategory.OtherNotAssigned
                            or UnicodeCategory.EnclosingMark
                        )
                )
            );

    /// <summary>The digits and dots that the text ends in, else the first "1.2.3" in it.</summary>
    public static string ParseOSVersion(this string text) =>
        TrailingVersion().Match(text) is { Success: true } atEnd ? atEnd.Value : ThreePartVersion().Match(text).Value;

    /// <summary>
    /// The colour is given without '#', since the tag adds its own.
    /// </summary>
    public static string Color(this string text, string color) => $"<color=#{color}>{text}</color>";

    public static void AddSafely(this Hashtable table, object key, object? value)
    {
        // The first value for a key stays. Hashtable.Add would throw on a second one.
        if (!table.ContainsKey(key))
            table.Add(key, value);
    }

    /// <summary>
    /// A missing key reads as null from a Hashtable, so it gives false, as does a value that is no
    /// bool.
    /// </summary>
    public static bool CheckAsBoolean(this Hashtable table, object key) => table[key] is true;

    /// <summary>
    /// The fallback covers a missing key and a stored null. Other values are converted, so "12"
    /// gives 12, while text that is no number throws.
    /// </summary>
    public static int CheckAsInteger(this Hashtable table, object key, int missing = 0) =>
        table[key] is { } value ? Convert.ToInt32(value) : missing;

    /// <summary>
    /// Works for enums of any underlying type, but a value beyond the range of int throws.
    /// </summary>
    public static int ConvertToId(this Enum id) => Convert.ToInt32(id);

    /// <summary>How ids stand in server keys.</summary>
    public static string ConvertToStrId(this Enum id) => $"{id.ConvertToId()}";

    /// <summary>
    /// A null view is passed over without an error.
    /// </summary>
    public static void SetActive(this Behaviour? view, bool active) => view?.Object.SetActive(active);

    /// <summary>
    /// Writes the whole position back with only X changed, so Y stays.
    /// </summary>
    public static void SetLocalX(this SceneObject item, float x) => item.Position = item.Position with { X = x };

    public static void SetLocalY(this SceneObject item, float y) => item.Position = item.Position with { Y = y };

    /// <summary>
    /// Turns the sign of the present scale, so a second call undoes the first.
    /// </summary>
    public static void FlipX(this SceneObject item) => item.Scale *= new Vector2(-1, 1);

    public static void FlipY(this SceneObject item) => item.Scale *= new Vector2(1, -1);

    // --- rectangles: sizes are what they have beyond their anchors, edges are distances inward ---

    public static void SetWidth(this SceneObject item, float width) => item.AddRect().SetWidth(width);

    public static void SetHeight(this SceneObject item, float height) => item.AddRect().SetHeight(height);

    public static void SetWidth(this Rect rect, float width) => rect.SetSizeDeltaWidth(width);

    public static void SetHeight(this Rect rect, float height) => rect.SetSizeDeltaHeight(height);

    public static float GetWidth(this Rect rect) => rect.SizeDelta.X;

    public static float GetHeight(this Rect rect) => rect.SizeDelta.Y;

    /// <summary>
    /// Multiplies the present size and leaves the item's Scale alone; repeated calls add up, so 2
    /// and then 2 gives four times the size.
    /// </summary>
    public static void SetScale(this Rect rect, float factor) => rect.SizeDelta *= factor;

    public static void SetLeft(this Rect rect, float value) => rect.SetOffsetLeft(value);

    public static float GetLeft(this Rect rect) => rect.OffsetMin.X;

    public static void SetBottom(this Rect rect, float value) => rect.SetOffsetBottom(value);

    public static float GetBottom(this Rect rect) => rect.OffsetMin.Y;

    public static void SetRight(this Rect rect, float value) => rect.SetOffsetRight(value);

    /// <summary>
    /// OffsetMax grows to the right, so an offset of -20 means an edge 20 inward.
    /// </summary>
    public static float GetRight(this Rect rect) => -rect.OffsetMax.X;

    public static void SetTop(this Rect rect, float value) => rect.SetOffsetTop(value);

    public static float GetTop(this Rect rect) => -rect.OffsetMax.Y;

    public static void SetNineSlicedRect(this Rect rect, float left, float top, float right, float bottom) =>
        rect.SetOffsetLeft(left).SetOffsetTop(top).SetOffsetRight(right).SetOffsetBottom(bottom);

    /// <summary>
    /// Tried first: "iOS 17.5" gives "17.5".
    /// </summary>
    [GeneratedRegex("[0-9.]+$")]
    private static partial Regex TrailingVersion();

    /// <summary>
    /// Used when the text doesn't end in a version: "10.0.19045 64bit" gives "10.0.19045". With no
    /// match at all the result is "".
    /// </summary>
    [GeneratedRegex(@"[0-9]+\.[0-9]+\.[0-9]+")]
    private static partial Regex ThreePartVersion();
}

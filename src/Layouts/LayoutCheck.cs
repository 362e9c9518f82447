/*
 * Checks a layout's nodes against the elements and words of ControlTypes and adds what it finds to
 * the caller's list of errors. Check goes down the tree, finds for each value the control that
 * understands its word, and hands the value to CheckValue with the form that it must have.
 * Expected judges the text by that form. An error doesn't stop the check, so one run reports all
 * that it finds.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using ContentBuilder;
using Engine;

namespace Layouts
{
    /// <summary>Finds what a layout says that nobody would understand.</summary>
    sealed class LayoutCheck
    {
        readonly ControlTypes _types;
        readonly LayoutStyles _styles;
        readonly List<LayoutError> _errors;

        public LayoutCheck(ControlTypes types, LayoutStyles styles, List<LayoutError> errors)
        {
            _types = types;
            _styles = styles;
            _errors = errors;
        }

        /// <summary>A node and all below it; the root of a view also understands the words of the view's class.</summary>
        public void Check(LayoutNode node, LayoutControl? view)
        {
            var controls = _types.Controls;
            if (node.Control != LayoutControls.Group && controls.Find(node.Control) is null)
                Report(node, $"There is no element '{node.Control}'{Nearest(node.Control, controls.Elements)}");
            var parts = controls.PartsOf(node, out var main);
            foreach (var value in node.Values)
            {
                // Place words are looked up first and checked by their own form, whatever the
                // element is.
                if (LayoutControls.PlaceWords.TryGetValue(value.Key, out var form))
                {
                    CheckValue(value.Key, value.Value, form);
                    continue;
                }
                // The view's own words come before those of the node's parts.
                var hearer =
                    view != null && view.Words.ContainsKey(value.Key)
                        ? view
                        : LayoutControls.Hearer(value.Key, parts, main);
                // A word that no part understands is an error if the value is the node's own. One
                // that isn't its own is reported only when the word is unknown to the controls
                // altogether.
                if (hearer != null)
                    CheckValue(value.Key, value.Value, hearer.Words[value.Key].Type);
                else if (value.Value.IsOwn || !controls.IsWord(value.Key))
                    Report(
                        value.Value,
                        $"{node.Control} doesn't understand '{value.Key}'{Nearest(value.Key, controls.WordsOn(parts))}"
                    );
            }
            // Null, since the view's words hold for the root alone.
            foreach (var child in node.Children)
                Check(child, null);
        }

        void CheckValue(string word, LayoutValue value, string form)
        {
            var text = value.Text;
            // A list is checked word by word, with one "[]" taken off the form: "Color[]" checks
            // each word as "Color". Each word keeps the file and line of the whole value, so that
            // its error points there.
            if (form.EndsWith("[]"))
            {
                foreach (var item in LayoutStyles.Words(text))
                    CheckValue(
                        word,
                        new LayoutValue(item, value.File, value.Line, value.IsOwn),
                        form.Substring(0, form.Length - 2)
                    );
                return;
            }
            var expected = Expected(text, form);
            if (expected != null)
                Report(value, $"{word}=\"{text}\": expected {expected}");
        }

        /// <summary>What would have been right, if the text isn't.</summary>
        string? Expected(string text, string form)
        {
            // Null means that the text is right; anything else is the end of the sentence
            // "expected ...". Forms such as "Single" or "Left|Right" come from
            // ControlTypes.FormOf.
            var words = LayoutStyles.Words(text).ToList();
            switch (form)
            {
                case "number":
                case "Single":
                    return words.Count == 1 && IsNumber(text) ? null : "a number";
                case "Int32":
                    return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out _)
                        ? null
                        : "a whole number";
                case "bool":
                case "Boolean":
                    // Capitals matter here, so "Yes" is refused, while the names of an enumeration
                    // are compared without regard to case.
                    return text is "yes" or "no" or "true" or "false" ? null : "yes or no";
                case "size":
                    return text is "fill" or "fit" || IsNumber(text) ? null : "a number, fill or fit";
                // Each word is judged by the case "size" above: "fill 40" is right, "fill 40 10"
                // is not.
                case "size size":
                    return words.Count is 1 or 2 && words.All(word => Expected(word, "size") is null)
                        ? null
                        : "width and height, each a number, fill or fit";
                case "number number":
                case "Vector2":
                    return words.Count is 1 or 2 && words.All(IsNumber) ? null : "one or two numbers";
                case "edges":
                case "Vector4":
                    // Three numbers are refused, as they are neither pairs nor all four edges.
                    return words.Count is 1 or 2 or 4 && words.All(IsNumber)
                        ? null
                        : "one number, two (sides, ends) or four (left, top, right, bottom)";
                case "place":
                    return words.All(word => word is "left" or "right" or "top" or "bottom" or "center")
                        ? null
                        : "left, right, top, bottom or center";
                case "Color":
                    // The length counts the "#", so 7 and 9 stand for six and eight hex digits. A
                    // colour of the styles is found by its bare name.
                    return
                        _styles.Colors.ContainsKey(text)
                        || (text.StartsWith("#") && text.Length is 7 or 9 && text.Skip(1).All(Uri.IsHexDigit))
                        ? null
                        : "#RRGGBB, #RRGGBBAA or a colour of the styles";
                default:
                    // A form without "|" that has no case above, such as "String", takes any text.
                    if (form.IndexOf('|') < 0)
                        return null;
                    // For "Left|Right" the text "left" is right, and "up" gets the answer "left,
                    // right".
                    return form.Split('|').Contains(text, StringComparer.OrdinalIgnoreCase)
                        ? null
                        : form.Replace("|", ", ").ToLowerInvariant();
            }
        }

        /// <summary>
        /// The invariant culture makes the point the decimal sign everywhere: "0.5" is a number,
        /// "0,5" is not.
        /// </summary>
        static bool IsNumber(string text) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out _);

        void Report(LayoutNode node, string text) => _errors.Add(new LayoutError(node.File, node.Line, text));

        void Report(LayoutValue value, string text) => _errors.Add(new LayoutError(value.File, value.Line, text));

        /// <summary>
        /// Offers the nearest known word, or lists them all, sorted and without repeats, when none
        /// is near.
        /// </summary>
        static string Nearest(string word, IEnumerable<string> known) =>
            Spelling.Nearest(word, known) is { } meant
                ? $"; did you mean '{meant}'?"
                : "; known are " + string.Join(", ", known.Distinct().OrderBy(name => name, StringComparer.Ordinal));
    }
}

/*
 * Merges styles into layouts. Add gathers styles, colours and looks, and must have run for the
 * styles documents before Read turns a layout into nodes, because styles are looked up during
 * reading. Read makes a node for an element and lets Take work in the general styles and then the
 * element itself. Take follows the styles it names, writes attributes over what is already there,
 * and goes back to Read for child elements, so the last writer wins. Mistakes that these steps
 * find collect in Errors while reading goes on.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml;
using System.Xml.Linq;

namespace Engine
{
    /// <summary>
    /// The shared looks. A style is written as the element that it dresses: without a name it holds for every one,
    /// with a small name it is asked for by <c>style="…"</c>, with a capital one it is an element of its own.
    /// </summary>
    public sealed class LayoutStyles
    {
        /// <summary>
        /// An empty Name marks the style that holds for every node of the control. The file is kept
        /// so that values and errors point to where the style was written.
        /// </summary>
        readonly Dictionary<(string Control, string Name), (XElement Style, string File)> _styles =
            new Dictionary<(string, string), (XElement, string)>();
        /// <summary>
        /// _elements leads from an element that a style defines to the control behind it, such as
        /// Title to Text.
        /// </summary>
        readonly Dictionary<string, string> _elements = new Dictionary<string, string>(),
            _colors = new Dictionary<string, string>();
        readonly List<string> _looks = new List<string>();

        public List<LayoutError> Errors { get; } = new List<LayoutError>();
        public IReadOnlyDictionary<string, string> Colors => _colors;

        /// <summary>Other looks of the same styles: <c>picture.space="…"</c> holds while that look is chosen.</summary>
        public IReadOnlyList<string> Looks => _looks;

        /// <summary>True for a file of styles; every other one is a layout.</summary>
        public static bool IsStyles(XDocument document) => document.Root?.Name.LocalName == "Styles";

        public void Add(XDocument document, string file)
        {
            _looks.AddRange(Words((string?)document.Root!.Attribute("looks")));
            foreach (var style in document.Root.Elements())
            {
                if (style.Name.LocalName == "Colors")
                {
                    foreach (var color in style.Attributes())
                        _colors[color.Name.LocalName] = color.Value;
                    continue;
                }
                // A style written as Title is filed under Text, but only if Title was added before
                // it; the order of styles and files matters here.
                var control = ControlOf(style.Name.LocalName);
                var name = (string?)style.Attribute("name") ?? "";
                if (_styles.ContainsKey((control, name)))
                    Errors.Add(
                        new LayoutError(file, LineOf(style), $"The style '{name}' of {control} is there already")
                    );
                // A duplicate is reported above, yet the later style still replaces the earlier
                // one.
                _styles[(control, name)] = (style, file);
                if (name.Length > 0 && char.IsUpper(name[0]))
                    _elements[name] = control;
            }
        }

        /// <summary>The layout as a tree of nodes, each with what its styles say and then what it says itself.</summary>
        public LayoutNode Read(XDocument document, string file, string look = "") => Read(document.Root!, file, look);

        /// <summary>Every style in every look, as a node that has nothing else.</summary>
        public IEnumerable<LayoutNode> ReadStyles()
        {
            // The empty look stands for none chosen. Two looks and five styles give fifteen nodes.
            // They are made as the caller enumerates, so Errors is only complete after the last
            // one.
            foreach (var look in _looks.Prepend(""))
            foreach (var style in _styles)
            {
                var node = new LayoutNode(style.Key.Control, style.Value.File, LineOf(style.Value.Style));
                Take(node, style.Value.Style, style.Value.File, look, 1);
                yield return node;
            }
        }

        /// <summary>
        /// General styles come first, so the element can override them. Distinct keeps a Text from
        /// taking its general style twice, which would double any children that the style brings.
        /// </summary>
        LayoutNode Read(XElement element, string file, string look)
        {
            var node = new LayoutNode(ControlOf(element.Name.LocalName), file, LineOf(element));
            // What holds for every text also holds for those on other elements.
            foreach (var control in new[] { "Text", node.Control }.Distinct())
                if (_styles.TryGetValue((control, ""), out var general))
                    Take(node, general.Style, general.File, look, 1);
            Take(node, element, file, look, 0);
            foreach (var name in Words((string?)element.Attribute("name")))
                node.Names.Add(new LayoutName(name));
            return node;
        }

        string ControlOf(string element) => _elements.TryGetValue(element, out var control) ? control : element;

        /// <summary>
        /// depth is 0 for the layout's element and grows by one with each style followed. A chain
        /// of nine styles below an element still works; a tenth is reported as a loop, which ends
        /// the recursion.
        /// </summary>
        void Take(LayoutNode node, XElement element, string file, string look, int depth)
        {
            var styles = Words((string?)element.Attribute("style"));
            // The element's own style goes first, so that style="…" can override it: a Title with
            // style="big" takes Title, then big, then its own attributes.
            if (_elements.ContainsKey(element.Name.LocalName))
                styles = styles.Prepend(element.Name.LocalName);
            foreach (var style in styles)
            {
                if (!_styles.TryGetValue((node.Control, style), out var found))
                    Errors.Add(
                        new LayoutError(
                            file,
                            LineOf(element),
                            $"There is no style '{style}' for {node.Control}; there are: {KnownFor(node.Control)}"
                        )
                    );
                else if (depth > 8)
                    Errors.Add(new LayoutError(file, LineOf(element), $"The style '{style}' leads back to itself"));
                else
                    Take(node, found.Style, found.File, look, depth + 1);
            }
            // With the look "space", picture="a" and picture.space="b" on one element give "b" in
            // either order, because the plain word is skipped when a form for the look exists.
            // Without a look the result is "a".
            foreach (var attribute in element.Attributes())
            {
                var word = attribute.Name.LocalName;
                if (word == "name" || word == "style")
                    continue;
                var dot = word.IndexOf('.');
                if (dot > 0)
                {
                    var wanted = word.Substring(dot + 1);
                    if (!_looks.Contains(wanted))
                        Errors.Add(
                            new LayoutError(
                                file,
                                LineOf(attribute),
                                $"There is no look '{wanted}'; there are: {string.Join(", ", _looks)}"
                            )
                        );
                    // Forms for other looks are dropped; the wanted one is stored under its plain
                    // word, so readers of the node never see the look.
                    if (wanted != look)
                        continue;
                    word = word.Substring(0, dot);
                }
                else if (look.Length > 0 && element.Attribute(word + "." + look) != null)
                    continue;
                node.Values[word] = new LayoutValue(attribute.Value, file, LineOf(attribute), isOwn: depth == 0);
            }
            // This runs for styles too, so children written in a style join the node, ahead of the
            // element's own. Read starts them at depth 0, so their attributes count as own values.
            foreach (var child in element.Elements())
                node.Children.Add(Read(child, file, look));
        }

        string KnownFor(string control) =>
            string.Join(
                ", ",
                _styles.Keys.Where(key => key.Control == control && key.Name.Length > 0).Select(key => key.Name)
            );

        /// <summary>
        /// A missing attribute arrives as null and gives no words, so callers need no test.
        /// </summary>
        public static IEnumerable<string> Words(string? text) =>
            (text ?? "").Split(new[] { ' ', '\t', '\n', '\r' }, StringSplitOptions.RemoveEmptyEntries);

        /// <summary>
        /// Gives 0 when the document was loaded without LoadOptions.SetLineInfo.
        /// </summary>
        static int LineOf(XObject item) => ((IXmlLineInfo)item).LineNumber;
    }
}

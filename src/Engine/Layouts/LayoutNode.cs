using System.Collections.Generic;

namespace Engine
{
    /// <summary>A mistake in a layout or a style, with its place.</summary>
    public sealed class LayoutError
    {
        public LayoutError(string file, int line, string text)
        {
            File = file;
            Line = line;
            Text = text;
        }

        public string File { get; }
        public int Line { get; }
        public string Text { get; }

        public override string ToString() => File + "(" + Line + "): " + Text;
    }

    /// <summary>One attribute, from the layout itself or from a style.</summary>
    public sealed class LayoutValue
    {
        public LayoutValue(string text, string file, int line, bool isOwn)
        {
            Text = text;
            File = file;
            Line = line;
            IsOwn = isOwn;
        }

        public string Text { get; }
        public string File { get; }
        public int Line { get; }

        /// <summary>The layout says it itself; a style may speak of parts that this node doesn't have.</summary>
        public bool IsOwn { get; }
    }

    /// <summary>
    /// One node of a layout with its styles worked in. The generator that makes the fields and the loader
    /// that makes the objects read layouts through this same class, so both see the same thing.
    /// </summary>
    public sealed class LayoutNode
    {
        public LayoutNode(string control, string file, int line)
        {
            Control = control;
            File = file;
            Line = line;
        }

        /// <summary>The control behind the element: a style of its own, such as Title, is a Text.</summary>
        public string Control { get; }
        public string File { get; }
        public int Line { get; }

        /// <summary>The fields it fills; the first one names the object.</summary>
        public List<LayoutName> Names { get; } = new List<LayoutName>();
        public Dictionary<string, LayoutValue> Values { get; } = new Dictionary<string, LayoutValue>();
        public List<LayoutNode> Children { get; } = new List<LayoutNode>();

        public string? this[string word] => Values.TryGetValue(word, out var value) ? value.Text : null;
    }

    /// <summary>A field's name: "TXT_title" is one field, "TXT_price_LIST" and "_cells[]" collect every node of that name.</summary>
    public sealed class LayoutName
    {
        public LayoutName(string text)
        {
            IsList = text.EndsWith("_LIST") || text.EndsWith("[]");
            Text = text.EndsWith("[]") ? text.Substring(0, text.Length - 2) : text;
        }

        public string Text { get; }
        public bool IsList { get; }

        /// <summary>"TXT" of "TXT_title"; empty when the name has none.</summary>
        public string Prefix => Text.IndexOf('_') is var end && end > 0 ? Text.Substring(0, end) : "";
    }
}

using System.Collections.Generic;
using System.Linq;

namespace Engine
{
    /// <summary>What layouts know of one class: its element and the words that set its properties.</summary>
    public sealed class LayoutControl
    {
        public LayoutControl(string element, string type, string prefix = "", string key = "", string with = "")
        {
            Element = element;
            Type = type;
            Prefixes = LayoutStyles.Words(prefix).ToList();
            Key = key;
            With = LayoutStyles.Words(with).ToList();
        }

        public string Element { get; }

        /// <summary>Full name of the class.</summary>
        public string Type { get; }
        public List<string> Prefixes { get; }
        public string Key { get; }
        public List<string> With { get; }

        /// <summary>Word to name and type of the property.</summary>
        public Dictionary<string, (string Property, string Type)> Words { get; } =
            new Dictionary<string, (string, string)>();
    }

    /// <summary>The vocabulary of layouts, gathered from the classes that carry a ControlAttribute.</summary>
    public sealed class LayoutControls
    {
        readonly Dictionary<string, LayoutControl> _byElement = new Dictionary<string, LayoutControl>();

        /// <summary>A plain node: a rectangle that holds others.</summary>
        public const string Group = "Group";

        /// <summary>The words that every node understands, with the form of their values.</summary>
        public static readonly Dictionary<string, string> PlaceWords = new Dictionary<string, string>
        {
            ["at"] = "place",
            ["pivot"] = "place",
            ["x"] = "number",
            ["y"] = "number",
            ["width"] = "size",
            ["height"] = "size",
            ["size"] = "size size",
            ["margin"] = "edges",
            ["scale"] = "number number",
            ["turn"] = "number",
            ["depth"] = "number",
            ["active"] = "bool",
            ["aside"] = "bool",
            ["repeat"] = "number",
            ["record"] = "text",
        };

        public IEnumerable<string> Elements => _byElement.Keys;

        public void Add(LayoutControl control) => _byElement[control.Element] = control;

        public LayoutControl? Find(string element) => _byElement.TryGetValue(element, out var control) ? control : null;

        /// <summary>The control whose fields begin with this.</summary>
        public LayoutControl? ByPrefix(string prefix) =>
            prefix.Length == 0 ? null : _byElement.Values.FirstOrDefault(control => control.Prefixes.Contains(prefix));

        /// <summary>All controls of a node in the order in which they draw: those of its element, those its words ask for, and those its names promise.</summary>
        public List<LayoutControl> PartsOf(LayoutNode node, out LayoutControl? main)
        {
            var parts = new List<LayoutControl>();
            main = Find(node.Control);
            if (main != null)
            {
                foreach (var with in main.With)
                    if (Find(with) is { } part)
                        parts.Add(part);
                parts.Add(main);
            }
            foreach (var control in _byElement.Values)
            {
                if (parts.Contains(control))
                    continue;
                var asked =
                    (control.Key.Length > 0 && node.Values.ContainsKey(control.Key))
                    || node.Names.Any(name => control.Prefixes.Contains(name.Prefix));
                if (asked)
                    parts.Add(control);
            }
            // The picture lies under whatever else the node shows.
            var image = parts.FindIndex(part => part.Element == "Image");
            if (image > 0)
            {
                parts.Insert(0, parts[image]);
                parts.RemoveAt(image + 1);
            }
            return parts;
        }

        /// <summary>Which part of a node a word speaks to; its main control hears first.</summary>
        public static LayoutControl? Hearer(string word, List<LayoutControl> parts, LayoutControl? main) =>
            main != null && main.Words.ContainsKey(word)
                ? main
                : parts.FirstOrDefault(part => part.Words.ContainsKey(word));

        /// <summary>Fields below such a node belong to a small record of their own.</summary>
        public static bool IsGroup(LayoutNode node) =>
            node.Values.ContainsKey("record") || node.Names.Any(name => name.Prefix == "CLS");

        /// <summary>All words that a node with these parts may use, those of the parts that a word can add included.</summary>
        public IEnumerable<string> WordsOn(List<LayoutControl> parts) =>
            parts
                .Union(_byElement.Values.Where(control => control.Key.Length > 0))
                .SelectMany(control => control.Words.Keys)
                .Concat(PlaceWords.Keys);

        /// <summary>True when some control knows the word, though perhaps not one of this node.</summary>
        public bool IsWord(string word) => _byElement.Values.Any(control => control.Words.ContainsKey(word));
    }
}

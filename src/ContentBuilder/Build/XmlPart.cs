/*
 * Wraps an XML element so that attributes are read with a type, a default and a mistake that
 * points at the line. Load opens a file and checks its root; Parts leads to the children. Text,
 * Whole, Flag and the Number with a default go through Find, which records the name, so a caller
 * has to ask for every attribute it knows, absent ones too, before it calls End.
 */
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder;

/// <summary>An element of a source file. It remembers what was asked of it, so that <see cref="End"/> can name misspelt attributes.</summary>
public sealed class XmlPart(XElement element, string file)
{
    readonly List<string> _asked = [];

    public string Name => element.Name.LocalName;
    public string File => file;
    public int Line => LineOf(element);
    /// <summary>
    /// Wraps the children anew on each enumeration, so End has to be called on the same object that
    /// was asked.
    /// </summary>
    public IEnumerable<XmlPart> Parts => element.Elements().Select(child => new XmlPart(child, file));

    public static XmlPart Load(string file, string rootName)
    {
        var root = new XmlPart(LoadDocument(file).Root!, file);
        return root.Name == rootName
            ? root
            : throw root.Mistake($"the file starts with <{root.Name}>, not with <{rootName}>");
    }

    public static XDocument LoadDocument(string file)
    {
        try
        {
            // Without SetLineInfo LineOf would give 0 and mistakes would lose their place.
            return XDocument.Load(file, LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            throw new MistakeException(file, error.LineNumber, error.Message);
        }
    }

    public static int LineOf(XObject item) => ((IXmlLineInfo)item).LineNumber;

    public MistakeException Mistake(string text) => new(file, Line, text);

    public string? Find(string attribute)
    {
        _asked.Add(attribute);
        return element.Attribute(attribute)?.Value;
    }

    /// <summary>
    /// An empty value counts as absent here, while Find gives it back as an empty text.
    /// </summary>
    public string Text(string attribute) =>
        Find(attribute) is { Length: > 0 } text ? text : throw Mistake($"<{Name}> needs the attribute {attribute}");

    /// <summary>
    /// The default is for an absent attribute; an empty one goes to the parser and is a mistake.
    /// </summary>
    public float Number(string attribute, float missing) =>
        Find(attribute) is { } text ? Number(attribute, text) : missing;

    public float Number(string attribute, string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw Mistake($"{attribute}=\"{text}\" is no number");

    public int Whole(string attribute, int missing) =>
        Find(attribute) is not { } text ? missing
        : int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number
        : throw Mistake($"{attribute}=\"{text}\" is no whole number");

    public bool Flag(string attribute, bool missing) =>
        Find(attribute) switch
        {
            null => missing,
            "true" => true,
            "false" => false,
            var text => throw Mistake($"{attribute}=\"{text}\" is neither true nor false"),
        };

    /// <summary>After everything was asked: whatever else stands there is a mistake.</summary>
    public void End()
    {
        // An attribute that is known but was not asked for would be reported here too, and the
        // names asked for are the ones the hint picks from.
        foreach (var attribute in element.Attributes())
            if (!_asked.Contains(attribute.Name.LocalName))
                throw new MistakeException(
                    file,
                    LineOf(attribute),
                    $"<{Name}> knows no attribute {attribute.Name.LocalName}{Spelling.Hint(attribute.Name.LocalName, _asked)}"
                );
    }
}

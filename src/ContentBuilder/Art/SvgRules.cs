/*
 * Checks an SVG document against lists of permitted elements and attributes before it is drawn.
 * Check first gathers the ids, then walks the elements and sorts each attribute by name into
 * numbers, paints or others, which decides how its value is tested. It returns nothing when the
 * document passes and throws at the first mistake, with the line where it stands. A new element or
 * attribute must be entered in the lists here, or pictures that use it are refused.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// The part of SVG that pictures are drawn in. Whatever else stands in a file is refused: a renderer skips what it
/// doesn't know, and the picture would lack something without a word.
/// </summary>
static partial class SvgRules
{
    static readonly HashSet<string> Elements =
    [
        "svg",
        "g",
        "defs",
        "linearGradient",
        "radialGradient",
        "stop",
        "clipPath",
        "use",
        "path",
        "circle",
        "ellipse",
        "rect",
        "line",
        "polyline",
        "polygon",
        "title",
        "desc",
    ];

    /// <summary>
    /// Attributes whose value must parse as one number, with or without a percent sign.
    /// </summary>
    static readonly HashSet<string> Numbers =
    [
        "x",
        "y",
        "x1",
        "y1",
        "x2",
        "y2",
        "cx",
        "cy",
        "r",
        "rx",
        "ry",
        "fx",
        "fy",
        "width",
        "height",
        "offset",
        "opacity",
        "fill-opacity",
        "stroke-opacity",
        "stop-opacity",
        "stroke-width",
        "stroke-miterlimit",
        "stroke-dashoffset",
    ];

    /// <summary>
    /// Attributes that take a colour, "none" or a reference such as url(#sky).
    /// </summary>
    static readonly HashSet<string> Paints = ["fill", "stroke", "stop-color"];

    /// <summary>
    /// Of these, Check tests the values of d, clip-path, href and the two transforms; for the rest
    /// the name is enough.
    /// </summary>
    static readonly HashSet<string> Others =
    [
        "id",
        "viewBox",
        "version",
        "d",
        "points",
        "transform",
        "gradientTransform",
        "gradientUnits",
        "spreadMethod",
        "clip-path",
        "clipPathUnits",
        "clip-rule",
        "fill-rule",
        "stroke-linecap",
        "stroke-linejoin",
        "stroke-dasharray",
        "href",
    ];

    public static void Check(XDocument document, string file)
    {
        // A shape may be called like its gradient: references lead to definitions first.
        var (ids, definitions) = (new HashSet<string>(), new HashSet<string>());
        // A pass of its own, because a reference may stand before the element that it leads to.
        foreach (var id in document.Descendants().Attributes("id"))
        {
            ids.Add(id.Value);
            // Only direct children of <defs> must differ from each other. A gradient "sky" in
            // <defs> and a path "sky" outside it may stand together.
            if (id.Parent!.Parent?.Name.LocalName == "defs" && !definitions.Add(id.Value))
                throw Mistake(id, $"the id {id.Value} is defined twice");
        }

        foreach (var element in document.Descendants())
        {
            var name = element.Name.LocalName;
            if (!Elements.Contains(name))
                throw Mistake(element, $"pictures are drawn without <{name}>{Spelling.Hint(name, Elements)}");
            // Namespace declarations are attributes in the XML tree too, and would be refused as
            // unknown.
            foreach (var attribute in element.Attributes().Where(attribute => !attribute.IsNamespaceDeclaration))
                CheckAttribute(attribute);
        }

        void CheckAttribute(XAttribute attribute)
        {
            // The local name leaves out the prefix, so xlink:href is tested as href.
            var (name, value) = (attribute.Name.LocalName, attribute.Value.Trim());
            if (Numbers.Contains(name))
            {
                // "50%" passes as 50, while "5px" is refused.
                if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out _))
                    throw Mistake(attribute, $"{name}=\"{value}\" is no number");
            }
            else if (Paints.Contains(name))
            {
                // The reference comes first, since url(#sky) would fail as a colour. Names are
                // looked up among the colours known to .NET, so "red" passes, while "currentColor"
                // and "rgb(1,2,3)" don't.
                if (Reference().Match(value) is { Success: true } paint)
                    CheckReference(paint.Groups[1].Value);
                else if (
                    !HexColour().IsMatch(value)
                    && value != "none"
                    && !System.Drawing.Color.FromName(value).IsKnownColor
                )
                    throw Mistake(attribute, $"{name}=\"{value}\" is no colour");
            }
            else if (!Others.Contains(name))
                throw Mistake(
                    attribute,
                    $"pictures are drawn without the attribute {name}{Spelling.Hint(name, Numbers.Concat(Paints).Concat(Others))}"
                );
            else if (name == "d")
                CheckPath(value);
            else if (name == "clip-path")
                CheckReference(Reference().Match(value).Groups[1].Value);
            else if (name == "href")
                CheckReference(value.TrimStart('#'));
            else if (name is "transform" or "gradientTransform" && !Transform().IsMatch(value))
                throw Mistake(attribute, $"{name}=\"{value}\" is no transform");

            // Looks among the ids of the whole document, not only those in <defs>, because <use>
            // may repeat any shape.
            void CheckReference(string id)
            {
                if (!ids.Contains(id))
                    throw Mistake(
                        attribute,
                        $"{name}=\"{value}\" leads to nothing in this file{Spelling.Hint(id, ids)}"
                    );
            }

            void CheckPath(string path)
            {
                // The parser gives null for data that it can't read. A path without any segment is
                // refused as well, as it would draw nothing.
                using var parsed = SKPath.ParseSvgPathData(path);
                if (parsed is null || parsed.IsEmpty)
                    throw Mistake(attribute, "the path can't be read");
            }
        }

        // Only makes the exception; the caller has to throw it.
        MistakeException Mistake(XObject at, string text) => new(file, XmlPart.LineOf(at), text);
    }

    /// <summary>
    /// Covers the whole value: url(#sky) gives "sky", but quotes or a fallback colour after it
    /// don't match.
    /// </summary>
    [GeneratedRegex(@"^url\(#([^)]+)\)$")]
    private static partial Regex Reference();

    [GeneratedRegex("^#([0-9A-Fa-f]{3}|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$")]
    private static partial Regex HexColour();

    /// <summary>
    /// One or more functions in a row, such as "translate(4, 5) rotate(30)". Units like "30deg"
    /// don't match; how many numbers a function gets isn't looked at.
    /// </summary>
    [GeneratedRegex(@"^((translate|rotate|scale|matrix|skewX|skewY)\s*\([-+0-9.eE,\s]+\)[\s,]*)+$")]
    private static partial Regex Transform();
}

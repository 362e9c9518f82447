/*
 * Flattens the HTML of a page into a list of blocks in the order of the document. The constructor
 * parses the text and walks the body once through Read, which adds blocks itself or through
 * AddText and AddPicture, so Blocks is complete when the constructor returns. An element with a
 * case of its own is turned into blocks there, while any other is only a container whose children
 * are read in turn. Forward is looked up in the parsed document at each call.
 */
using System.Text.RegularExpressions;
using AngleSharp.Dom;
using AngleSharp.Html.Dom;
using AngleSharp.Html.Parser;

namespace Zemvora2.StandIns;

/// <summary>What the page panel can show of a page, one below the other.</summary>
public abstract record PageBlock
{
    public sealed record Heading(string Text, bool IsMain) : PageBlock;

    public sealed record Paragraph(string Text, bool IsListItem = false) : PageBlock;

    public sealed record Picture(Uri Address, Vector2 Size) : PageBlock;

    public sealed record Link(string Text, string Target) : PageBlock;

    public sealed record Field(string Caption, IHtmlInputElement Input) : PageBlock;

    public sealed record Submit(string Text, IHtmlFormElement Form) : PageBlock;
}

/// <summary>Reads a page into blocks. Styles and scripts are passed over; a link follows the text that it stands in.</summary>
public sealed partial class PageReader
{
    /// <summary>
    /// Bounds the recursion of Read: containers nested deeper than this are not entered.
    /// </summary>
    const int MaxDepth = 64;
    /// <summary>
    /// Used for both sides as soon as one of them is not positive.
    /// </summary>
    static readonly Vector2 UsualPictureSize = new(400, 240);

    readonly Uri _address;
    readonly List<PageBlock> _blocks = [];

    public PageReader(string html, Uri address)
    {
        _address = address;
        Document = new HtmlParser().ParseDocument(html);
        if (Document.Body is { } body)
            Read(body, depth: 0);
    }

    public IHtmlDocument Document { get; }
    public IReadOnlyList<PageBlock> Blocks => _blocks;

    /// <summary>Where the page leads on by itself, as in content="0; url=…".</summary>
    public string? Forward =>
        Document.QuerySelector("meta[http-equiv=refresh]")?.GetAttribute("content")?.Split("url=", 2) is [_, var target]
            ? target
            : null;

    void Read(INode node, int depth)
    {
        switch (node)
        {
            case IHtmlScriptElement or IHtmlStyleElement:
                break;
            case IHtmlHeadingElement heading:
                _blocks.Add(new PageBlock.Heading(PlainText(heading), IsMain: heading.LocalName == "h1"));
                break;
            case IHtmlImageElement image:
                AddPicture(image);
                break;
            case IHtmlAnchorElement link:
                _blocks.Add(new PageBlock.Link(PlainText(link), link.GetAttribute("href") ?? ""));
                break;
            // The label and its first input become one field, and the children are not read, so
            // the input doesn't appear twice. A label without an input is treated as a container,
            // and its text becomes a paragraph.
            case IHtmlLabelElement label when label.QuerySelector<IHtmlInputElement>("input") is { } input:
                _blocks.Add(new PageBlock.Field(PlainText(label), input));
                break;
            // A hidden input gives no block, but it stays in the document, where the panel finds
            // it when the form is sent.
            case IHtmlInputElement { Type: not "hidden" } input:
                _blocks.Add(new PageBlock.Field("", input));
                break;
            // A button outside a form has nothing to send; it is read as a container, so just its
            // text is shown.
            case IHtmlButtonElement { Form: { } form } button:
                _blocks.Add(new PageBlock.Submit(PlainText(button), form));
                break;
            // The whole text comes first as one paragraph, then the pictures and links within it
            // at any depth. "See the rules" with a link on "rules" gives the paragraph "See the
            // rules" and then the link "rules".
            case IElement { LocalName: "p" or "li" } paragraph:
                AddText(paragraph);
                foreach (var inner in paragraph.QuerySelectorAll("img, a"))
                    Read(inner, depth + 1);
                break;
            case IText:
                AddText(node);
                break;
            case IElement when depth < MaxDepth:
                foreach (var child in node.ChildNodes)
                    Read(child, depth + 1);
                break;
        }
    }

    void AddText(INode node)
    {
        var text = PlainText(node);
        // A list item that holds nothing but a link would show the same words twice, so only the
        // link is kept.
        var isOnlyLink = node is IElement element && element.QuerySelector("a") is { } link && PlainText(link) == text;
        if (text.Length > 0 && !isOnlyLink)
            _blocks.Add(new PageBlock.Paragraph(text, IsListItem: node is IHtmlListItemElement));
    }

    void AddPicture(IHtmlImageElement image)
    {
        var size = new Vector2(image.GetAttribute("width").ToInt(), image.GetAttribute("height").ToInt());
        // A relative source is resolved against the page's address; without a usable one the
        // picture is left out. A width of 300 with a height of 0 gives 400 by 240.
        if (Uri.TryCreate(_address, image.GetAttribute("src"), out var source))
            _blocks.Add(new PageBlock.Picture(source, size is { X: > 0, Y: > 0 } ? size : UsualPictureSize));
    }

    /// <summary>
    /// Line breaks and indents of the markup count as one space, so "Buy", a new line and "now"
    /// give "Buy now". Trim also takes no-break spaces off both ends.
    /// </summary>
    static string PlainText(INode node) => Spaces().Replace(node.TextContent, " ").Trim();

    /// <summary>A no-break space is none of these: it keeps its words together on the screen, too.</summary>
    [GeneratedRegex(@"[ \t\r\n\f]+")]
    private static partial Regex Spaces();
}

/*
 * Turns an SVG file into a picture that the atlas can place. Load checks the name and size, reads
 * the notes in the comments, and takes the rendered pixels from the cache, where Draw puts them on
 * a miss. The cached bytes are a compressed stream of four integers for the cut, followed by its
 * rows of pixels. Load reads only the integers; Pixels opens the stream again when a page is
 * drawn. Draw and Open must therefore agree on that layout.
 */
using System.IO.Compression;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>A drawn picture: its design size, how it is used, and its pixels without the empty edges.</summary>
public sealed partial class Picture
{
    /// <summary>Pixels for each design unit; sharp in a window of 2272 pixels' height.</summary>
    public const int Resolution = 2;

    public required string Name { get; init; }
    public required string File { get; init; }
    public required Vector2 Size { get; init; }
    public required Vector2 Pivot { get; init; }
    public required Vector4 Slice { get; init; }

    /// <summary>What is left of the picture after cutting, in its own pixels from the upper left.</summary>
    public required PixelRect Cut { get; init; }

    /// <summary>The cut and its pixels, compressed.</summary>
    public required CachedFile Drawn { get; init; }

    /// <summary>RGBA with premultiplied alpha; read only when a page has to be drawn.</summary>
    public byte[] Pixels
    {
        get
        {
            // Kept after the first read, without a lock. Atlas puts a picture on one page, so one
            // task asks for it.
            if (field is not null)
                return field;
            using var reader = Open(Drawn, out _);
            return field = reader.ReadBytes(Cut.Width * Cut.Height * 4);
        }
    }

    /// <summary>Where the pixels lie in the whole picture: left, bottom, right, top in 0..1.</summary>
    public Vector4 Filled
    {
        get
        {
            // Cut counts pixels from the top, the result counts from the bottom, hence the 1 - y.
            // For a size of 100 x 50, or 200 x 100 pixels, a cut at (20, 10) of 100 x 40 gives
            // 0.1, 0.5, 0.6, 0.9.
            var (width, height) = (Size.X * Resolution, Size.Y * Resolution);
            return new(
                Cut.X / width,
                1 - (Cut.Y + Cut.Height) / height,
                (Cut.X + Cut.Width) / width,
                1 - Cut.Y / height
            );
        }
    }

    /// <summary>
    /// Throws a MistakeException that names the file when the name, the root element, the size or a
    /// note is wrong, or when drawing refuses the content.
    /// </summary>
    public static Picture Load(string file, Cache cache)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        if (!PlainName().IsMatch(name))
            throw new MistakeException(file, 1, $"the name {name} may hold only letters, digits, - and _");
        var document = XmlPart.LoadDocument(file);
        var root = document.Root!;
        if (root.Name.LocalName != "svg")
            throw new MistakeException(file, 1, "this is no SVG picture");
        var size = new Vector2(Number(root, "width", file), Number(root, "height", file));
        // Read on each load, hit or miss, because slice and pivot are not part of the cached
        // bytes.
        var (slice, pivot) = ReadNotes(document, file, size);

        // The key covers the file's bytes and whether the picture stays whole. A slice of four
        // zeros counts as none, so such a picture is cut.
        var drawn = cache.Get(
            Cache.ArtTool,
            $"picture {slice != Vector4.Zero}",
            System.IO.File.ReadAllBytes(file),
            () =>
            {
                // Runs only on a miss. If it throws, nothing is stored, so a refused file is
                // checked again in the next build.
                SvgRules.Check(document, file);
                return Draw(file, size, whole: slice != Vector4.Zero);
            }
        );
        using var reader = Open(drawn, out var cut);
        return new Picture
        {
            Name = name,
            File = file,
            Size = size,
            Pivot = pivot,
            Slice = slice,
            Cut = cut,
            Drawn = drawn,
        };
    }

    /// <summary>A reader that stands at the first pixel.</summary>
    static BinaryReader Open(CachedFile drawn, out PixelRect cut)
    {
        var reader = new BinaryReader(new ZLibStream(System.IO.File.OpenRead(drawn.Path), CompressionMode.Decompress));
        // The integers must be read in the order in which Draw writes them; the stream can't go
        // back.
        cut = new PixelRect(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        return reader;
    }

    /// <summary>
    /// A missing attribute and a value with a unit, such as "64px", fail to parse and are refused
    /// like a number out of range. The upper limit keeps a rendering within 2048 * 2 = 4096 pixels
    /// a side.
    /// </summary>
    static float Number(XElement root, string attribute, string file) =>
        float.TryParse(
            root.Attribute(attribute)?.Value,
            NumberStyles.Float,
            CultureInfo.InvariantCulture,
            out var number
        ) && number is > 0 and <= 2048
            ? number
            : throw new MistakeException(
                file,
                XmlPart.LineOf(root),
                $"<svg> needs a {attribute} between 1 and 2048, a plain number of design units"
            );

    /// <summary>Comments that say how the picture is used: "slice: left top right bottom" and "pivot: x y".</summary>
    static (Vector4 Slice, Vector2 Pivot) ReadNotes(XDocument document, string file, Vector2 size)
    {
        // These hold when there is no note. When a kind of note occurs twice, the later one wins.
        var (slice, pivot) = (Vector4.Zero, new Vector2(0.5f));
        foreach (var comment in document.DescendantNodes().OfType<XComment>())
        {
            // Other comments are left alone, and so is a note with anything but numbers after the
            // colon.
            if (Note().Match(comment.Value) is not { Success: true } note)
                continue;
            var numbers = note.Groups[2]
                .Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(text => float.Parse(text, CultureInfo.InvariantCulture))
                .ToArray();
            var mistake = new MistakeException(
                file,
                XmlPart.LineOf(comment),
                $"write \"{(note.Groups[1].Value == "slice" ? "slice: left top right bottom" : "pivot: x y")}\""
            );
            if (note.Groups[1].Value == "slice")
            {
                // Opposite borders may meet but not overlap: on a picture 100 wide, left 60 and
                // right 40 pass, 60 and 41 don't.
                if (numbers.Length != 4 || numbers[0] + numbers[2] > size.X || numbers[1] + numbers[3] > size.Y)
                    throw mistake;
                slice = new(numbers);
            }
            else
            {
                if (numbers.Length != 2)
                    throw mistake;
                pivot = new(numbers);
            }
        }
        return (slice, pivot);
    }

    /// <summary>
    /// Renders at Resolution and returns the cut with its pixels in the layout that Open reads.
    /// With whole set the empty edges stay, since slice borders are measured on the full size.
    /// </summary>
    static byte[] Draw(string file, Vector2 size, bool whole)
    {
        // Rounded up, so a size of 10.3 units gets 21 pixels and its last part isn't lost.
        var (width, height) = ((int)MathF.Ceiling(size.X * Resolution), (int)MathF.Ceiling(size.Y * Resolution));
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var svg = new SKSvg())
        using (var canvas = new SKCanvas(bitmap))
        {
            if (svg.Load(file) is not { } picture)
                throw new MistakeException(file, 1, "the picture can't be drawn");
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(Resolution);
            canvas.DrawPicture(picture);
        }
        var pixels = bitmap.GetPixelSpan();
        var cut = whole ? new PixelRect(0, 0, width, height) : FilledPart(pixels, width, height);

        using var stream = new MemoryStream();
        // Disposing the writer ends the compressed stream, so this block must close before the
        // bytes are taken.
        using (var writer = new BinaryWriter(new ZLibStream(stream, CompressionLevel.Fastest)))
        {
            writer.Write(cut.X);
            writer.Write(cut.Y);
            writer.Write(cut.Width);
            writer.Write(cut.Height);
            // Rows of the cut lie a full picture width apart in the bitmap but are written without
            // gaps, as Pixels and Atlas expect them.
            for (var y = 0; y < cut.Height; y++)
                writer.Write(pixels.Slice(((cut.Y + y) * width + cut.X) * 4, cut.Width * 4));
        }
        return stream.ToArray();
    }

    /// <summary>The smallest part that holds every visible pixel, with one empty pixel around it where there is room.</summary>
    static PixelRect FilledPart(ReadOnlySpan<byte> pixels, int width, int height)
    {
        // Starts inside out, so the first visible pixel sets all four sides, and right stays -1 if
        // there is none.
        var (left, top, right, bottom) = (width, height, -1, -1);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                // The fourth byte of a pixel is its alpha.
                if (pixels[(y * width + x) * 4 + 3] == 0)
                    continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
                (top, bottom) = (Math.Min(top, y), Math.Max(bottom, y));
            }
        }
        if (right < 0)
            return new(0, 0, 1, 1); // invisible, as the last picture of a fade may be
        (left, top, right, bottom) = (
            Math.Max(0, left - 1),
            Math.Max(0, top - 1),
            Math.Min(width - 1, right + 1),
            Math.Min(height - 1, bottom + 1)
        );
        // Right and bottom are inclusive, hence the + 1. Visible columns 3 to 5 widen to 2 to 6,
        // which gives a width of 5.
        return new(left, top, right - left + 1, bottom - top + 1);
    }

    [GeneratedRegex("^[A-Za-z0-9_-]+$")]
    public static partial Regex PlainName();

    /// <summary>
    /// The whole comment must be the note: " pivot: 0.5 0 " gives "pivot" and "0.5 0". Nothing
    /// after the colon matches too, and ReadNotes then refuses it for its count.
    /// </summary>
    [GeneratedRegex(@"^\s*(slice|pivot):\s*([-0-9. ]*?)\s*$")]
    private static partial Regex Note();
}

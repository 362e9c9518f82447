using System.Buffers.Binary;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>content/icon in the form that each system wants: a file of PNG pictures for Windows, another for Macs, and a plain one.</summary>
public static class ProgramIcon
{
    const int PlainSize = 128;

    static readonly int[] _windowsSizes = [16, 24, 32, 48, 64, 128, 256];

    /// <summary>Macs know each size by a name.</summary>
    static readonly (string Name, int Size)[] _macSizes =
    [
        ("ic11", 32),
        ("ic12", 64),
        ("ic07", 128),
        ("ic08", 256),
        ("ic09", 512),
        ("ic10", 1024),
    ];

    public static IEnumerable<(string Name, byte[] Bytes)> Build(ContentBuild build) =>
        build
            .Mistakes.TryAll(Files.Below(Path.Combine(build.Sources, "icon"), ".svg"), file => Build(build, file))
            .SelectMany(files => files);

    static (string Name, byte[] Bytes)[] Build(ContentBuild build, string file)
    {
        var name = Picture.Load(file, build.Cache).Name; // which checks it
        using var svg = new SKSvg();
        svg.Load(file);
        return
        [
            (name + ".png", Draw(svg, PlainSize)),
            (name + ".ico", ForWindows(svg)),
            (name + ".icns", ForMacs(svg)),
        ];
    }

    static byte[] Draw(SKSvg svg, int size)
    {
        using var png = new MemoryStream();
        var scale = size / svg.Picture!.CullRect.Width;
        svg.Save(png, SKColors.Transparent, SKEncodedImageFormat.Png, 100, scale, scale);
        return png.ToArray();
    }

    /// <summary>A list of the pictures, then the pictures.</summary>
    static byte[] ForWindows(SKSvg svg)
    {
        const int HeadBytes = 6,
            EntryBytes = 16;
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((short)0);
        writer.Write((short)1); // an icon, not a cursor
        writer.Write((short)_windowsSizes.Length);

        var pictures = _windowsSizes.Select(size => Draw(svg, size)).ToList();
        var at = HeadBytes + EntryBytes * pictures.Count;
        foreach (var (size, picture) in _windowsSizes.Zip(pictures))
        {
            writer.Write((byte)size); // 256 is written as 0
            writer.Write((byte)size);
            writer.Write((short)0); // no palette
            writer.Write((short)1); // one layer of colour
            writer.Write((short)32); // bits a pixel
            writer.Write(picture.Length);
            writer.Write(at);
            at += picture.Length;
        }
        pictures.ForEach(writer.Write);
        return stream.ToArray();
    }

    /// <summary>Parts with a name and their length, in one part that holds them all.</summary>
    static byte[] ForMacs(SKSvg svg) =>
        Part("icns", [.. _macSizes.SelectMany(entry => Part(entry.Name, Draw(svg, entry.Size)))]);

    static byte[] Part(string name, byte[] content)
    {
        var part = new byte[8 + content.Length];
        Encoding.ASCII.GetBytes(name, part);
        BinaryPrimitives.WriteInt32BigEndian(part.AsSpan(4), part.Length);
        content.CopyTo(part, 8);
        return part;
    }
}

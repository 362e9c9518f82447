using SkiaSharp;

namespace Engine;

/// <summary>Pictures that belong to no archive: what the web or the player brings.</summary>
public static class LoosePicture
{
    const int LargestSide = 4096;

    /// <summary>A picture from the bytes of its file, on a page of its own; none when they are no picture.</summary>
    public static Sprite? Read(string name, byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is null || codec.Info.Width is < 1 or > LargestSide || codec.Info.Height is < 1 or > LargestSide)
            return null;
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        return new Sprite
        {
            Name = name,
            Size = new(width, height),
            Page = new AtlasPage(name, width, height, () => file),
            Source = new(0, 0, width, height),
        };
    }

    /// <summary>A picture as a file of its own, cut out of its page.</summary>
    public static byte[] ToPng(Sprite picture)
    {
        var source = picture.Source;
        using var page = SKImage.FromEncodedData(picture.Page!.ReadFile());
        using var part = page.Subset(SKRectI.Create(source.X, source.Y, source.Width, source.Height));
        using var file = part.Encode();
        return file.ToArray();
    }
}

using System.Numerics;

namespace Engine;

/// <summary>What an archive keeps beside its pages: where each picture is and how it is used. The content builder writes it.</summary>
public sealed class PictureIndex
{
    /// <summary>Name of the file in the archive.</summary>
    public const string File = "pictures.index";

    /// <summary>Folder of the archive with all pages at half their size.</summary>
    public const string SmallPages = "small/";

    public static bool IsPage(string file) => file.StartsWith("page-", StringComparison.Ordinal);

    public static int Half(int side) => Math.Max(1, side / 2);

    public readonly record struct Page(string File, int Width, int Height);

    public readonly record struct Picture(
        string Name,
        int Page,
        PixelRect Source,
        Vector2 Size,
        Vector2 Pivot,
        Vector4 Slice,
        Vector4 Filled
    );

    public readonly record struct Frame(string Label, string Picture);

    public List<Page> Pages { get; } = [];
    public List<Picture> Pictures { get; } = [];

    /// <summary>Pictures that are picked by number or label, by the set's name.</summary>
    public Dictionary<string, List<Frame>> Sets { get; } = [];

    public void Write(BinaryWriter to)
    {
        to.Write(Pages.Count);
        foreach (var page in Pages)
        {
            to.Write(page.File);
            to.Write(page.Width);
            to.Write(page.Height);
        }
        to.Write(Pictures.Count);
        foreach (var picture in Pictures)
        {
            to.Write(picture.Name);
            to.Write(picture.Page);
            to.Write(picture.Source.X);
            to.Write(picture.Source.Y);
            to.Write(picture.Source.Width);
            to.Write(picture.Source.Height);
            to.Write(picture.Size);
            to.Write(picture.Pivot);
            to.Write(picture.Slice);
            to.Write(picture.Filled);
        }
        to.Write(Sets.Count);
        foreach (var (name, frames) in Sets)
        {
            to.Write(name);
            to.Write(frames.Count);
            foreach (var frame in frames)
            {
                to.Write(frame.Label);
                to.Write(frame.Picture);
            }
        }
    }

    public static PictureIndex Read(BinaryReader from)
    {
        var index = new PictureIndex();
        for (var count = from.ReadInt32(); count > 0; count--)
            index.Pages.Add(new(from.ReadString(), from.ReadInt32(), from.ReadInt32()));
        for (var count = from.ReadInt32(); count > 0; count--)
        {
            index.Pictures.Add(
                new(
                    from.ReadString(),
                    from.ReadInt32(),
                    new(from.ReadInt32(), from.ReadInt32(), from.ReadInt32(), from.ReadInt32()),
                    from.ReadVector2(),
                    from.ReadVector2(),
                    from.ReadVector4(),
                    from.ReadVector4()
                )
            );
        }
        if (index.Pictures.Exists(picture => (uint)picture.Page >= index.Pages.Count))
            throw new InvalidDataException("it names pages that it doesn't have");
        for (var sets = from.ReadInt32(); sets > 0; sets--)
        {
            var frames = index.Sets[from.ReadString()] = [];
            for (var count = from.ReadInt32(); count > 0; count--)
                frames.Add(new(from.ReadString(), from.ReadString()));
        }
        return index;
    }
}

static class VectorStreams
{
    public static void Write(this BinaryWriter to, Vector2 value)
    {
        to.Write(value.X);
        to.Write(value.Y);
    }

    public static void Write(this BinaryWriter to, Vector4 value)
    {
        to.Write(value.X);
        to.Write(value.Y);
        to.Write(value.Z);
        to.Write(value.W);
    }

    public static Vector2 ReadVector2(this BinaryReader from) => new(from.ReadSingle(), from.ReadSingle());

    public static Vector4 ReadVector4(this BinaryReader from) =>
        new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
}

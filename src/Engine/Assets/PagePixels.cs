using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A page on its way to the graphics driver: RGBA with premultiplied alpha, row by row from the top, and behind it all its smaller sizes.
/// It lies outside the managed memory, which would keep the room long after.
/// </summary>
public sealed unsafe class PagePixels : IDisposable
{
    public readonly record struct Size(int Width, int Height, int Start);

    readonly void* _start;
    readonly List<Size> _sizes = [];

    public PagePixels(int width, int height)
    {
        var length = 0;
        for (var (wide, high) = (width, height); ; (wide, high) = (Math.Max(1, wide / 2), Math.Max(1, high / 2)))
        {
            _sizes.Add(new(wide, high, length));
            length += wide * high * 4;
            if (wide == 1 && high == 1)
                break;
        }
        _start = NativeMemory.Alloc((nuint)length);
    }

    /// <summary>From the whole page down to one pixel.</summary>
    public IReadOnlyList<Size> Sizes => _sizes;
    public Span<byte> Whole => Of(_sizes[0]);

    public Span<byte> Of(Size size) => new((byte*)_start + size.Start, size.Width * size.Height * 4);

    /// <summary>Throws <see cref="InvalidDataException"/> when the file is no picture of this size.</summary>
    public void Decode(byte[] file)
    {
        using var codec =
            SKCodec.Create(new MemoryStream(file)) ?? throw new InvalidDataException("this is no picture");
        var info = new SKImageInfo(_sizes[0].Width, _sizes[0].Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var result = codec.GetPixels(info, (IntPtr)_start);
        if (result is not SKCodecResult.Success)
            throw new InvalidDataException($"its pixels can't be read ({result})");
    }

    public void MakeSmallerSizes()
    {
        for (var i = 1; i < _sizes.Count; i++)
            Halve(_sizes[i - 1], _sizes[i]);
    }

    /// <summary>Each new pixel is the mean of four. Alpha is premultiplied, so edges stay clean.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // the first picture waits for it
    void Halve(Size from, Size to)
    {
        var source = MemoryMarshal.Cast<byte, uint>(Of(from));
        var target = MemoryMarshal.Cast<byte, uint>(Of(to));
        for (var y = 0; y < to.Height; y++)
        {
            var upper = source.Slice(Math.Min(y * 2, from.Height - 1) * from.Width, from.Width);
            var lower = source.Slice(Math.Min(y * 2 + 1, from.Height - 1) * from.Width, from.Width);
            var row = target.Slice(y * to.Width, to.Width);
            for (var x = 0; x < row.Length; x++)
            {
                var next = Math.Min(x * 2 + 1, from.Width - 1);
                uint a = upper[x * 2],
                    b = upper[next],
                    c = lower[x * 2],
                    d = lower[next];
                // Two of the four bytes at a time, with room for their sums between them.
                var even =
                    ((a & 0xFF00FF) + (b & 0xFF00FF) + (c & 0xFF00FF) + (d & 0xFF00FF) + 0x020002) >> 2 & 0xFF00FF;
                var odd =
                    ((a >> 8 & 0xFF00FF) + (b >> 8 & 0xFF00FF) + (c >> 8 & 0xFF00FF) + (d >> 8 & 0xFF00FF) + 0x020002)
                        >> 2
                    & 0xFF00FF;
                row[x] = even | odd << 8;
            }
        }
    }

    public void Dispose() => NativeMemory.Free(_start);
}

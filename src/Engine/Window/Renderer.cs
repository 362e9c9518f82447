using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>Hands a finished list to the graphics card: the vertices at once, then one call for each run.</summary>
sealed class Renderer(GraphicsDevice device) : IDisposable
{
    static readonly VertexDeclaration _corner = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(8, VertexElementFormat.Vector3, VertexElementUsage.TextureCoordinate, 0),
        new VertexElement(20, VertexElementFormat.Color, VertexElementUsage.Color, 0)
    );

    // Pages are kept larger than they mostly show; the bias keeps them crisp between two of their sizes.
    static readonly SamplerState _crisp = new()
    {
        Filter = TextureFilter.Linear,
        AddressU = TextureAddressMode.Clamp,
        AddressV = TextureAddressMode.Clamp,
        MipMapLevelOfDetailBias = -0.6f,
    };
    static readonly RasterizerState _clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    readonly Effect _shader = Shader.Compile(device);
    DynamicVertexBuffer? _vertices;
    IndexBuffer? _indices;

    public void Draw(Painter painter)
    {
        device.Clear(Microsoft.Xna.Framework.Color.Black);
        var corners = painter.Vertices.Length;
        if (corners == 0)
            return;
        ReadAhead(painter);
        Upload(painter, corners);
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = _clipped;
        device.SamplerStates[0] = _crisp;
        var window = device.Viewport;
        _shader
            .Parameters["Window"]
            .SetValue(new Microsoft.Xna.Framework.Vector4(2f / window.Width, -2f / window.Height, -1, 1));
        for (var i = 0; i < painter.Runs.Count; i++)
        {
            var run = painter.Runs[i];
            var end = i + 1 < painter.Runs.Count ? painter.Runs[i + 1].First : corners / 4;
            var clip = painter.Clips[run.Clip];
            device.ScissorRectangle = new(
                (int)clip.Min.X,
                (int)clip.Min.Y,
                (int)MathF.Ceiling(clip.Max.X) - (int)clip.Min.X,
                (int)MathF.Ceiling(clip.Max.Y) - (int)clip.Min.Y
            );
            _shader.Parameters["Page"].SetValue(TextureOf(run.Page));
            _shader.CurrentTechnique.Passes[0].Apply();
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, run.First * 6, (end - run.First) * 2);
        }
    }

    /// <summary>Has the pages that a picture needs read side by side.</summary>
    public static void ReadAhead(Painter painter)
    {
        foreach (var run in painter.Runs)
            if (run.Page is { Texture: null } and not DrawnPage)
                run.Page.ReadAhead();
    }

    public void DrawInto(Painter painter, PixelTexture texture)
    {
        using var target = new RenderTarget2D(device, texture.Width, texture.Height);
        device.SetRenderTarget(target);
        Draw(painter);
        device.SetRenderTarget(null);
        target.GetData(texture.Pixels);
        texture.Apply();
    }

    void Upload(Painter painter, int corners)
    {
        var room = painter.VertexArray.Length;
        if (_vertices is null || _vertices.VertexCount < room)
        {
            _vertices?.Dispose();
            _indices?.Dispose();
            _vertices = new(device, _corner, room, BufferUsage.WriteOnly);
            _indices = new(device, IndexElementSize.ThirtyTwoBits, room / 4 * 6, BufferUsage.WriteOnly);
            var indices = new int[room / 4 * 6];
            for (var i = 0; i < indices.Length; i++)
                indices[i] =
                    i / 6 * 4
                    + (i % 6) switch
                    {
                        0 => 0,
                        1 or 3 => 1,
                        2 or 5 => 2,
                        _ => 3,
                    };
            _indices.SetData(indices);
        }
        _vertices.SetData(painter.VertexArray, 0, corners, SetDataOptions.Discard);
        device.SetVertexBuffer(_vertices);
        device.Indices = _indices;
    }

    Texture2D TextureOf(AtlasPage page) =>
        page is DrawnPage drawn ? Changed(drawn) : page.Texture ??= WithSmallerSizes(page);

    Texture2D Changed(DrawnPage page)
    {
        var (pixels, from, to) = page.TakeChanges();
        if (page.Texture is null)
        {
            page.Texture = new(device, page.Width, page.Height, false, SurfaceFormat.Color);
            (from, to) = (0, page.Height);
        }
        if (from < to)
            page.Texture.SetData(
                0,
                new(0, from, page.Width, to - from),
                pixels,
                from * page.Width * 4,
                (to - from) * page.Width * 4
            );
        return page.Texture;
    }

    Texture2D WithSmallerSizes(AtlasPage page)
    {
        var texture = new Texture2D(device, page.Width, page.Height, true, SurfaceFormat.Color);
        var (pixels, width, height) = (page.TakePixels(), page.Width, page.Height);
        for (var level = 0; level < texture.LevelCount; level++)
        {
            texture.SetData(level, null, pixels, 0, width * height * 4);
            Half(pixels, ref width, ref height);
        }
        return texture;
    }

    /// <summary>Halves a picture in place: each new pixel is the mean of four. Alpha is premultiplied, so edges stay clean.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // the first picture waits for it
    static void Half(byte[] pixels, ref int width, ref int height)
    {
        var (newWidth, newHeight) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        var all = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (var y = 0; y < newHeight; y++)
        {
            var upper = all.Slice(Math.Min(y * 2, height - 1) * width, width);
            var lower = all.Slice(Math.Min(y * 2 + 1, height - 1) * width, width);
            for (var x = 0; x < newWidth; x++)
            {
                var next = Math.Min(x * 2 + 1, width - 1);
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
                all[y * newWidth + x] = even | odd << 8;
            }
        }
        (width, height) = (newWidth, newHeight);
    }

    public void Dispose()
    {
        _shader.Dispose();
        _vertices?.Dispose();
        _indices?.Dispose();
    }
}

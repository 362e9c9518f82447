using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Engine;

/// <summary>
/// Hands a finished list to the graphics card: the vertices at once, then one call for each run. The window's picture is kept
/// in a texture, in which only the changed parts are drawn anew; each buffer of the window then takes all of it.
/// </summary>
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

    /// <summary>A square of one unit, once white and once black.</summary>
    static readonly Vertex[] _squares =
    [
        .. new[] { uint.MaxValue, 0xFF000000 }.SelectMany(static color =>
            new Vector2[] { new(0, 0), new(1, 0), new(0, 1), new(1, 1) }.Select(corner => new Vertex
            {
                Position = corner,
                Texture = corner,
                Color = color,
            })
        ),
    ];

    /// <summary>Quads of one page in one part of the picture.</summary>
    readonly record struct Batch(AtlasPage Page, Rectangle Room, int First, int Count);

    readonly Effect _shader = Shader.Compile(device),
        _copy = Shader.CompileCopy(device);
    readonly List<Batch> _batches = [];
    DynamicVertexBuffer? _vertices;
    DynamicIndexBuffer? _indices;
    VertexBuffer? _squareVertices;
    int[] _corners = new int[4096 * 6];
    int _cornerCount;
    RenderTarget2D? _picture;

    /// <summary>Draws what has changed, and fills the window with the whole picture.</summary>
    public void Draw(Painter painter, ChangedParts changes)
    {
        var window = device.PresentationParameters.Bounds;
        if (_picture?.Bounds != window)
        {
            _picture?.Dispose();
            _picture = NewTarget(window.Width, window.Height);
        }
        Draw(painter, changes, _picture);
        device.BlendState = BlendState.Opaque;
        device.SamplerStates[0] = SamplerState.PointClamp;
        device.ScissorRectangle = window;
        DrawSquare(_copy, _picture, isBlack: false);
    }

    public void DrawInto(Painter painter, PixelTexture texture)
    {
        using var target = NewTarget(texture.Width, texture.Height);
        var all = new ChangedParts();
        all.Find(painter, new(texture.Width, texture.Height));
        Draw(painter, all, target);
        target.GetData(texture.Pixels);
        texture.Apply();
    }

    RenderTarget2D NewTarget(int width, int height) =>
        new(device, width, height, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);

    void Draw(Painter painter, ChangedParts changes, RenderTarget2D target)
    {
        ReadAhead(painter);
        Select(painter, changes);
        device.SetRenderTarget(target);
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = _clipped;
        device.BlendState = BlendState.Opaque;
        foreach (var part in changes.Parts)
        {
            device.ScissorRectangle = RoomOf(part);
            DrawSquare(_shader, TextureOf(WhitePage.Instance), isBlack: true);
        }
        if (_cornerCount > 0)
            DrawBatches(painter, target);
        device.SetRenderTarget(null);
    }

    void DrawBatches(Painter painter, RenderTarget2D target)
    {
        Upload(painter);
        device.BlendState = BlendState.AlphaBlend;
        device.SamplerStates[0] = _crisp;
        _shader.Parameters["Window"].SetValue(new Vector4(2f / target.Width, -2f / target.Height, -1, 1));
        foreach (var batch in _batches)
        {
            device.ScissorRectangle = batch.Room;
            _shader.Parameters["Page"].SetValue(TextureOf(batch.Page));
            _shader.CurrentTechnique.Passes[0].Apply();
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, batch.First, batch.Count / 3);
        }
    }

    /// <summary>Over the whole target, as far as the scissors let it.</summary>
    void DrawSquare(Effect shader, Texture2D texture, bool isBlack)
    {
        if (_squareVertices is null)
        {
            _squareVertices = new(device, _corner, _squares.Length, BufferUsage.WriteOnly);
            _squareVertices.SetData(_squares);
        }
        shader.Parameters["Window"].SetValue(new Vector4(2, -2, -1, 1));
        shader.Parameters["Page"].SetValue(texture);
        shader.CurrentTechnique.Passes[0].Apply();
        device.SetVertexBuffer(_squareVertices);
        device.DrawPrimitives(PrimitiveType.TriangleStrip, isBlack ? 4 : 0, 2);
    }

    /// <summary>Gathers for each changed part what shows in it.</summary>
    void Select(Painter painter, ChangedParts changes)
    {
        _cornerCount = 0;
        _batches.Clear();
        foreach (var part in changes.Parts)
            for (var i = 0; i < painter.Runs.Count; i++)
            {
                var run = painter.Runs[i];
                var end = i + 1 < painter.Runs.Count ? painter.Runs[i + 1].First : painter.Vertices.Length / 4;
                var (clip, first) = (painter.Clips[run.Clip], _cornerCount);
                for (var quad = run.First; quad < end; quad++)
                    if (changes.SeenOf(quad).Meets(part))
                        AddQuad(quad * 4);
                if (_cornerCount > first)
                    _batches.Add(new(run.Page, RoomOf(clip.Within(part)), first, _cornerCount - first));
            }
    }

    void AddQuad(int corner)
    {
        if (_cornerCount + 6 > _corners.Length)
            Array.Resize(ref _corners, _corners.Length * 2);
        var to = _corners.AsSpan(_cornerCount, 6);
        (to[0], to[1], to[2], to[3], to[4], to[5]) = (
            corner,
            corner + 1,
            corner + 2,
            corner + 2,
            corner + 1,
            corner + 3
        );
        _cornerCount += 6;
    }

    static Rectangle RoomOf(Clip clip)
    {
        var (left, top) = ((int)clip.Min.X, (int)clip.Min.Y);
        return new(left, top, (int)MathF.Ceiling(clip.Max.X) - left, (int)MathF.Ceiling(clip.Max.Y) - top);
    }

    /// <summary>Has the pages that a picture needs read side by side.</summary>
    public static void ReadAhead(Painter painter)
    {
        foreach (var run in painter.Runs)
            if (run.Page is { Texture: null } and not DrawnPage)
                run.Page.ReadAhead();
    }

    void Upload(Painter painter)
    {
        if (_vertices is null || _vertices.VertexCount < painter.VertexArray.Length)
        {
            _vertices?.Dispose();
            _vertices = new(device, _corner, painter.VertexArray.Length, BufferUsage.WriteOnly);
        }
        if (_indices is null || _indices.IndexCount < _corners.Length)
        {
            _indices?.Dispose();
            _indices = new(device, IndexElementSize.ThirtyTwoBits, _corners.Length, BufferUsage.WriteOnly);
        }
        _vertices.SetData(painter.VertexArray, 0, painter.Vertices.Length, SetDataOptions.Discard);
        _indices.SetData(_corners, 0, _cornerCount, SetDataOptions.Discard);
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
        _copy.Dispose();
        _vertices?.Dispose();
        _indices?.Dispose();
        _squareVertices?.Dispose();
        _picture?.Dispose();
    }
}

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

    /// <summary>
    /// Part of a pixel. Drivers draw into textures upside down, and an edge through the very middle of a pixel then falls to its other side:
    /// with it none lies there.
    /// </summary>
    const float Nudge = 1 / 128f;

    /// <summary>A square of one unit.</summary>
    static readonly Vertex[] _square =
    [
        .. new Vector2[] { new(0, 0), new(1, 0), new(0, 1), new(1, 1) }.Select(static corner => new Vertex
        {
            Position = corner,
            Texture = corner,
        }),
    ];

    /// <summary>Quads of one page in one part of the picture.</summary>
    readonly record struct Batch(AtlasPage Page, Rectangle Room, int First, int Count);

    readonly Effect _shader = Shader.Compile(device);
    readonly PageTextures _textures = new(device);
    readonly List<Batch> _batches = [];
    DynamicVertexBuffer? _vertices;
    DynamicIndexBuffer? _indices;
    Effect? _copy;
    VertexBuffer? _squareVertices;
    Texture2D? _black;
    int[] _corners = new int[4096 * 6];
    int _cornerCount;
    RenderTarget2D? _picture;
    bool _isKept;

    /// <summary>Has everything ready that the picture shows.</summary>
    public void Prepare(Painter painter, bool isHurried) => _textures.Provide(painter, isHurried);

    /// <summary>Fills the window with the whole picture, of which only the changed parts are drawn. One that is mostly new goes straight there.</summary>
    public void Draw(Painter painter, ChangedParts changes)
    {
        var window = device.PresentationParameters.Bounds;
        if (changes.AreMostOfAll)
        {
            _isKept = false;
            DrawAll(painter, changes);
            return;
        }
        if (_picture?.Bounds != window)
        {
            _picture?.Dispose();
            _picture = NewTarget(window.Width, window.Height);
            _isKept = false;
        }
        device.SetRenderTarget(_picture);
        if (_isKept)
            DrawParts(painter, changes);
        else
            DrawAll(painter, changes);
        _isKept = true;
        device.SetRenderTarget(null);
        device.ScissorRectangle = window;
        Fill(_picture);
    }

    /// <summary>Draws where nobody sees it: a driver compiles a shader only when something is first drawn with it.</summary>
    public void Rehearse(Painter painter, ChangedParts changes)
    {
        using var target = NewTarget(1, 1);
        device.SetRenderTarget(target);
        DrawAll(painter, changes);
        device.SetRenderTarget(null);
    }

    public void DrawInto(Painter painter, PixelTexture texture)
    {
        using var target = NewTarget(texture.Width, texture.Height);
        var all = new ChangedParts();
        Prepare(painter, isHurried: false);
        all.Find(painter, new(texture.Width, texture.Height));
        device.SetRenderTarget(target);
        DrawAll(painter, all);
        device.SetRenderTarget(null);
        target.GetData(texture.Pixels);
        texture.Apply();
    }

    RenderTarget2D NewTarget(int width, int height) =>
        new(device, width, height, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);

    void DrawAll(Painter painter, ChangedParts changes)
    {
        device.Clear(Microsoft.Xna.Framework.Color.Black);
        DrawQuads(painter, changes, [new(Vector2.Zero, new(device.Viewport.Width, device.Viewport.Height))]);
    }

    void DrawParts(Painter painter, ChangedParts changes)
    {
        foreach (var part in changes.Parts)
        {
            device.ScissorRectangle = RoomOf(part);
            Fill(Black);
        }
        DrawQuads(painter, changes, changes.Parts);
    }

    void DrawQuads(Painter painter, ChangedParts changes, ReadOnlySpan<Clip> parts)
    {
        Select(painter, changes, parts);
        if (_cornerCount == 0)
            return;
        Upload(painter);
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = _clipped;
        device.BlendState = BlendState.AlphaBlend;
        device.SamplerStates[0] = _crisp;
        var (x, y) = (2f / device.Viewport.Width, 2f / device.Viewport.Height);
        _shader.Parameters["Window"].SetValue(new Vector4(x, -y, x * Nudge - 1, 1 - y * Nudge));
        foreach (var batch in _batches)
        {
            device.ScissorRectangle = batch.Room;
            _shader.Parameters["Page"].SetValue(batch.Page.Texture);
            _shader.CurrentTechnique.Passes[0].Apply();
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, batch.First, batch.Count / 3);
        }
    }

    Texture2D Black
    {
        get
        {
            if (_black is null)
            {
                _black = new(device, 1, 1);
                _black.SetData([0xFF000000]);
            }
            return _black;
        }
    }

    /// <summary>With one picture from edge to edge, as far as the scissors let it.</summary>
    void Fill(Texture2D picture)
    {
        _copy ??= Shader.CompileCopy(device);
        if (_squareVertices is null)
        {
            _squareVertices = new(device, _corner, _square.Length, BufferUsage.WriteOnly);
            _squareVertices.SetData(_square);
        }
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = _clipped;
        device.BlendState = BlendState.Opaque;
        device.SamplerStates[0] = SamplerState.PointClamp;
        _copy.Parameters["Window"].SetValue(new Vector4(2, -2, -1, 1));
        _copy.Parameters["Page"].SetValue(picture);
        _copy.CurrentTechnique.Passes[0].Apply();
        device.SetVertexBuffer(_squareVertices);
        device.DrawPrimitives(PrimitiveType.TriangleStrip, 0, 2);
    }

    /// <summary>Gathers for each part what shows in it.</summary>
    void Select(Painter painter, ChangedParts changes, ReadOnlySpan<Clip> parts)
    {
        _cornerCount = 0;
        _batches.Clear();
        foreach (var part in parts)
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

    public void Dispose()
    {
        _shader.Dispose();
        _copy?.Dispose();
        _vertices?.Dispose();
        _indices?.Dispose();
        _squareVertices?.Dispose();
        _black?.Dispose();
        _picture?.Dispose();
    }
}

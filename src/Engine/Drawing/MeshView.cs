using System.Numerics;

namespace Engine;

/// <summary>Corners, the places of the picture that they show, and which three make each triangle.</summary>
public sealed record Mesh(Vector3[] Vertices, Vector2[] Uv, int[] Triangles);

/// <summary>A picture on a mesh. The painter knows only upright rectangles: upper left, upper right, lower left, lower right.</summary>
public sealed class MeshView : Drawable
{
    public Sprite? Sprite { get; set; }
    public Mesh? Mesh { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is not null && Mesh?.Vertices is [_, var upperRight, var lowerLeft, _])
            painter.Picture(Sprite, lowerLeft.AsVector2(), upperRight.AsVector2(), Color);
    }
}

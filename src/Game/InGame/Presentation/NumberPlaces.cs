namespace Zemvora2;

/// <summary>
/// Gives the numbers over the board their places: each stands whole inside the window, and above or below those that
/// show already, since neighbouring numbers would read as one.
/// </summary>
public sealed class NumberPlaces
{
    sealed record Place(SceneObject Number, Vector2 Middle, Vector2 Size);

    /// <summary>In lines above the wanted place, the nearest first.</summary>
    static readonly int[] _lines = [0, 1, -1, 2, -2, 3, -3];

    readonly List<Place> _taken = [];

    /// <summary>Whose view is the window: it is narrower than the frame, since a board fills its width.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Moves a number from the place where it stands to the nearest free one.</summary>
    public void Settle(SceneObject number, Vector2 size)
    {
        _taken.RemoveAll(place => place.Number == number || !place.Number.ActiveSelf);
        var wanted = new Vector2(InsideWindow(number.Position2.X, size.X), number.Position2.Y);
        var places = _lines.Select(line => wanted + new Vector2(0, line * size.Y));
        number.Position2 = places.FirstOrDefault(middle => IsFree(middle, size), wanted);
        _taken.Add(new(number, number.Position2, size));
    }

    float InsideWindow(float middle, float width)
    {
        var (centre, view) = Camera is null
            ? (EConfig.Screen.CENTER_POS.X, Camera.Frame.X)
            : (Camera.Object.WorldPosition2.X, Camera.Size.X);
        var play = Math.Max(0, (view - width) / 2);
        return Math.Clamp(middle, centre - play, centre + play);
    }

    bool IsFree(Vector2 middle, Vector2 size) =>
        !_taken.Exists(other =>
        {
            var (distance, room) = (Vector2.Abs(other.Middle - middle), (other.Size + size) / 2);
            return distance.X < room.X && distance.Y < room.Y;
        });
}

namespace ContentBuilder;

/// <summary>Which picture a tile of water or belt shows, by the cells before and behind it.</summary>
public static class WayShapes
{
    [Flags]
    enum Sides
    {
        None = 0,
        Left = 1,
        Top = 2,
        Right = 4,
        Bottom = 8,
    }

    /// <summary>The shapes of water, by the sides that are open.</summary>
    static readonly int[] Water = [16, 15, 14, 6, 13, 1, 5, 8, 12, 3, 2, 10, 4, 7, 9, 11];

    /// <summary>The shapes of belts, by where they come from and where they go to.</summary>
    static readonly Dictionary<(Sides From, Sides To), int> Belts = new()
    {
        [(Sides.Bottom, Sides.Top)] = 1,
        [(Sides.Top, Sides.Bottom)] = 2,
        [(Sides.Left, Sides.Right)] = 3,
        [(Sides.Right, Sides.Left)] = 4,
        [(Sides.Left, Sides.Top)] = 5,
        [(Sides.Left, Sides.Bottom)] = 6,
        [(Sides.Right, Sides.Top)] = 7,
        [(Sides.Right, Sides.Bottom)] = 8,
        [(Sides.Top, Sides.Left)] = 9,
        [(Sides.Top, Sides.Right)] = 10,
        [(Sides.Bottom, Sides.Left)] = 11,
        [(Sides.Bottom, Sides.Right)] = 12,
    };

    /// <summary>The fields of the tile at one place of a way.</summary>
    public static string[] FieldsOf(List<int> way, int place, bool isRing, bool isWater)
    {
        var back = SideOf(place - 1);
        var ahead = SideOf(place + 1);
        // At its ends a way runs straight on.
        var from = back == Sides.None ? Opposite(ahead) : back;
        var to = ahead == Sides.None ? Opposite(back) : ahead;
        if (!isWater)
            return [$"shape={Belts.GetValueOrDefault((from, to), 1)}"];

        // Ripples in a bend could not tell which way they run.
        var isStraight = from == Opposite(to);
        var runsRightOrUp = to is Sides.Right or Sides.Top;
        return
        [
            $"shape={Water[(int)(back | ahead)]}",
            $"effect_OnOff_Option={isStraight}",
            $"effect_dir_Option={runsRightOrUp}",
        ];

        Sides SideOf(int neighbour)
        {
            if (!isRing && (neighbour < 0 || neighbour == way.Count))
                return Sides.None;
            return (way[(neighbour + way.Count) % way.Count] - way[place]) switch
            {
                1 => Sides.Right,
                -1 => Sides.Left,
                > 0 => Sides.Bottom,
                _ => Sides.Top,
            };
        }
    }

    static Sides Opposite(Sides side) =>
        side switch
        {
            Sides.Left => Sides.Right,
            Sides.Right => Sides.Left,
            Sides.Top => Sides.Bottom,
            _ => Sides.Top,
        };
}

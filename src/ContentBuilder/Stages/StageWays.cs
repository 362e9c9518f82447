/*
 * Lays what a stage describes as a way or as a maker: floor with gates for paths, a turtle with
 * its nest, and object makers. Each method gets its cells from StageThing.Cells, writes the things
 * as words, and has StageThing.Read and StageSource.Put check them like those of the board. The
 * cells must therefore exist already. FacingItsCarpet stands apart: it puts nothing down, but
 * gives StageSource a thing turned for its cell.
 */
using static ContentBuilder.StageKinds;

namespace ContentBuilder;

/// <summary>What moves over the board is written as its way; gates, floor and nests lay themselves.</summary>
public static class StageWays
{
    const int Side = StageSource.Side;
    /// <summary>
    /// CreateActivity is for the two end gates of a path that names things behind ":"; other gates,
    /// those at warps included, get WarpActivity.
    /// </summary>
    const int CreateActivity = 1,
        WarpActivity = 2;

    /// <summary>A way that ends where it begins needs no gates.</summary>
    public static bool IsRing(TextLine path) =>
        StageThing.Cells(path, path.Word(2)) is { Count: > 2 } cells && cells[0] == cells[^1];

    /// <summary>"path belt a3-d3 > e6-h6 : tirpo wood2": from a3 to d3, through a warp, from e6 to h6. What comes out at its start is what went in at its end, or the things named.</summary>
    public static void LayPath(StageSource stage, TextLine line, int number)
    {
        var isWater = line.Word(1) switch
        {
            "water" => true,
            "belt" => false,
            var other => throw line.Mistake($"{other} moves nothing: write \"path water\" or \"path belt\""),
        };
        if (IsRing(line))
        {
            if (line.Words.Length > 3)
                throw line.Mistake("a ring has no ends, so nothing can stand behind it");
            // The closing cell is the first one again. Without Distinct it would get floor twice,
            // which Put refuses.
            Lay([.. StageThing.Cells(line, line.Word(2)).Distinct()], isWater ? "waterway" : "conveyor_belt_circular");
            return;
        }
        // Takes the stretches between the kind and ":", leaving out each ">", so every stretch is
        // a list of its own.
        var parts = line
            .Words.Skip(2)
            .TakeWhile(static word => word != ":")
            .Where(static word => word != ">")
            .Select(part => StageThing.Cells(line, part))
            .ToList();
        if (isWater && parts.Count > 1)
            throw line.Mistake("only belts go through warps");
        var way = parts.SelectMany(static part => part).ToList();
        // One stretch needs at least 3 cells and two need 5. Each needs 2, because a gate takes
        // its direction from the cell beside it.
        if (way.Count < parts.Count * 2 + 1 || parts.Exists(static part => part.Count < 2))
            throw line.Mistake("the way needs at least one cell between its gates");
        // Stretches are laid one by one, so the floor at a warp runs straight on and does not bend
        // towards a cell elsewhere.
        foreach (var part in parts)
            Lay(part, isWater ? "waterway" : "conveyor_belt");

        var makes = line.Words.Contains(":");
        var gate = isWater ? "waterway_gate" : "conveyor_gate";
        // For a3-d3 > e6-h6 the start gate on 16 gets the path 16,17,18,19,44,45,46,47 and the
        // pair 47. If things are named, the pair is -1 and their fields are added.
        Put(
            way[0],
            [
                gate,
                .. Gate(isStart: true, way[0], way[1], makes ? -1 : way[^1], makes),
                $"path={string.Join(',', way)}",
                .. makes ? StageRecord.CreationFields(line) : [],
            ]
        );
        // Faces along the last step of the way and points back to its start; only the start gate
        // carries the path.
        Put(way[^1], [gate, .. Gate(isStart: false, way[^2], way[^1], makes ? -1 : way[0], makes)]);
        // Two gates join each pair of neighbouring stretches and share one order, from 0. In the
        // example, d3 (19) has the pair 44 and e6 (44) the pair 19. With a single stretch nothing
        // happens here.
        for (var i = 1; i < parts.Count; i++)
        {
            var (entrance, exit) = (parts[i - 1], parts[i]);
            Put(
                entrance[^1],
                [
                    "warp_conveyor_gate",
                    $"order={i - 1}",
                    .. Gate(isStart: false, entrance[^2], entrance[^1], exit[0], makes: false),
                ]
            );
            Put(
                exit[0],
                [
                    "warp_conveyor_gate",
                    $"order={i - 1}",
                    .. Gate(isStart: true, exit[0], exit[1], entrance[^1], makes: false),
                ]
            );
        }

        void Lay(List<int> cells, string floor)
        {
            // The place within the stretch tells WayShapes which neighbours the tile has; in a
            // ring the last and first are neighbours too.
            foreach (var (place, cell) in cells.Index())
                Put(cell, [floor, .. WayShapes.FieldsOf(cells, place, IsRing(line), isWater)]);
        }
        void Put(int cell, string[] words) => StageSource.Put(line, stage.Cells[cell], StageThing.Read(line, words));
        string[] Gate(bool isStart, int from, int to, int pair, bool makes) =>
            [
                $"position_type={(isStart ? 1 : 2)}",
                $"activity_type={(makes ? CreateActivity : WarpActivity)}",
                $"direction={DirectionOf(from, to)}",
                $"pair={pair}",
                $"priority={number}",
            ];
    }

    /// <summary>Right, down, left, up.</summary>
    static int DirectionOf(int from, int to) =>
        (to - from) switch
        {
            1 => 0,
            Side => 1,
            -1 => 2,
            _ => 3,
        };

    /// <summary>A roller is told where its carpet leaves it; other things stay as they are.</summary>
    public static StageThing FacingItsCarpet(StageThing thing, int cell)
    {
        // A missing route or one that does not begin with a number leaves the thing as it is.
        // Otherwise the first cell of the route gives the direction: from 18, a route starting at
        // 26 leads down, which is 1.
        if (!int.TryParse(thing.Field("carpetRoute")?.Split(',')[0], out var first))
            return thing;
        // The fields are copied because the thing may be laid in several cells, each with its own
        // direction.
        return thing with { Fields = new(thing.Fields) { ["dirType"] = [$"{DirectionOf(cell, first)}"] } };
    }

    /// <summary>"turtle b2-b5-e5": from where it starts to its nest.</summary>
    public static void LayTurtle(StageSource stage, TextLine line)
    {
        // b2-b5-e5 becomes 9, 17, 25, 33, 34, 35, 36: the turtle is put on 9 with the whole way,
        // its nest on 36.
        var way = StageThing.Cells(line, line.Word(1));
        if (way.Count < 2)
            throw line.Mistake("write the turtle's way: turtle b2-b5-e5");
        StageSource.Put(line, stage.Cells[way[0]], StageThing.Read(line, ["turtle", $"path={string.Join(',', way)}"]));
        StageSource.Put(line, stage.Cells[way[^1]], StageThing.Read(line, ["turtle_goal"]));
    }

    /// <summary>"maker c3 e3 2 : stripe_h wood2": every two turns these cells get the next of the things.</summary>
    public static void LayMaker(StageSource stage, TextLine line)
    {
        // The last word before ":" is the number of turns and all before it are cells, so at least
        // two words are needed.
        var words = line.Words.Skip(1).TakeWhile(static word => word != ":").ToList();
        if (words.Count < 2 || !int.TryParse(words[^1], out var turns) || turns < 1)
            throw line.Mistake("write cells, then after how many turns they make something: maker c3 2 : tirpo");
        foreach (var cell in words.SkipLast(1).SelectMany(cells => StageThing.Cells(line, cells)))
            StageSource.Put(
                line,
                stage.Cells[cell],
                StageThing.Read(line, ["object_creator", $"activity_turn={turns}", .. StageRecord.CreationFields(line)])
            );
    }
}

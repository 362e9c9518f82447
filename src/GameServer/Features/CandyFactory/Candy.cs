namespace GameServer;

/// <summary>A row of "candy_factory_candy", and the rules by which the server checks what the client has drawn and counted.</summary>
sealed record Candy(int Id, string Color, int Grade, int Chance, int Score)
{
    public const int BatchSize = 5;
    public const int BoxSize = BatchSize * BatchSize;
    public const int TopGrade = 5;

    const int LeastMatch = 3;

    /// <summary>The contest keeps a tenth of what the player sees.</summary>
    const int ScoreUnit = 10;

    static readonly (int Rows, int Columns)[] LineDirections = [(0, 1), (1, 0), (1, 1), (1, -1)];

    public static Candy[] Of(Call call, IEnumerable<int> ids) =>
        [
            .. ids.Select(id =>
                All(call).FirstOrDefault(candy => candy.Id == id)
                ?? throw new Refusal(ErrorCode.BadRequest, $"there is no candy {id}")
            ),
        ];

    /// <summary>So many candies from an argument that joins their ids by commas.</summary>
    public static Candy[] Read(Call call, string argument, int count)
    {
        var ids = call.Text(argument).Split(',');
        if (ids.Length != count)
            throw new Refusal(ErrorCode.BadRequest, $"\"{argument}\" must name {count} candies");
        return Of(call, ids.Select(id => int.TryParse(id, out var number) ? number : 0));
    }

    public static int[] Ids(Candy[] candies) => [.. candies.Select(candy => candy.Id)];

    /// <summary>Three of a colour rise by one grade, four by two, five by three.</summary>
    public int BonusIn(Candy[] batch) => Math.Max(0, batch.Count(other => other.Color == Color) - LeastMatch + 1);

    public static Candy[] Upgraded(Call call, Candy[] batch) =>
        [.. batch.Select(candy => candy.WithGrade(call, Math.Min(candy.Grade + candy.BonusIn(batch), TopGrade)))];

    public static int Points(Candy[] candies, int multiplier = 1) =>
        candies.Sum(candy => candy.Score) * multiplier / ScoreUnit;

    /// <summary>Every three of a colour in a row, a column or a diagonal of a full box; they may overlap.</summary>
    public static int CountLines(Candy[] box)
    {
        return box.Index().Sum(middle => LineDirections.Count(way => IsLine(middle.Index, way.Rows, way.Columns)));

        bool IsLine(int place, int rows, int columns) =>
            ColorBeside(place, rows, columns) == box[place].Color
            && ColorBeside(place, -rows, -columns) == box[place].Color;

        string? ColorBeside(int place, int rows, int columns)
        {
            (var row, var column) = (place / BatchSize + rows, place % BatchSize + columns);
            var isInBox = row is >= 0 and < BatchSize && column is >= 0 and < BatchSize;
            return isInBox ? box[row * BatchSize + column].Color : null;
        }
    }

    Candy WithGrade(Call call, int grade) =>
        All(call).FirstOrDefault(candy => candy.Color == Color && candy.Grade == grade) ?? this;

    static IEnumerable<Candy> All(Call call) =>
        call.Tables["candy_factory_candy"]
            .Select(row => new Candy(
                row.Number("id"),
                row.Text("color"),
                row.Number("grade"),
                row.Number("chance"),
                row.Number("score")
            ));
}

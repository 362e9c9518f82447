using System.Globalization;

namespace Zemvora2.Play;

readonly record struct StageName(EWorldType World, int Number)
{
    public override string ToString() => $"{World.ToString().ToLowerInvariant()}:{Number}";
}

/// <summary>What to play. A worker plays every n-th game of it.</summary>
sealed record Options(IReadOnlyList<StageName> Stages, int Games, int Seed, int Workers, int? Worker)
{
    public const string Usage = """
        Plays stages without a window and tells how they went.
          --stages all | island | space | island:7 | island:1-20, separated by commas
          --games N      games of each stage (20)
          --seed N       the same seed gives the same games (1)
          --workers N    processes to play in (one for each core)
        """;

    public static Options Read(string[] arguments)
    {
        var (stages, games, seed, workers, worker) = ("all", 20, 1, Environment.ProcessorCount, (int?)null);
        for (var i = 0; i < arguments.Length; i += 2)
        {
            var value = i + 1 < arguments.Length ? arguments[i + 1] : throw new ArgumentException($"{arguments[i]} needs a value");
            switch (arguments[i])
            {
                case "--stages": stages = value; break;
                case "--games": games = Number(value, 1); break;
                case "--seed": seed = Number(value, int.MinValue); break;
                case "--workers": workers = Number(value, 1); break;
                case "--worker": worker = Number(value, 0); break;
                default: throw new ArgumentException($"There is no option {arguments[i]}");
            }
        }
        return new([.. stages.Split(',').SelectMany(Find)], games, seed, workers, worker);
    }

    public IEnumerable<string> ForWorker(int worker) =>
        ["--stages", string.Join(',', Stages), "--games", Text(Games), "--seed", Text(Seed), "--workers", Text(Workers), "--worker", Text(worker)];

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    static int Number(string text, int least) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= least ? number : throw new ArgumentException($"'{text}' is no number from {least} up");

    static IEnumerable<StageName> Find(string name)
    {
        if (name == "all") return Find("island").Concat(Find("space"));
        var parts = name.Split(':');
        if (!Enum.TryParse<EWorldType>(parts[0], ignoreCase: true, out var world) || world is not (EWorldType.ISLAND or EWorldType.SPACE))
            throw new ArgumentException($"'{parts[0]}' is no world; there are island and space");
        var there = MapDataManager.Instance.StagesOf(world).ToList();
        if (parts.Length == 1) return there.Select(number => new StageName(world, number));
        var range = parts[1].Split('-').Select(static end => Number(end, 1)).ToArray();
        if (!there.Contains(range[0]) || !there.Contains(range[^1])) throw new ArgumentException($"'{name}' is not there; {parts[0]} has the stages {there.FirstOrDefault()} to {there.LastOrDefault()}");
        return Enumerable.Range(range[0], range[^1] - range[0] + 1).Select(number => new StageName(world, number));
    }
}

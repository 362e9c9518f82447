/*
 * Turns the command line into one record of settings and back again. Read parses the arguments,
 * with Find expanding stage names into single stages and Number and BoosterNamed checking values.
 * ForWorker writes the same settings as arguments for a child process, which reads them with Read
 * once more, so the two must agree on each option. Bad input ends in an ArgumentException, which
 * the program answers with Usage. MapDataManager must be initialized before Read, as whole worlds
 * are looked up there.
 */
namespace Zemvora2.Play;

/// <summary>What to play. A worker plays every n-th game of it.</summary>
sealed record Options(
    IReadOnlyList<StageName> Stages,
    int Games,
    int Seed,
    int? Moves,
    bool AtRandom,
    bool Extras,
    EItemSubType? Booster,
    int Workers,
    int? Worker
)
{
    public const string Usage = """
        Plays stages without a window, tells how they went, and names those that miss an aim.
          --stages all | island | space | island:7 | island:1-20, separated by commas
          --games N      games of each stage (20)
          --seed N       the same seed gives the same games (1)
          --moves N      gives so many moves instead of the stage's own: tells how many it takes
          --random       takes any move; stages from 41 on are played this way, too
          --extras       takes boosters and uses items by chance: finds faults, says nothing of a stage's difficulty
          --booster X    takes this booster in every game: add_3turns, random_bliv, calling_straight_bliv, lightning_bliv, firecracker_bliv
          --workers N    processes to play in (one for each core)

        Or plays the whole game, day after day, as a restless guest and as a restless player of the platform.
          --days N       so many days of the calendar
          --seed N       the same seed prints the same lines (1); it also decides what kind of account it begins with
          --seeds N      so many seeds from that one on (1)
          --kills N      until the program was killed N times; each change of the player's goods loses its first answer
          --trace        tells every press, and all that is logged

        Or plays so many seasons of each contest as people who have 10, 30 and 60 minutes a day, and tells their places.
          --contests N
        """;

    public static Options Read(string[] arguments)
    {
        // Usage tells the defaults of 20 games and seed 1 in brackets, so change both together.
        // Null moves leave a stage its own number, and a null worker marks the process that
        // gathers.
        var (stages, games, seed, moves, workers, worker) = (
            "all",
            20,
            1,
            (int?)null,
            Environment.ProcessorCount,
            (int?)null
        );
        EItemSubType? booster = null;
        var (atRandom, extras) = (arguments.Contains("--random"), arguments.Contains("--extras"));
        // The two flags take no value, so they go first; what is left must be pairs of name and
        // value, which the loop walks in steps of two. An option given twice keeps its last value.
        arguments = Array.FindAll(arguments, static argument => argument is not ("--random" or "--extras"));
        for (var i = 0; i < arguments.Length; i += 2)
        {
            var value =
                i + 1 < arguments.Length
                    ? arguments[i + 1]
                    : throw new ArgumentException($"{arguments[i]} needs a value");
            switch (arguments[i])
            {
                case "--stages":
                    stages = value;
                    break;
                case "--games":
                    games = Number(value, 1);
                    break;
                case "--seed":
                    seed = Number(value, int.MinValue);
                    break;
                case "--moves":
                    moves = Number(value, 1);
                    break;
                case "--booster":
                    booster = BoosterNamed(value);
                    break;
                case "--workers":
                    workers = Number(value, 1);
                    break;
                // ForWorker adds this for a child process. Its presence makes the program play
                // games instead of starting workers; numbers begin at 0.
                case "--worker":
                    worker = Number(value, 0);
                    break;
                default:
                    throw new ArgumentException($"There is no option {arguments[i]}");
            }
        }
        return new(
            [.. stages.Split(',').SelectMany(Find)],
            games,
            seed,
            moves,
            atRandom,
            extras,
            booster,
            workers,
            worker
        );
    }

    /// <summary>
    /// Workers goes along with the worker's own number because the child steps through the games by
    /// it. Options that are null or false are left out, so that Read falls back to its defaults.
    /// Stages are joined as text, which Find has to be able to read again.
    /// </summary>
    public IEnumerable<string> ForWorker(int worker) =>
        [
            "--stages",
            string.Join(',', Stages),
            "--games",
            $"{Games}",
            "--seed",
            $"{Seed}",
            "--workers",
            $"{Workers}",
            "--worker",
            $"{worker}",
            .. Moves is { } moves ? ["--moves", $"{moves}"] : Array.Empty<string>(),
            .. AtRandom ? ["--random"] : Array.Empty<string>(),
            .. Extras ? ["--extras"] : Array.Empty<string>(),
            .. Booster is { } booster ? ["--booster", booster.ToString()] : Array.Empty<string>(),
        ];

    /// <summary>
    /// The bound itself is allowed. Text that isn't a number and numbers too large for an int fail
    /// alike, as TryParse returns false for both.
    /// </summary>
    public static int Number(string text, int least) =>
        int.TryParse(text, out var number) && number >= least
            ? number
            : throw new ArgumentException($"'{text}' is no number from {least} up");

    static EItemSubType BoosterNamed(string name) =>
        Enum.TryParse<EItemSubType>(name, ignoreCase: true, out var booster)
            ? booster
            : throw new ArgumentException($"There is no booster {name}");

    /// <summary>
    /// Takes one piece between commas: "all" is the island's stages followed by those of space, a
    /// bare world is all that MapDataManager has for it, and the rest is a stage or a range.
    /// </summary>
    static IEnumerable<StageName> Find(string name)
    {
        if (name == "all")
            return Find("island").Concat(Find("space"));
        if (Enum.TryParse<EWorldType>(name, ignoreCase: true, out var world))
            return MapDataManager.Instance.StagesOf(world).Select(number => new StageName(world, number));
        var ends = name.Split('-');
        // The second end of a range has no world of its own and borrows the first one's:
        // "island:1-20" splits into "island:1" and "20", which is read as "island:20". A single
        // stage is both ends.
        var (from, to) = (
            InGameScene.Read(ends[0]),
            InGameScene.Read(ends.Length == 1 ? name : $"{name.Split(':')[0]}:{ends[1]}")
        );
        // Both ends count, hence the 1: from 1 to 20 makes 20 stages, and "island:7" makes one.
        return Enumerable
            .Range(from.Number, to.Number - from.Number + 1)
            .Select(number => new StageName(from.World, number));
    }
}

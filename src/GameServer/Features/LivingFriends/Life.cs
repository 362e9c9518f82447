/*
 * Reads the people whom the server plays from a JSON file and gives each a repeatable source of
 * chance. Load passes the entries of two lists to Read, which skips those that cannot be played,
 * and keys the rest by platform id. LivingFriends turns the start stages, pace and skill into
 * progress, and the habit into sleep or blocked messages. Luck is computed from the id, the
 * occasion and a number, so nothing about past draws is kept.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace GameServer;

/// <summary>How the server plays one of the platform's made-up people. content/settings/README.md tells the form.</summary>
sealed record Life(string PlatformId, Life.Spoken Name, string Picture)
{
    /// <summary>A text of the file: one for all languages, or one for each.</summary>
    public sealed record Spoken(string Korean, string English)
    {
        public static readonly Spoken Nothing = new("", "");

        public string In(string language) => language == "ko" ? Korean : English;

        /// <summary>
        /// A plain string serves both languages. In an object, a language that is missing becomes
        /// empty and does not borrow the other one's text.
        /// </summary>
        public static Spoken Read(JsonNode? text) =>
            text is JsonObject texts
                ? new((string?)texts["ko"] ?? "", (string?)texts["en"] ?? "")
                : new((string?)text ?? "", (string?)text ?? "");
    }

    public const string Sleeps = "sleeps",
        SleepsDeeply = "sleeps_deeply",
        BlocksMessages = "blocks_messages";

    public Spoken Word { get; init; } = Spoken.Nothing;
    /// <summary>
    /// Compared exactly with the three constants above; any other text means a person who stays
    /// awake and accepts messages.
    /// </summary>
    public string Habit { get; init; } = "";

    /// <summary>Where they stand when they first appear.</summary>
    public int IslandStage { get; init; }
    public int SpaceStage { get; init; }
    /// <summary>
    /// Multiplied by the days played and added to the start: 3 days at 1.5 from island stage 10
    /// give 14.5, so the friend stands at stage 14.
    /// </summary>
    public double StagesADay { get; init; }

    /// <summary>From 0, mostly one star, to 1, mostly three.</summary>
    public double Skill { get; init; }

    /// <summary>For those who play only once they are invited.</summary>
    public TimeSpan? JoinsAfter { get; init; }

    public bool IsSleeper => Habit is Sleeps or SleepsDeeply;

    /// <summary>By platform id. A missing or damaged file has nobody in it.</summary>
    public static Dictionary<string, Life> Load(string file, Action<string> log)
    {
        var lives = new Dictionary<string, Life>();
        if (!File.Exists(file))
            return lives;
        try
        {
            var options = new JsonDocumentOptions
            {
                AllowTrailingCommas = true,
                CommentHandling = JsonCommentHandling.Skip,
            };
            var people = JsonNode.Parse(File.ReadAllText(file), documentOptions: options);
            // The order matters for an id in both lists: the entry in "friends_info" is read last
            // and replaces the other, if Read accepts it.
            foreach (var list in (string[])["app_friends_info", "friends_info"])
            foreach (var person in people?[list]?.AsArray() ?? [])
                if (Read(person, needsInvitation: list == "friends_info") is { } life)
                    lives[life.PlatformId] = life;
        }
        catch (Exception error)
            when (error
                    is JsonException
                        or InvalidOperationException
                        or FormatException
                        or ArgumentException
                        or IOException
                        or UnauthorizedAccessException
            )
        {
            log($"The people in {file} cannot be read, so the server plays none of them: {error.Message}");
            // Drops those read before the error too, so a damaged file never leaves half of its
            // people in play.
            lives.Clear();
        }
        return lives;
    }

    static Life? Read(JsonNode? person, bool needsInvitation)
    {
        if (person?["life"] is not { } life || person["user_id"] is not { } id)
            return null;
        var joinsAfter = (int?)life["joins_after_minutes"];
        // Without a delay nobody could tell when an invited person joins, so the entry is skipped.
        // For the other list the delay is not kept.
        if (needsInvitation && joinsAfter == null)
            return null;
        // ToString takes an id written as a number or as a string to the same key.
        return new(id.ToString(), Spoken.Read(person["nickname"]), (string?)person["profile_image_url"] ?? "")
        {
            Word = Spoken.Read(life["word"]),
            Habit = (string?)life["habit"] ?? "",
            IslandStage = (int?)life["island"] ?? 1,
            SpaceStage = (int?)life["space"] ?? 1,
            StagesADay = (double?)life["pace"] ?? 1,
            Skill = (double?)life["skill"] ?? 0.5,
            JoinsAfter = needsInvitation ? TimeSpan.FromMinutes(joinsAfter!.Value) : null,
        };
    }

    /// <summary>From 0 to below 1, and always the same for this person on that occasion.</summary>
    public double Luck(string occasion, long number)
    {
        // A hash gives the same value after a restart, which string.GetHashCode does not promise.
        // Changing the form of this text would change every draw.
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes($"{PlatformId}/{occasion}/{number}"));
        // The first four bytes are divided by 2^32, not by the largest uint, so the result stays
        // below 1; 0x80000000 gives 0.5.
        return BinaryPrimitives.ReadUInt32LittleEndian(hash) / (uint.MaxValue + 1.0);
    }
}

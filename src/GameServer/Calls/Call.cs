using System.Globalization;
using System.Text.Json;
using GameServer.Wire;

namespace GameServer;

/// <summary>One API call at work: who asks for what, and the answer that it adds to.</summary>
sealed class Call(
    Entry entry,
    Player? player,
    Answer answer,
    Tables tables,
    PlayerStore players,
    ServerOptions options,
    ClockHistory clock,
    long now
)
{
    /// <summary>Whom the call is about; a login finds out.</summary>
    public Player Player
    {
        get => player ?? throw new Refusal(ErrorCode.UnknownPlayer, "the call names no player");
        set
        {
            player = value;
            answer.PlayerId = value.Id;
        }
    }

    public Answer Answer => answer;
    public Tables Tables => tables;
    public ServerOptions Options => options;
    public PlayerStore Players => players;
    public SharedStore Shared => players.Shared;

    public Random Luck => options.Luck;

    /// <summary>Unix milliseconds.</summary>
    public long Now => now;

    /// <summary>Whoever compares a stored time with <see cref="Now"/> asks here first, for the clock may have been wrong.</summary>
    public ClockHistory Clock => clock;

    /// <summary>Names a new record: 32 hexadecimal digits.</summary>
    public string NewId() => Luck.GetHexString(32, lowercase: true);

    /// <summary>One of the rows, each as likely as its number in that column.</summary>
    public Row Draw(List<Row> rows, string weight)
    {
        var drawn = Luck.Next(rows.Sum(row => row.Number(weight)));
        return rows.First(row => (drawn -= row.Number(weight)) < 0);
    }

    /// <summary>An argument that was left out is an empty text.</summary>
    public string Text(string name) => entry.Args.GetValueOrDefault(name, "");

    /// <summary>The argument, or the value that is kept when it was left out.</summary>
    public string Text(string name, string kept) => entry.Args.GetValueOrDefault(name, kept);

    public int Number(string name) =>
        int.TryParse(Text(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new Refusal(ErrorCode.BadRequest, $"\"{name}\" is no number");

    public int Number(string name, int missing) => Text(name) == "" ? missing : Number(name);

    public bool Flag(string name) => Text(name).Equals("true", StringComparison.OrdinalIgnoreCase);

    public string[] List(string name)
    {
        var list = Text(name) == "" ? [] : Text(name).Split(',');
        Limits.Check(list.Length, Limits.ListEntries, $"entries of \"{name}\"");
        return list;
    }

    /// <summary>A JSON object by its members; a missing one has none.</summary>
    public Dictionary<string, JsonElement> Object(string name)
    {
        if (Text(name) == "")
            return [];
        try
        {
            var value = JsonElement.Parse(Text(name));
            Limits.Check(value.GetPropertyCount(), Limits.ListEntries, $"members of \"{name}\"");
            // Parsing lets half a surrogate pair pass. Writing finds it, before a handler stumbles over it.
            using (var writer = new Utf8JsonWriter(Stream.Null))
                value.WriteTo(writer);
            return value.EnumerateObject().ToDictionary(member => member.Name, member => member.Value);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or ArgumentException)
        {
            throw new Refusal(ErrorCode.BadRequest, $"\"{name}\" is no JSON object");
        }
    }
}

/*
 * Talks to a server as a player's device does, through a function that takes a path and a body and
 * returns the answer. Call adds the user's id to the arguments, Form scrambles and signs them, and
 * Send posts the body and unwraps the answer. LogIn comes before calls that need a player, since
 * it sets the UserId that later forms and entries carry.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace GameServer.Tests;

/// <summary>A small client of its own, written from the wire form: whatever it proves does not rest on the game's transport.</summary>
sealed class TestClient(Func<string, byte[], Task<byte[]>> post, string device)
{
    static readonly string[] Keys = JsonNode
        .Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "settings", "keys.json")))!["scrambling_keys"]
        .Deserialize<string[]>()!;
    /// <summary>
    /// Shared by the clients and raised by one for each form, so that two equal calls still differ
    /// in their bytes.
    /// </summary>
    static long s_ticks = DateTime.UtcNow.Ticks;

    public static TestClient Of(LocalServer server, string device = "ab12") =>
        new((path, body) => server.Answer(path, body), device);

    public string UserId { get; private set; } = "";

    /// <summary>The bytes of the last form, to be sent again.</summary>
    public (string Path, byte[] Body) Last { get; private set; }

    public async Task<JsonElement> LogIn(string platform = "", string versions = """{"0":0}""")
    {
        // Cleared first so that init goes out without a user_id, even at a second login.
        UserId = "";
        var data = await Call(
            "init",
            ("v_s", versions),
            ("platform_id", platform == "" ? null : platform),
            ("device_id", device)
        );
        UserId = data.GetProperty("user_info").GetProperty("id").GetString()!;
        return data;
    }

    public Task<JsonElement> Call(string api, params (string Key, object? Value)[] args)
    {
        // Kept before sending, so that a call that fails can be repeated too.
        Last = ($"/{api}/v1", Form(WithUser(args)));
        return Send(Last.Path, Last.Body);
    }

    public Task<JsonElement> Batch(params JsonNode[] entries) =>
        Call("batch", ("batch_list", $"[{string.Join(',', entries.Select(entry => entry.ToJsonString()))}]"));

    /// <summary>
    /// Values become strings, so ("stage", 1) is written "stage":"1". The user's id is taken at
    /// this moment, so build entries after LogIn.
    /// </summary>
    public JsonNode Entry(string api, params (string Key, object? Value)[] args) =>
        new JsonObject
        {
            ["args"] = new JsonObject(
                WithUser(args).Select(arg => KeyValuePair.Create(arg.Key, (JsonNode?)arg.Value!.ToString()))
            ),
            ["api"] = $"/{api}/v1",
        };

    public async Task<JsonElement> Send(string path, byte[] body)
    {
        var answer = JsonElement.Parse(await post(path, body));
        Assert.NotEqual(0, answer.GetProperty("_stm").GetInt64());
        return answer.GetProperty("data");
    }

    /// <summary>
    /// Values must not be null here; Call has them filtered out by WithUser. A given check replaces
    /// the computed one, which allows a form whose check does not fit.
    /// </summary>
    public byte[] Form(IEnumerable<(string Key, object? Value)> args, string? check = null)
    {
        var number = Random.Shared.Next(Keys.Length);
        var query =
            $"dummy={Interlocked.Increment(ref s_ticks)}&device_id={device}"
            + string.Concat(args.Select(arg => $"&{arg.Key}={Uri.EscapeDataString(arg.Value!.ToString()!)}"));
        // Each letter is XORed with one of the key, which starts again after 40 letters, so a key
        // must have at least that many. The key's index travels in _t.
        var scrambled = string.Concat(query.Select((letter, i) => (char)(letter ^ Keys[number][i % 40])));
        // The check is taken from the plain query, before scrambling: the first 8 hex digits of
        // its MD5.
        check ??= Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(query)))[..8];
        var data = Uri.EscapeDataString(Convert.ToBase64String(Encoding.UTF8.GetBytes(scrambled)));
        return Encoding.ASCII.GetBytes($"_data={data}&_t=v1_{number}&_c={check}&_ca=a");
    }

    IEnumerable<(string Key, object? Value)> WithUser((string Key, object? Value)[] args) =>
        (UserId == "" ? args : args.Prepend(("user_id", UserId))).Where(arg => arg.Value != null);
}

static class JsonPath
{
    /// <summary>A member of a member …; says what there is instead when it is missing.</summary>
    public static JsonElement At(this JsonElement element, params string[] path)
    {
        // The message shows the element where the search stopped, not the outermost one. An empty
        // path returns the element itself.
        foreach (var name in path)
            element = element.TryGetProperty(name, out var member)
                ? member
                : throw new KeyNotFoundException($"no \"{name}\" in {element}");
        return element;
    }
}

using GameServer;

namespace Zemvora2.Tests;

/// <summary>
/// The wire between the game and the server in memory, which a test can watch and cut.
/// A call is named by its path without the version, as in "item/use" or "batch".
/// </summary>
public sealed class TestNetwork
{
    /// <summary>Services beside the game server: they are neither watched nor cut.</summary>
    const string StepLog = "users/step",
        Promotions = "xpromo2";

    readonly List<string> _answersToLose = [];

    /// <summary>Every call that the game has sent, whether it arrived or not.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>The calls that don't reach the server.</summary>
    public Func<string, bool> IsAway { get; set; } = static _ => false;

    /// <summary>The calls that the server carries out while the game hears nothing of it.</summary>
    public Func<string, bool> IsAnswerLost { get; set; } = static _ => false;

    /// <summary>The kinds of events that take place on the server: none, unless the test adds them.</summary>
    public HashSet<EGameEventId> Events { get; } = [];

    /// <summary>The next such call is carried out, and its answer is lost.</summary>
    public void LoseAnswerOnce(string call) => _answersToLose.Add(call);

    internal async Task<HttpResponseMessage> Send(
        LocalServer server,
        HttpRequestMessage request,
        CancellationToken cancel
    )
    {
        var call = NameOf(request);
        if (call == StepLog || call.StartsWith(Promotions, StringComparison.Ordinal))
            return await server.Send(request, cancel);
        if (request.Method == HttpMethod.Post)
            Asked.Add(call);
        if (IsAway(call))
            throw new HttpRequestException(HttpRequestError.ConnectionError, "The server is away");
        var answer = await server.Send(request, cancel);
        if (IsAnswerLost(call) || _answersToLose.Remove(call))
            throw new HttpRequestException("The answer was lost");
        return answer;
    }

    static string NameOf(HttpRequestMessage request)
    {
        var path = request.RequestUri!.AbsolutePath.Trim('/');
        var version = path.LastIndexOf("/v", StringComparison.Ordinal);
        return version < 0 ? path : path[..version];
    }
}

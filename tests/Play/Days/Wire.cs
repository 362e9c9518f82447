using GameServer;
using GameServer.Wire;

namespace Zemvora2.Play.Days;

/// <summary>Lies between the game and the server: loses answers, lets the server be away, and shows the ledger what passes.</summary>
sealed class Wire(Computer computer, Journal journal)
{
    /// <summary>So long after a failed request, the errors that the game logs are taken for its report of that.</summary>
    static readonly TimeSpan _aftermath = TimeSpan.FromSeconds(5);

    readonly Ledger _ledger = new(journal);
    readonly List<Entry> _heard = [];
    DateTimeOffset _awayUntil,
        _failedAt;
    bool _losesNextAnswer;

    /// <summary>Whatever changes the player's goods loses its first answer.</summary>
    public bool IsHaunted { get; init; }

    public Fares Fares { get; } = new(journal);

    /// <summary>The last request to the game server went there and back. Reports for its log tell the game nothing.</summary>
    public bool IsSound { get; private set; } = true;

    public bool HasJustFailed => Now - _failedAt < _aftermath;

    public bool HasFailedSinceStart { get; set; }

    static DateTimeOffset Now => Time.Clock.GetUtcNow();

    public void LoseNextAnswer() => _losesNextAnswer = true;

    public void GoAway(TimeSpan time) => _awayUntil = Now + time;

    public void Hear(Entry call)
    {
        _heard.Add(call);
        journal.Met(call.Api);
    }

    public async Task<HttpResponseMessage> Send(
        LocalServer server,
        HttpRequestMessage request,
        CancellationToken cancel
    )
    {
        var path = request.RequestUri!.AbsolutePath;
        if (Now < _awayUntil)
            throw Failure(path, new(HttpRequestError.ConnectionError, "The server is away"));

        _heard.Clear();
        var before = Ledger.Wealth.Of(computer);
        var answer = await server.Send(request, cancel);
        if (_heard.Count == 0)
            return answer; // a file, or a service beside the game server

        journal.Trace($"asked {string.Join(' ', _heard.Select(static call => call.Api))}");
        var after = Ledger.Wealth.Of(computer);
        _ledger.Enter(_heard, before, after);
        var hasChanged = before is not null && before != after;
        if (hasChanged)
        {
            journal.Trace($"{before} became {after}");
            Fares.Enter(_heard);
        }
        if (_losesNextAnswer || IsHaunted && hasChanged)
        {
            _losesNextAnswer = false;
            throw Failure(path, new("The answer was lost"));
        }
        IsSound |= !path.StartsWith("/logs/", StringComparison.Ordinal);
        return answer;
    }

    HttpRequestException Failure(string path, HttpRequestException failure)
    {
        journal.Did($"({failure.Message}: {path})");
        _failedAt = Now;
        IsSound = false;
        HasFailedSinceStart = true;
        return failure;
    }
}

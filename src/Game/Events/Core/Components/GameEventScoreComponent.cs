using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>The player's points in a contest.</summary>
public sealed class GameEventScoreComponent : GameEventBaseComponent
{
    /// <summary>A rule of scoring: so many points for each that a result counts under the key.</summary>
    public sealed record AutoIncreaseData(GameResult.EKey Key, int Point = 1);

    readonly ColorLog _colorLog = new("GameEventScoreComponent", "33ff88");

    public int MyScore
    {
        get
        {
            var group = ServerModel.Instance.contest_member_set_set.GetValueOrDefault(ServerKey);
            return group?.GetValueOrDefault(Me.Instance.UserId)?.score.ToInt() ?? 0;
        }
    }

    /// <summary>The points that a stage gives; none for contests that are not won by playing stages.</summary>
    public Func<GameResult, int>? IncrementScoreFunc { get; set; }

    public int GetIncrementScore(GameResult result) => IncrementScoreFunc?.Invoke(result) ?? 0;

    /// <summary>Adds what the stage gave to the report of its result.</summary>
    public void SaveScoreBatch(List<JsonNode> batch, GameResult result)
    {
        var points = GetIncrementScore(result);
        if (points > 0 && IsLive)
            batch.Add(Server.Instance.contest_score_add(null, ScoreSet(points), isBatch: true));
    }

    /// <summary>Sends what the stage gave as a request of its own, and waits for the answer.</summary>
    public IEnumerator UpdateScore(GameResult result)
    {
        var points = GetIncrementScore(result);
        if (points < 1)
            yield break;
        var reply = new Reply();
        AddScore(points, reply.Take);
        yield return reply;
    }

    public void AddScore(int score, Callback? done = null)
    {
        _colorLog.VerboseFormat("[AddScore] EventId: {0}, Score: {1}", EventId, score);
        if (IsLive)
            Server.Instance.contest_score_add(BehindOverlay(done), ScoreSet(score));
        else
            done?.Invoke(false);
    }

    JsonNode ScoreSet(int points)
    {
        var set = JsonNode.Object();
        set[ServerKey] = points;
        return set;
    }
}

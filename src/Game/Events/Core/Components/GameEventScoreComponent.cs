using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>The player's points in a contest.</summary>
public sealed class GameEventScoreComponent : GameEventBaseComponent
{
    public int MyScore =>
        ServerModel
            .Instance.contest_member_set_set.GetValueOrDefault(ServerKey)
            ?.GetValueOrDefault(Me.Instance.UserId)
            ?.score.ToInt()
        ?? 0;

    /// <summary>The points that a stage gives; none for contests that are not won by playing stages.</summary>
    public Func<GameResult, int>? IncrementScoreFunc { get; set; }

    /// <summary>Adds what the stage gave to the report of its result.</summary>
    public void SaveScoreBatch(List<JsonNode> batch, GameResult result)
    {
        if (IncrementScoreFunc?.Invoke(result) is > 0 and var points)
            batch.Add(Server.Instance.contest_score_add(null, ScoreSet(points), isBatch: true));
    }

    public void AddScore(int score, Action<bool>? done = null)
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.contest_score_add(
            isSuccess =>
            {
                wait.Dispose();
                done?.Invoke(isSuccess);
            },
            ScoreSet(score)
        );
    }

    JsonNode ScoreSet(int points)
    {
        var set = JsonNode.Object();
        set[ServerKey] = points;
        return set;
    }
}

using KZMGameEventMachine;

namespace Zemvora2;

/// <summary>Steps of the candy factory's popups that wait for the server.</summary>
static class CandyFactoryCalls
{
    static int MyScore => GameEventMachine_CANDY_FACTORY.Current?.ScoreComponent.MyScore ?? 0;

    /// <summary>After a failed call: it may have taken effect, with only its answer lost.</summary>
    public static Reply FetchFactory() => Request(static done => Server.Instance.candyfactory(done));

    public static Reply Request(Action<Callback> send)
    {
        var answer = new Reply();
        send(GameEventBaseComponent.BehindOverlay(answer.Take));
        return answer;
    }

    /// <summary>For a call that scores: its answer also goes to the log of contest scores.</summary>
    public static Callback LoggingScore(Callback done)
    {
        var before = MyScore;
        return isSuccess =>
        {
            DataLoggingManager.Instance.AddContestScoreLog(EGameEventId.CANDY_FACTORY, before, MyScore);
            done(isSuccess);
        };
    }
}

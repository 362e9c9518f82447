using KzmGameService;
using R3;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>A line for a contest's main screen: the time left to play at the left, the player's rank at the right.</summary>
public sealed partial class ContestStatus : KzmUI
{
    const double RefreshSeconds = 0.5;

    /// <summary>The server has sent something since the rank was worked out.</summary>
    bool _hasNews;

    /// <summary>The rank stands still meanwhile, so that it doesn't give away a result that is being shown.</summary>
    public bool HoldsRank { get; set; }

    /// <summary>Keeps both up to date from now on. whenOver is called if play ends meanwhile, and then beneath no alert.</summary>
    public void Follow(EGameEventId kind, Action? whenOver = null) => Run(Co_Follow(kind, whenOver));

    IEnumerator Co_Follow(EGameEventId kind, Action? whenOver)
    {
        var wasPlayed = false;
        _hasNews = true;
        using var listening = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Subscribe(_ => _hasNews = true);
        var refresh = new Delay(RefreshSeconds);
        while (GameEventScheduler.Instance.GetEventMachine(kind) is ContestGameEventMachineBase contest)
        {
            var left = contest.TimeLeft;
            var isPlayed = contest.IsUsable && left > TimeSpan.Zero;
            if (isPlayed)
                GameEventBanner.ShowTimeLeft(TXT_TimeLeft, left);
            else
                TXT_TimeLeft.Text = "CONTEST_STATUS_ENDED".Locale();
            if (wasPlayed && !isPlayed)
            {
                yield return Wait.For(static () => SystemPopupManager.Instance.IsQuiet);
                whenOver?.Invoke();
            }
            wasPlayed = isPlayed;
            if (_hasNews && !HoldsRank)
                ShowRank(contest.GroupComponent.CurrentRank);
            yield return refresh.FromNow();
        }
    }

    void ShowRank(int rank)
    {
        _hasNews = false;
        TXT_Rank.Text = rank < 1 ? "-" : "CONTEST_STATUS_RANK".Locale(rank);
    }
}

namespace Zemvora2;

/// <summary>The clock that stands in the place of a row's button.</summary>
static class FriendCountdown
{
    /// <summary>Ends a whole second after the end, which is in local server time.</summary>
    public static IEnumerator Co_Show(Label label, DateTime end)
    {
        while (SecondsTo(end) is >= 0 and var left)
        {
            label.Text = TimeManager.GetTimeString(left);
            yield return Wait.Seconds(1);
        }
    }

    static int SecondsTo(DateTime end) => (int)(end - TimeManager.localServerTime).TotalSeconds;
}

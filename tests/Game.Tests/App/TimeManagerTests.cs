/*
 * Checks how TimeManager writes spans of time and reads Unix stamps, mostly at the edges.
 */
namespace Zemvora2.Tests;

public sealed class TimeManagerTests
{
    /// <summary>
    /// 90061 seconds are 25 hours, one minute and one second; hours don't roll over into days, and
    /// negative spans show as zero.
    /// </summary>
    [Theory]
    [InlineData(90061, "25:01:01")]
    [InlineData(-5, "00:00:00")]
    public void Hours_go_on_beyond_a_day(int seconds, string text) =>
        Assert.Equal(text, TimeManager.GetTimeString(seconds));

    /// <summary>
    /// The simple form keeps only the largest unit that isn't zero, rounded down: 3725 seconds
    /// become 1 hour.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00:00", "0", "TIME_SUFFIX_SECOND")]
    [InlineData(3725, "01:02:05", "1", "TIME_SUFFIX_HOUR")]
    [InlineData(125, "00:02:05", "2", "TIME_SUFFIX_MINUTE")]
    public void Countdowns(int seconds, string text, string count, string unit)
    {
        Assert.Equal(text, TimeManager.GetRemainTimeString(TimeSpan.FromSeconds(seconds)));
        Assert.Equal(
            count + unit.Locale(),
            TimeManager.GetRemainTimeString(TimeSpan.FromSeconds(seconds), simpleVer: true)
        );
    }

    /// <summary>
    /// Text that is no number, or a number beyond the range of dates, gives 1970 itself.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("null", 0)]
    [InlineData("1000", 1000)]
    [InlineData("1e300", 0)]
    public void Stamps_never_fail(string stamp, int seconds) =>
        Assert.Equal(
            KZMCommon.Time1970.AddSeconds(seconds),
            TimeManager.GetTimeFromUnixTimeStamp(stamp, isMilliSeconds: false)
        );
}

namespace Zemvora2.Tests;

public sealed class TimeManagerTests
{
    [Theory]
    [InlineData(90061, "25:01:01")]
    [InlineData(-5, "00:00:00")]
    public void Hours_go_on_beyond_a_day(int seconds, string text) => Assert.Equal(text, TimeManager.GetTimeString(seconds));

    [Theory] // seconds, in words → text; the texts' keys stand for themselves here
    [InlineData(0, false, "00:00:00")]
    [InlineData(0, true, "0TIME_SUFFIX_SECOND")]
    [InlineData(3725, false, "01:02:05")]
    [InlineData(3725, true, "1TIME_SUFFIX_HOUR")]
    [InlineData(125, true, "2TIME_SUFFIX_MINUTE")]
    public void Countdowns(int seconds, bool isSimple, string text) => Assert.Equal(text, TimeManager.GetRemainTimeString(TimeSpan.FromSeconds(seconds), simpleVer: isSimple));

    [Theory]
    [InlineData("", 0)]
    [InlineData("null", 0)]
    [InlineData("1000", 1000)]
    [InlineData("1e300", 0)]
    public void Stamps_never_fail(string stamp, int seconds) => Assert.Equal(KZMCommon.Time1970.AddSeconds(seconds), TimeManager.GetTimeFromUnixTimeStamp(stamp, isMilliSeconds: false));
}

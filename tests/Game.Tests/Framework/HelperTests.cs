namespace Zemvora2.Tests;

public sealed class HelperTests
{
    [Theory]
    [InlineData("12.5", 0)]
    [InlineData("none", 0)]
    [InlineData("99999999999", 0)]
    [InlineData(" 42 ", 42)]
    public void Int_reads_what_is_one(string text, int value) => Assert.Equal(value, text.ToInt());

    [Theory]
    [InlineData("1.10.0", "1.9.9", 1)]
    [InlineData("2.0.0", "2.0.0", 0)]
    [InlineData("2.1", "2.1.1", -1)]
    public void Versions_compare_as_numbers(string one, string other, int result) =>
        Assert.Equal(result, KZMCommon.CheckVersion(one, other));

    [Fact]
    public void Empty_means_something_else_to_game_and_framework()
    {
        Assert.True("NULL".IsNullOrEmpty());
        Assert.False(KZMFramework.KZMExtension.IsNullOrEmpty("NULL"));
    }

    [Theory]
    [InlineData("사과[i_ga]", "사과KR_GA")]
    [InlineData("산[i_ga]", "산KR_I")]
    [InlineData("9[i_ga]", "9KR_GA")]
    [InlineData("1[i_ga]", "1KR_I")]
    public void Particles_follow_the_last_syllable(string text, string result) =>
        Assert.Equal(result, text.ConvertPost()); // no texts are loaded, so that a key stands for itself

    [Fact]
    public void Texts_never_fail()
    {
        Assert.Equal("NO_SUCH_KEY", "NO_SUCH_KEY".Locale());
        Assert.Equal("a 1 ", "a {0} {1}".Locale(1));
        Assert.Equal("lone { brace", "lone { brace".Locale(1));
    }

    [Fact]
    public void One_signal_ends_one_wait()
    {
        var signal = new WaitForSignal();
        signal.Signal();
        Assert.False(signal.Wait().MoveNext());
        var waiting = signal.Wait();
        Assert.True(waiting.MoveNext());
        signal.Signal();
        Assert.False(waiting.MoveNext());
        Assert.False(signal.signal);
    }
}

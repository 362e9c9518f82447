/*
 * Checks the small helpers on which the game's texts rest: parsing numbers, comparing versions,
 * choosing Korean particles, looking up texts and waiting for a signal. Most tests are tables that
 * pair an input with its exact result. The particle test also depends on order, as it sets the
 * language and loads the shipped statics before it converts.
 */
using ServerStatics;

namespace Zemvora2.Tests;

public sealed class HelperTests
{
    /// <summary>
    /// Text that is no whole int gives 0 instead of an exception. That covers a fraction, a word
    /// and 99999999999, which is above the int maximum of 2147483647; spaces around a number are
    /// accepted.
    /// </summary>
    [Theory]
    [InlineData("12.5", 0)]
    [InlineData("none", 0)]
    [InlineData("99999999999", 0)]
    [InlineData(" 42 ", 42)]
    public void Int_reads_what_is_one(string text, int value) => Assert.Equal(value, text.ToInt());

    /// <summary>
    /// In 1.10.0 the middle part 10 beats 9, although plain text order would put "1.10.0" before
    /// "1.9.9". A version that merely lacks a last part, 2.1 against 2.1.1, is the lower one.
    /// </summary>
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

    /// <summary>
    /// The form depends on whether the last syllable ends in a consonant: 사과 takes 가, 산 takes 이.
    /// Digits go by their Korean reading, so 9 (구) takes 는 and 1 (일) takes 은.
    /// </summary>
    [Theory]
    [InlineData("사과[i_ga] 9[eun_neun] 나무[eul_reul] 바다[wa_gwa] 배[ro_euro]", "사과가 9는 나무를 바다와 배로")]
    [InlineData("산[i_ga] 1[eun_neun] 꽃[eul_reul] 별[wa_gwa] 손[ro_euro]", "산이 1은 꽃을 별과 손으로")]
    public void Particles_follow_the_last_syllable(string text, string result)
    {
        LocaleUrl.Language = "ko";
        Statics.Instance.LoadShipped();
        Assert.Equal(result, text.ConvertPost());
    }

    [Fact]
    public void Texts_never_fail()
    {
        Assert.Equal("NO_SUCH_KEY", "NO_SUCH_KEY".Locale());
        // A placeholder without an argument becomes empty, so {1} leaves just the space before it.
        Assert.Equal("a 1 ", "a {0} {1}".Locale(1));
        Assert.Equal("lone { brace", "lone { brace".Locale(1));
    }

    [Fact]
    public void One_signal_ends_one_wait()
    {
        // A signal given before anyone waits is kept, so the first wait ends at once. That wait
        // uses it up, which is why the second one blocks until the next Signal.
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

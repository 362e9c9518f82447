namespace Engine.Tests;

public sealed class UnusedKeysTests
{
    /// <summary>A single letter is a key that the input method gets, "=" what it then says is in the making, "!" what it writes.</summary>
    [Theory]
    [InlineData("d =ㅇ k =아 _ = !아 = =", "_")] // a space ends a syllable
    [InlineData("1 = = _ = =", "1_")]
    [InlineData("d k _ r 1 =ㅇ =아 = !아 = = =ㄱ = !ㄱ = =", "_1")] // all within one frame
    [InlineData("r =ㄱ < = < =", "<")] // Backspace takes the letter in the making, and then the one before
    [InlineData("6 =ㅑ r =ㄱ = !ㄱ =", "")] // on some keyboards digits make letters
    [InlineData("_ !　 =", "")] // Japanese
    [InlineData("a =あ _ =亜 _ = =", "")]
    public void A_key_that_the_Korean_input_method_has_no_use_for_is_given_back(string course, string expected)
    {
        var keys = new UnusedKeys();
        var given = "";
        foreach (var step in course.Split(' '))
        {
            if (step[0] == '=')
                given += keys.Answer(step[1..])?.Text;
            else if (step[0] == '!')
                keys.Write(step[1..]);
            else
                keys.Ask(new(step == "<" ? Key.Backspace : Key.None, Text: step));
        }
        Assert.Equal(expected, given);
    }
}

using System.Numerics;

namespace Engine.Tests;

public sealed class InputTests
{
    static string Written => string.Concat(Keyboard.Pressed.Select(static press => press.Text));

    [Fact]
    public void Clicks_between_two_frames_are_all_seen_where_they_were()
    {
        for (var i = 1; i <= 20; i++)
        {
            Input.Move(new(i, 0));
            Input.Click(new(i, 1));
        }
        Input.Move(new(99, 99));

        var seen = new List<Vector2>();
        for (var frame = 0; frame < 60; frame++)
        {
            App.Step();
            Assert.False(Pointer.WentDown && Pointer.WentUp);
            if (Pointer.WentDown)
                seen.Add(Pointer.Position);
        }
        Assert.Equal(Enumerable.Range(1, 20).Select(static i => new Vector2(i, 1)), seen);
        Assert.Equal(new(99, 99), Pointer.Position);
        Assert.False(Pointer.IsDown);
    }

    [Fact]
    public void Keys_and_text_last_one_frame()
    {
        Input.Press(Key.Escape);
        Input.Compose("하");
        Input.Type("한");
        App.Step();
        Assert.True(Keyboard.WentDown(Key.Escape));
        Assert.Equal(("한", ""), (Written, Keyboard.Composing));
        App.Step();
        Assert.False(Keyboard.WentDown(Key.Escape));
        Assert.Equal("", Written);
        Input.Press(new KeyPress(Key.Escape, IsRepeat: true));
        App.Step();
        Assert.False(Keyboard.WentDown(Key.Escape)); // it is held, and closes no second popup
    }

    /// <summary>Letters are written, "=" tells what is in the making, "|" begins a frame, and anything else is a key.</summary>
    [Theory]
    [InlineData("=녕 _ 녕", "녕_")]
    [InlineData("=녕 Left 녕 = =ㅎ", "녕<Left>")]
    [InlineData("V =ㅍ D1 ㅍ 1", "<V>ㅍ<D1>1")] // a Mac tells of letter keys too
    [InlineData("Backspace =하 Backspace =ㅎ Backspace = Backspace", "<Backspace><Backspace>")] // it takes parts of the syllable first
    [InlineData("=tôi _ Left = =tôi = tôi x", "tôi_<Left>x")] // some input methods for Vietnamese
    [InlineData("=gôgle | Enter google =", "google<Enter>")] // they undo their marks in a foreign word
    [InlineData("Left =ㅋ ㅋ Left =ㅋ Enter ㅋ", "<Left>ㅋ<Left>ㅋ<Enter>")] // all within one slow frame
    [InlineData("=ㅋ = | Left =ㅋ ㅋ", "<Left>ㅋ")] // the first one was taken back
    public void What_ends_a_syllable_comes_behind_it(string course, string expected)
    {
        foreach (var step in course.Split(' '))
        {
            if (step == "|")
                App.Step();
            else if (step[0] == '=')
                Input.Compose(step[1..]);
            else if (Enum.TryParse<Key>(step, out var key) && !char.IsAsciiDigit(step[0]))
                Input.Press(key);
            else
                Input.Type(step);
        }
        App.Step();
        Assert.Equal(
            expected,
            string.Concat(
                Keyboard.Pressed.Select(static press => press.Text.Length > 0 ? press.Text : $"<{press.Key}>")
            )
        );
        Input.Compose("");
        App.Step();
    }

    [Theory]
    [InlineData(true, 0.1f, 1, 1)]
    [InlineData(false, 0.7f, 7, 1)]
    public void A_trackpad_of_a_Mac_moves_content_with_the_fingers(
        bool isMac,
        float slow,
        float quick,
        float wheelLater
    )
    {
        var scrolling = new Scrolling(isMac);
        float Notches(float turned, uint milliseconds) => scrolling.NotchesOf(new(0, turned), milliseconds).Y;
        Assert.Equal(slow, Notches(0.7f, 1000), 3);
        Assert.Equal(quick, Notches(7, 1016), 3);
        Assert.Equal(wheelLater, Notches(1, 2000), 3);
    }
}

using System.Numerics;

namespace Engine.Tests;

public sealed class InputTests
{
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
        Assert.Equal(("한", ""), (Keyboard.Text, Keyboard.Composing));
        App.Step();
        Assert.False(Keyboard.WentDown(Key.Escape));
        Assert.Equal("", Keyboard.Text);
        Input.Press(new KeyPress(Key.Escape, IsRepeat: true));
        App.Step();
        Assert.False(Keyboard.WentDown(Key.Escape)); // it is held, and closes no second popup
    }
}

using System.Numerics;

namespace Engine.Tests;

public sealed class TextTests
{
    static readonly TextStyle _style = new(20) { Align = Align.Left };

    [Theory]
    [InlineData("one", 1)]
    [InlineData("one\ntwo\n", 3)]
    [InlineData("fishing fishing fishing fishing", 2)]
    [InlineData("fishing fishing\u00A0fishing fishing", 3)] // what belongs together stays together
    [InlineData("wrapped between its words when they don't fit", 3)]
    [InlineData("띄어쓰기없이이어지는긴말은글자사이에서나뉜다", 3)]
    [InlineData("<color=#ff0000><b>tags</b></color> take no room", 1)]
    public void Text_breaks_into_lines(string text, int lines)
    {
        var layout = new TextLayout();
        layout.Update(text, _style, new(200, 100));
        Assert.Equal(lines, layout.Lines);
        Assert.InRange(layout.Size.X, 1, 200.1f);
    }

    [Theory]
    [InlineData(250, "바람 따라 온 친구들이 기다리고 있어요!", "바람 따라 온 친구들이")]
    [InlineData(190, "가까운 동그라미 블록 2개", "가까운 동그라미")]
    [InlineData(150, "주사위를 받아요. 세 번째마다", "주사위를 받아요.")]
    [InlineData(170, "Clears one cell at once.", "cell at once.")]
    [InlineData(170, "Start with 3 more moves.", "3 more moves.")]
    [InlineData(200, "Now\nWhat you have so far will be lost.", "so far will be lost.")]
    [InlineData(240, "Each buys 2 “Circle block” boosters", "2 “Circle block” boosters")]
    [InlineData(250, "Oh no! You finished the race late.", "You finished the race late.")]
    [InlineData(200, "Oh no! You finished the race late.", "Oh no! You finished")] // three lines would be one too many
    [InlineData(200, "By now you finished No. 1", "finished No. 1")]
    [InlineData(150, "동그라미 두 개를 모아요", "두 개를 모아요")]
    [InlineData(180, "오늘은 선물도, 3개 드려요", "오늘은 선물도,")]
    public void Lines_are_even_and_keep_together_what_belongs_together(float width, string text, string longest)
    {
        var layout = new TextLayout();
        layout.Update(text, _style, new(width, 100));
        Assert.Equal(TextLayout.Measure(longest, _style).X, layout.Size.X, 0.1f);
    }

    [Theory]
    [InlineData(LineBreaks.Full, "You can also watch a video or ask a friend.", "You can also watch a")]
    [InlineData(LineBreaks.Full, "They all come back after 15 minutes.", "They all come back after")]
    [InlineData(LineBreaks.Even, "http://127.0.0.1:38809/pages/news?a=1", "http://127.0.0.1:38809/")]
    public void Pages_have_full_lines_and_addresses_break_behind_their_parts(
        LineBreaks breaks,
        string text,
        string first
    )
    {
        var layout = new TextLayout();
        layout.Update(text, _style with { Breaks = breaks }, new(245, 100));
        Assert.Equal(TextLayout.Measure(first, _style).X, layout.Size.X, 0.1f);
    }

    [Theory]
    [InlineData('\ud83d')]
    [InlineData('\ude00')]
    public void Half_a_letter_as_in_a_name_cut_short_is_no_mistake(char half) =>
        Assert.InRange(TextLayout.Measure($"Kim {half}...{half}", _style).X, 20, 200);

    [Fact]
    public void Tags_colour_and_other_brackets_are_text()
    {
        foreach (var color in (string[])["red", "\"red\"", "#ff0000"])
            Assert.Equal(TextLayout.Measure("red", _style), TextLayout.Measure($"<color={color}>red</color>", _style));
        Assert.True(TextLayout.Measure("a < b", _style).X > TextLayout.Measure("a b", _style).X);
        Assert.True(TextLayout.Measure("<none>", _style).X > TextLayout.Measure("none", _style).X);
        var written = TextLayout.Measure("<b>x</b>", _style with { IsPlain = true });
        Assert.True(written.X > TextLayout.Measure("b>x/b>", _style).X);
        Assert.Equal(written, TextLayout.Measure(Markup.Escape("<b>x</b>"), _style));
    }

    [Fact]
    public void Letters_shrink_until_they_fit()
    {
        var layout = new TextLayout();
        layout.Update("a rather long title", _style with { Shrinks = true, Wraps = false }, new(120, 30));
        Assert.InRange(layout.FontSize, 10, 19);
        Assert.InRange(layout.Size.X, 1, 120.1f);
    }

    [Theory]
    [InlineData("Maximilian", "Maximilian")]
    [InlineData("Maximiliana Wolfeschlegelsteinhausen", "Maximiliana W...")]
    [InlineData("가나다라마바사아자차카타파하", "가나다라마바사...")]
    public void A_long_name_stays_readable_and_ends_in_dots_within_its_room(string name, string shown)
    {
        var layout = new TextLayout();
        layout.Update(name, _style with { Shrinks = true, Elides = true, Wraps = false }, new(120, 30));
        Assert.InRange(layout.FontSize, 15, 20);
        Assert.InRange(layout.Size.X, 1, 120.1f);
        Assert.Equal(TextLayout.Measure(shown, new(layout.FontSize)).X, layout.Size.X, 0.1f);
    }

    [Fact]
    public void Preferred_size_needs_no_window()
    {
        var label = new SceneObject("label").Add(new Label { Text = "확인", FontSize = 30 });
        var size = label.PreferredSize;
        Assert.InRange(size.X, 30, 70);
        label.Text = "확인\n확인";
        Assert.Equal(new Vector2(size.X, size.Y * 2), label.PreferredSize);
        label.Object.Destroy();
    }
}

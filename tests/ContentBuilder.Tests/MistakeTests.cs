/*
 * Holds a table of single mistakes in pictures, figures, sounds, tables, texts and stages, and
 * checks how the build reports each. Small templates wrap the faulty fragment in an otherwise
 * complete file, so the fragment lands on a known line. The one test adds that file to a minimal
 * content folder, builds, and expects a single message that starts with file, line and reason, and
 * no shipped output. Since the line numbers in the table follow from the templates, a line added
 * to a template shifts the expectations of its cases.
 */
namespace ContentBuilder.Tests;

/// <summary>
/// To cover a new mistake, add a row to the table; the test method itself needs no change. The row
/// must cause one message only, as a second one fails the test even if the first is right.
/// </summary>
public class MistakeTests
{
    const string Dot =
        """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" viewBox="0 0 10 10"><circle cx="5" cy="5" r="4" fill="#f00"/></svg>""";

    static string Svg(string body) =>
        $"""
            <svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" viewBox="0 0 10 10">
            {body}
            </svg>
            """;

    static string Figure(string lines) =>
        $"""
            <Figure name="clown">
            <Part name="hat" picture="dot"/>
            <Animation name="play" seconds="1">
            {lines}
            </Animation>
            </Figure>
            """;

    static string Stage(string goal, string rows = "", string more = "") =>
        $"""
            stage island 1
            moves 20
            colours 4
            goal {goal}
            stars 1 2 3
            board
            {(rows == "" ? string.Join('\n', Enumerable.Repeat("  . . . . . . . .", 8)) : rows)}
            {more}
            """;

    public static TheoryData<string, string, string> Mistakes =>
        new()
        {
            { "art/core/a.svg", Svg("<circle cx='5'"), "art/core/a.svg(3): error : Name cannot begin" },
            {
                "art/core/a.svg",
                Svg("<circle cx='5' cy='5' radius='4'/>"),
                "art/core/a.svg(2): error : pictures are drawn without the attribute radius"
            },
            {
                "art/core/a.svg",
                Svg("<circle cx='5' cy='5' r='big'/>"),
                "art/core/a.svg(2): error : r=\"big\" is no number"
            },
            {
                "art/core/a.svg",
                Svg("<circel cx='5' cy='5' r='4'/>"),
                "art/core/a.svg(2): error : pictures are drawn without <circel>; did you mean circle?"
            },
            {
                "art/core/a.svg",
                Svg("<path d='M0 0 Q' fill='#f00'/>"),
                "art/core/a.svg(2): error : the path can't be read"
            },
            {
                "art/core/a.svg",
                Svg("<circle cx='5' cy='5' r='4' fill='url(#glow)'/>"),
                "art/core/a.svg(2): error : fill=\"url(#glow)\" leads to nothing"
            },
            { "art/ingame/dot.svg", Dot, "art/ingame/dot.svg(1): error : another picture is called dot" },
            {
                "art/core/icons.set.xml",
                "<Set name='icons'>\n<Frame label='a' picture='dott'/></Set>",
                "art/core/icons.set.xml(2): error : there is no picture dott; did you mean dot?"
            },
            {
                "figures/core/clown.xml",
                Figure("<Move part='hat' scaelX='0 → 1'/>"),
                "figures/core/clown.xml(4): error : <Move> needs one of"
            },
            {
                "figures/core/clown.xml",
                Figure("<Move part='hat' x='0 → 1' eaze='linear'/>"),
                "figures/core/clown.xml(4): error : <Move> knows no attribute eaze; did you mean ease?"
            },
            {
                "figures/core/clown.xml",
                Figure("<Move part='hut' x='0 → 1'/>"),
                "figures/core/clown.xml(4): error : the figure has no part hut; did you mean hat?"
            },
            {
                "figures/core/clown.xml",
                Figure("<Move part='hat' x='0 → 1 at 2'/>"),
                "figures/core/clown.xml(4): error : x: the times"
            },
            {
                "figures/core/clown.xml",
                Figure("<Show part='hat' picture='dat' at='0.1'/>"),
                "figures/core/clown.xml(4): error : there is no picture dat; did you mean dot?"
            },
            {
                "figures/core/clown.xml",
                Figure("<Sound name='honk@ingame'/>"),
                "figures/core/clown.xml(4): error : there is no sound honk@ingame"
            },
            {
                "sounds/sound/ingame/a.txt",
                "sound honk\n  bell : C5\n  horn : C5",
                "sounds/sound/ingame/a.txt(3): error : there is no instrument horn"
            },
            {
                "sounds/sound/ingame/a.txt",
                "sound honk\n  bell : C5 H2",
                "sounds/sound/ingame/a.txt(2): error : \"H2\" is no note"
            },
            {
                "tables/item.json",
                "[\n{\"id\": 1},\n{\"id\": 2},\n{\"id\": 1}\n]",
                "tables/item.json(4): error : id 1 is there twice"
            },
            { "tables/item.json", "[\n{\"id\": 1}\n{\"id\": 2}\n]", "tables/item.json(3): error : '{'" },
            {
                "locale/a.json",
                "{\n\"HI\": {\"ko\": \"안녕 {0}\", \"en\": \"Hi\"}\n}",
                "locale/a.json(2): error : HI: the languages fill in different values"
            },
            {
                "stages/island/001.txt",
                Stage("ise 4"),
                "stages/island/001.txt(4): error : ise is no goal; did you mean ice?"
            },
            {
                "stages/island/001.txt",
                Stage("ice 4"),
                "stages/island/001.txt(4): error : the goal asks for ice_tile, but the stage has none"
            },
            {
                "stages/island/001.txt",
                Stage("ice 9", string.Join('\n', Enumerable.Repeat("  . o1 . . . . . .", 8))),
                "stages/island/001.txt(4): error : the goal asks for 9, but there are only 8"
            },
            {
                "stages/island/001.txt",
                Stage("energy 4", string.Join('\n', Enumerable.Repeat("  . e . . . . . .", 8))),
                "stages/island/001.txt(4): error : this goal needs a line \"exit\""
            },
            {
                "stages/island/001.txt",
                Stage("block uve 12"),
                "stages/island/001.txt(4): error : the goal asks for uve, which is not among the 4 colours"
            },
            {
                "stages/island/001.txt",
                Stage("score", "  . . .\n  . . . . . . . ."),
                "stages/island/001.txt(6): error : the board has 2 rows"
            },
            {
                "stages/island/001.txt",
                Stage("score", string.Join('\n', Enumerable.Repeat("  . 2 . . . . . .", 8))),
                "stages/island/001.txt(9): error : three toys of one colour already stand in line at b3"
            },
            {
                "stages/island/001.txt",
                Stage("score", "  2 2 2 . . . . .\n" + string.Join('\n', Enumerable.Repeat("  . . . . . . . .", 7))),
                "stages/island/001.txt(7): error : three toys of one colour already stand in line at c1"
            },
            {
                "stages/island/001.txt",
                Stage("score", string.Join('\n', Enumerable.Repeat("  . g2 . . . . . .", 8))),
                "stages/island/001.txt(9): error : three toys of one colour already stand in line at b3"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at c3 steam_machine direktion=1"),
                "stages/island/001.txt(15): error : steam_machine knows no direktion; did you mean direction?"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "recommend 2\ntip 1"),
                "stages/island/001.txt(16): error : the start popup has room for a tip or a recommended booster"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at j3 jail"),
                "stages/island/001.txt(15): error : \"j3\" is no cell"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "path sand a1-h1"),
                "stages/island/001.txt(15): error : sand moves nothing"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "path water a1-b1"),
                "stages/island/001.txt(15): error : the way needs at least one cell between its gates"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "maker c3 : tirpo"),
                "stages/island/001.txt(15): error : write cells, then after how many turns"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at a3 b3 steel_box"),
                "stages/island/001.txt(6): error : no new block ever gets to a4; if that is meant, write: unfed a4"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at c3 bull_minion"),
                "stages/island/001.txt(15): error : a bull needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at c3 bull_minion attackListRange=4,@c3"),
                "stages/island/001.txt(15): error : a bull needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "king king_hp=60 step1_type=ice_minion,bull_minion"),
                "stages/island/001.txt(15): error : a bull needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "maker c3 2 : tirpo bull_minion=10"),
                "stages/island/001.txt(15): error : a bull needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at c3 carpenter_wood2 movingType=1"),
                "stages/island/001.txt(15): error : this carpenter needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "at c3 carpenter_wood2 movingType=1 positions=1007,1008"),
                "stages/island/001.txt(15): error : this carpenter needs its ways"
            },
            {
                "stages/island/001.txt",
                Stage("score", "", "qep ketrab"),
                "stages/island/001.txt(15): error : lightning comes in place of ketrab, and here the ghosts do"
            },
            {
                "stages/island/001.txt",
                Stage("score").Replace("colours 4", "colours 3"),
                "stages/island/001.txt(3): error : lightning comes in place of ketrab, which this stage lacks"
            },
            {
                "stages/island/002.txt",
                Stage("score").Replace("island 1", "island 2"),
                "stages/island/002.txt(1): error : stage 1 of this world is missing"
            },
        };

    /// <summary>
    /// The rows are passed as plain strings, so each mistake runs as a test of its own, and one
    /// that fails doesn't hide the others.
    /// </summary>
    [Theory]
    [MemberData(nameof(Mistakes))]
    public void Mistakes_name_file_and_line_and_build_nothing(string file, string text, string expected)
    {
        // The first two files are the sound base that the cases refer to: the picture dot and the
        // instrument bell. The third is the only one with a mistake. Its path must differ from the
        // other two; the case of the doubled picture name uses the folder art/ingame for that
        // reason. A stage 2 comes alone here, which is what makes stage 1 missing.
        using var content = new TestContent(
            ("art/core/dot.svg", Dot),
            ("sounds/instruments.txt", "instrument bell\n  partial 1 1 0.1"),
            (file, text)
        );
        var found = content.Build();
        // Single also proves that the base files cause no message and that one mistake doesn't set
        // off further ones. Only the start is compared, so the rest of a message, such as a list
        // of known names, may change freely.
        Assert.StartsWith(expected, Assert.Single(found));
        // One mistake anywhere must keep the whole output from being written, even though the
        // other files are sound. This is checked before the content is disposed, so the missing
        // folder is the doing of the build and not of a cleanup.
        Assert.False(Directory.Exists(Path.Combine(content.Output, "shipped")));
    }
}

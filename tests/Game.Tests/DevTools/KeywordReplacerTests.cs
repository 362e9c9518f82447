/*
 * Drives the keyword replacer through its own buttons and compares the files on disk and the text
 * of its log. A test first writes sample files below the tool's folder, then opens the scene and
 * picks that folder, because the tool works on the list it gathered at that moment. Replace then
 * fills both fields and presses the second numbered button. The tool is looked up in the scene at
 * each use, so Tool and Page work only once Open has run.
 */
using Zemvora2.DevTools;

namespace Zemvora2.Tests;

public sealed class KeywordReplacerTests : ToolTest
{
    static string Folder => TemplateKeywordReplacer.SampleFolder;
    static TemplateKeywordReplacer Tool => SceneManager.FindFirst<TemplateKeywordReplacer>()!;
    static string Page => Tool.TXT_log.Text;

    /// <summary>
    /// The number in the log counts passes over the text, not words: both "long" go in one pass,
    /// while "aabb" becomes "abb" and then "bb", which makes two. In the last row "a" would double
    /// with each pass, so the text must stay as it was.
    /// </summary>
    [Theory]
    [InlineData("한글 long long", "long", "é", "한글 é é", "Replaced All : 1 occurrences")]
    [InlineData("aabb", "ab", "b", "bb", "Replaced All : 2 occurrences")]
    [InlineData("text", "none", "x", "text", "[ERROR] Please Input Find and Replace Keyword!")]
    [InlineData("a", "a", "aa", "a", "would grow without end")]
    public void A_file_holds_exactly_the_new_text(
        string text,
        string find,
        string replacement,
        string expected,
        string line
    )
    {
        Gather(("deep/a.xml", text), ("other.txt", text));
        Replace(find, replacement);

        // Comparing bytes also catches a byte order mark or another encoding, which a comparison
        // of strings would let through.
        Assert.Equal(System.Text.Encoding.UTF8.GetBytes(expected), File.ReadAllBytes(Folder + "/deep/a.xml"));
        // The same text lies in a file that isn't XML, and it must come through untouched.
        Assert.Equal(text, Read("other.txt"));
        Assert.Contains(line, Page);
    }

    [Fact]
    public void A_replacement_that_holds_the_keyword_stops_after_101_passes_and_an_empty_file_ends_the_run()
    {
        Gather(("1.xml", "a"), ("2.xml", ""), ("3.xml", "a"));
        Replace("a", "ab");

        // Each pass turns the one "a" into "ab", so 101 passes leave 101 letters b. The third file
        // keeps its "a" because the run ended at the empty second one.
        Assert.Equal(("a" + new string('b', 101), "a"), (Read("1.xml"), Read("3.xml")));
        Assert.Contains("[WARNING] Too Many (101) Keyword in 1.xml", Page);
        Assert.EndsWith("[ERROR] Failed to read 2.xml file</color>", Page);
    }

    [Fact]
    public void A_write_that_fails_leaves_the_file_whole()
    {
        Gather(("a.xml", "old"));
        Directory.CreateDirectory(Folder + "/a.xml.new"); // where the new text would go first
        Replace("old", "new");

        Assert.Equal("old", Read("a.xml"));
        Assert.DoesNotContain("Replaced All", Page);
        Assert.Contains("[ERROR]", Page);
    }

    [Fact]
    public void The_picker_wants_a_folder_gathers_it_once_and_finding_writes_nothing()
    {
        Write(("a.xml", "key"), ("sub/b.xml", "other"));
        var picker = Open<TemplateKeywordReplacer>("KeywordReplacer")._picker;
        Tool.INP_find.Text = "key";
        // Nothing is gathered yet, which gives the first warning in the expected log.
        Press(Tool.BTN_numbered[2]);
        Press(Tool.BTN_folder);
        Tool.OnClickButton(3);
        Choose("a.xml");
        Choose("sub");
        // Going into the subfolder and back makes the parent the choice, so both files are
        // counted.
        Press(picker.BTN_back);
        Press(picker.BTN_select);
        Press(Tool.BTN_numbered[0]);
        // Select is pressed for the second time here, yet the expected log has a single line about
        // gathering.
        Press(picker.BTN_select);
        Press(Tool.BTN_numbered[2]);

        string[] lines =
        [
            "<color=#FFFF00>[WARNING] No template files were found. Pick a folder first.</color>",
            "<color=#FFFF00>[WARNING] Please select a folder, not a file.</color>",
            "Find (2) files in (templates) Folder.",
            $"<color=#0000FF>Found the String from the {Folder}/a.xml top</color>",
        ];
        Assert.Equal(lines, Page.Split('\n'));
        Press(Tool.BTN_folder);
        Press(picker.BTN_drive);
        Assert.Equal(Path.GetPathRoot(Folder), picker.TXT_path.Text);
    }

    static void Choose(string entry)
    {
        // The list needs a moment to be drawn anew after a folder is entered, and Single fails if
        // two buttons bear the same text.
        Pass(0.1);
        Press(Autopilot.InFront<Button>().Single(button => TextOf(button) == entry));
    }

    static string Read(string name) => File.ReadAllText(Path.Combine(Folder, name));

    static void Write(params (string Name, string Text)[] files)
    {
        foreach (var (name, text) in files)
        {
            var path = Path.Combine(Folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
    }

    void Gather(params (string Name, string Text)[] files)
    {
        // The files must exist before the folder is selected, or they would be missing from the
        // gathered list.
        Write(files);
        Press(Open<TemplateKeywordReplacer>("KeywordReplacer").BTN_folder);
        Press(Tool._picker.BTN_select);
    }

    static void Replace(string find, string replacement)
    {
        Tool.INP_find.Text = find;
        Tool.INP_replace.Text = replacement;
        Press(Tool.BTN_numbered[1]);
    }
}

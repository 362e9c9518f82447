/*
 * Checks text conversion, list helpers, compression, file errors and build settings, including
 * what each returns for input it cannot use. Many helpers answer bad input with a default value or
 * null, and some also log an error. A test has to announce such an error with LoggedErrors.Expect
 * before the call that causes it. The list test is one chain, in which each call works on what the
 * previous ones left.
 */
using Corvialta;
using KZMFramework;
using KzmGameService;

namespace Zemvora2.Tests;

public sealed class TextAndListTests : GameTest
{
    /// <summary>
    /// Serves the three ways to dump an object. The null name must come out as empty text in all of
    /// them, and the long field appears in both text forms but not in the JSON.
    /// </summary>
    sealed class Row
    {
        public int id = 7;
        public string? name = null;
        public long skipped = 9;

        public override string ToString() => "row";
    }

    [Fact]
    public void Texts_are_cut_converted_and_escaped()
    {
        (string Wanted, string Got)[] cases =
        [
            ("abcde...", "abcdefghij".Short()),
            ("abcdefg", "abcdefg".Short()),
            ("abc~", "abcdef".ToShortString(3, "~")),
            ("ab..", KZMCommon.Truncate("abcdef", 0, 3)),
            ("ABC", "a_b_c".ConvertClassString()),
            ("_abc", "_abc_".ConvertClassString()),
            ("-1,000", (-1000).ToCommaString()),
            ("0", KZMExtension.ToCommaString("many")),
            ("a%20%26", "a &".Escape()),
            ("900150983cd24fb0d6963f7d28e17f72", "abc".MD5()),
            ("\u0001b", "\uFFFFa".Obfuscate(1)),
            ("한a", "한😀\ta".RemoveEmoji()),
            ("05:07 {0}", StringHelper.Format("{0:D2}:{1:00} {{0}}", 5, 7)),
            ("row\nid:7\nname:\nskipped:9\n", new Row().Obj2String()),
            ("id\tname\tskipped\t\n7\t\t9\t\n", new Row().ToStringTab()),
            ("""{"id":7,"name":""}""", new Row().EncodeToJsonClass().ToString()),
            ("과", KZMCommon.GetJosa("산", KZMCommon.JosaType.WA_GWA)),
            ("", KZMCommon.GetJosa("sun", KZMCommon.JosaType.WA_GWA)),
        ];
        Assert.All(cases, static one => Assert.Equal(one.Wanted, one.Got));
        // Text with two numbers instead of three is no vector and gives zero.
        Assert.Equal((new Vector3(1.5f, 2, -3), Vector3.Zero), ("(1.5,2,-3)".ToVector3(), "(1,2)".ToVector3()));
        Assert.True(KZMCommon.ExtractItemID("x 3:31:99999999999", out var type, out var sub, out var count));
        // The count 99999999999 does not fit an int, so it has to be read as a long.
        Assert.Equal((3, 31, 99999999999), (type, sub, count));
        // Each digit of a short colour is doubled, f00 to FF0000, and text that is no colour gives
        // black.
        Assert.Equal((Color.Parse("#FF0000"), Color.Black), ("f00".ToColor(), "null".ToColor()));
    }

    [Fact]
    public void Lists_give_up_their_items_and_complain_when_there_are_none()
    {
        KzmDebugInitializer.Init();
        List<int> list = [1, 2, 3, 4, 5];
        // Pop takes from the end and Shift from the front, which leaves 2, 3, 4 for the calls
        // below.
        Assert.Equal((5, 1), (list.Pop(), list.Shift()));
        // Taking out zero items gives null, not an empty list.
        Assert.Null(list.Splice(0, 0));
        Assert.Equal([3, 4], list.Splice(1, 2));
        // Replace looks for the value 2, not for position 2, which a list of one item does not
        // have. The second call fails because that value is gone.
        Assert.Equal([9], list.Replace(2, 9));
        LoggedErrors.Expect("can not find replace index!");
        list.Replace(2, 8);
        Assert.Equal(9, list.PopAt(0));
        LoggedErrors.Expect("can not Pop List!");
        // An empty list logs the error and still returns the default value, 0 for int.
        Assert.Equal(0, list.Pop());
        // The upper bound 3 is exclusive and 1 is left out, so only 0 and 2 can come. With 99
        // draws it is practically certain that both do.
        Assert.Equal([0, 2], Enumerable.Range(0, 99).Select(_ => RandomHelper.RangeExcept(0, 3, 1)).Distinct().Order());
    }

    [Fact]
    public void Bytes_come_back_from_cipher_and_archive_and_bad_ones_fail_softly()
    {
        byte[] bytes = [1, 2, 3, 4];
        var packed = KZMZip.Compress(bytes, 1, 3)!;
        Assert.Equal(bytes[1..], KZMZip.Decompress(packed, 0, packed.Length));
        // Half an archive gives null, whereas a whole archive of zero bytes gives an empty array.
        // Callers can tell damage from emptiness.
        Assert.Null(KZMZip.Decompress(packed, 0, packed.Length / 2));
        var nothing = KZMZip.Compress(bytes, 0, 0)!;
        Assert.Empty(KZMZip.Decompress(nothing, 0, nothing.Length)!);
        Assert.Equal("plain words", AES.Decrypt("plain words", "key"));

        var map = new FileMap();
        map.SetDictionary(new Dictionary<string, int>());
        // An empty dictionary must come through the copy as an empty one, not as null.
        Assert.Empty(KZMExtension.DeepCopy(map).GetDictionary<int>()!);

        LoggedErrors.Expect("A file operation failed");
        Assert.False(FileHelper.WriteAllText($"{Device.DataFolder}/no/file", "a"));
        Assert.NotNull(FileHelper.lastErrorMsg);
        // Nothing here has written this file, so deleting what is not there counts as success. It
        // also clears the message of the failed write.
        Assert.True(FileHelper.Delete($"{Device.DataFolder}/file"));
        Assert.Null(FileHelper.lastErrorMsg);
    }

    /// <summary>
    /// The settings carry all three versions and ask for debug information each time, so the level
    /// alone makes the difference. Only the development level lets the debug information through.
    /// </summary>
    [Theory]
    [InlineData(EDeploy.DEV_STABLE, "1.0.0", 0, true)]
    [InlineData(EDeploy.STAGE, "2.0.0", 1, false)]
    [InlineData(EDeploy.SERVICE, "3.0.0", 0, false)]
    public void The_deploy_level_picks_the_settings(EDeploy deploy, string version, int builds, bool hasDebugInfo)
    {
        KzmBuildSettings.Use(
            JsonNode.Parse(
                $$"""
                { "deploy": {{(int)deploy}}, "includeDebugInfo": true,
                  "devVersion": "1.0.0", "stageVersion": "2.0.0", "serviceGoogleVersion": "3.0.0" }
                """
            )
        );
        Assert.Equal(
            (version, builds, hasDebugInfo),
            (KzmBuildSettings.CLIENT_VERSION, KzmBuildSettings.BUILD_COUNT, KzmBuildSettings.INCLUDE_DEBUG_INFO)
        );
    }

    /// <summary>
    /// The result says how this build stands to the target, so -1 means the target is newer. 1000
    /// beats 999 in the middle part whatever follows, even 9999, and a missing target counts as
    /// older.
    /// </summary>
    [Theory]
    [InlineData("2.0.0", -1)]
    [InlineData("1.1000.0", 0)]
    [InlineData("1.999.9999", 1)]
    [InlineData(null, 1)]
    public void A_build_is_compared_part_by_part(string? target, int result)
    {
        KzmBuildSettings.Use(JsonNode.Parse("""{"devVersion": "1.1000.0"}"""));
        Assert.Equal(result, KzmBuildSettings.CompareVersion(target));
    }
}

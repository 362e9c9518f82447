/*
 * Pins down the edges of the framework helpers: component queries, object files, streams,
 * coroutine states, tagged logs and downloads. The tests don't build on each other; each gets an
 * empty data folder from the fixture and reaches its files through PathOf. Errors that a helper is
 * meant to log are announced with LoggedErrors.Expect, or the check after the test would fail it.
 * Helpers that live on frames are driven with Pass, while downloads are waited for in real time.
 */
using System.Collections;
using System.Net;
using Corvialta;
using KZMComponent;
using KZMFramework;
using Zemvora2.Common;

namespace Zemvora2.Tests;

public sealed class CoreTests : GameTest
{
    sealed class Red : Component;

    sealed class Round : Component;

    static string PathOf(string name) => $"{Device.DataFolder}/{name}";

    [Fact]
    public void Queries_find_systems_in_their_places_and_leave_out_the_excluded()
    {
        ComponentSystem[] systems = [new(), new(), new()];
        systems[1].Dispose();
        systems[1] = new();
        // The new system has to take the place that the disposed one left; were it put at the end,
        // the order would differ from the array's.
        Assert.Equal(systems, ComponentManager.instance.GetComponentSystems(null, null));

        var red = systems[0].AddComponent<Red>();
        systems[2].AddComponent<Red>();
        systems[2].AddComponent<Round>();
        // Systems 0 and 2 both have a Red, but 2 also has the excluded Round, so just the first
        // Red remains.
        Assert.Same(red, ComponentManager.instance.GetComponents<Red>([typeof(Round)]).Single().Item1);
        red.Dispose();
        Assert.NotSame(red, systems[0].AddComponent<Red>());
        Assert.Null(systems[1].AddComponent(new Red()).componentSystem);
    }

    [Fact]
    public void An_object_file_gives_only_what_it_holds()
    {
        FileIOExtension.SaveAsFile("text", PathOf("text"), "key");
        FileMap.Save(new(), PathOf("map"), "key");
        // Each file is intact and the key is right, but it holds the other type: the answer is
        // null, not an exception.
        Assert.Null(FileIOExtension.LoadFromFile<FileMap>(PathOf("text"), "key"));
        Assert.Null(FileIOExtension.LoadFromFile<string>(PathOf("map"), "key"));
        Assert.NotNull(FileMap.Load(PathOf("map"), "key"));
        Assert.Equal(
            FileIOExtension.EReturn.BINARY_ERROR,
            FileIOExtension.SaveAsFile("text", PathOf("other"), key: "")
        );
        var map = new FileMap();
        map.Set("share", double.NaN); // which the file's form lacks
        Assert.Equal(FileIOExtension.EReturn.BINARY_ERROR, FileIOExtension.SaveAsFile(map, PathOf("other")));
        // False means there was nothing to remove, so neither of the failed saves has left a file
        // behind.
        Assert.False(FileIOExtension.RemoveFile(PathOf("other")));

        File.WriteAllText(PathOf("old"), """{"int":{"level":7}}""");
        Assert.Equal(7, FileIOExtension.Copy(FileMap.Load(PathOf("old"), null)!)!.Get<int>("level"));
    }

    [Fact]
    public void The_default_key_serves_once_the_game_has_set_it()
    {
        FrameworkSetup.InitStorageKey();
        // A plus sign in the encrypted text may arrive as a blank, as it does from a web form, and
        // has to decrypt all the same. The blanks around the secret are lost on the way.
        Assert.Equal("a secret", " a secret ".Encrypt().Replace('+', ' ').Decrypt());
    }

    [Fact]
    public void A_stream_reads_in_both_orders_and_keeps_its_position()
    {
        var stream = new KZMStream();
        stream.WriteUTF("abc");
        stream.WriteBytes([0, 0, 1, 2]);
        stream.position = 0;
        Assert.Equal("abc", stream.ReadUTF());
        // The text is preceded by its length in two bytes, low byte first: 3, 0.
        Assert.Equal([3, 0, 0x61, 0x62, 0x63, 0, 0, 1, 2], stream.bytes);
        // The bytes 0, 0, 1, 2 with the low byte first are 65536 + 2 * 16777216 = 33619968.
        // Peeking doesn't move the position, so ReadInt32 gets the same four bytes, high byte
        // first: 256 + 2 = 258.
        Assert.Equal(33619968, stream.PeekInt32());
        stream.ReadInt32(out var bigEndian);
        Assert.Equal((258, 0), (bigEndian, stream.bytesAvailable));
    }

    [Fact]
    public void States_follow_each_other_until_one_names_none()
    {
        var ended = new List<string>();
        var states = new SceneObject("states").Add<CoroutineStateHelper>();
        // The first state leads to "c", and "c" to a name that no state has, which ends the run;
        // "b" is passed over although it comes second in the list.
        states.SetData(State("a", "c"), State("b", "a"), State("c", "none"));
        states.Play();
        Pass(0.2);
        Assert.Equal(["a", "c"], ended);

        CoroutineStateData State(string name, string next) => new(name, OneFrame, () => ended.Add(name), next);
        static IEnumerator OneFrame()
        {
            yield return null;
        }
    }

    [Fact]
    public void Small_helpers_keep_their_edges()
    {
        List<int> three = [1, 2, 3];
        this.ShuffleIntList(three);
        // An exact order can be expected only while the shuffle gets the same random numbers in
        // every run.
        Assert.Equal([2, 1, 3], three);
        Assert.Equal(@"\u0009a\ud55c", "\ta한".UTF8());
        // The particle follows the word's last syllable: this one ends in a vowel, so the form for
        // a consonant is exchanged.
        Assert.Equal("나무와", KZMCommon.Josa("나무", "과", returnString: true));
        Assert.Equal("14.2.1", "OS 14.2.1 (build)".ParseOSVersion());
        Assert.Equal(new Vector2(1, 1), KZMMath.GetIntersectPoint(new(0, 0), new(4, 4), new(0, 2), new(2, 0)));
        // Both lines rise by 4 over a width of 4, so they are parallel and have no point in
        // common.
        Assert.Null(KZMMath.GetIntersectPoint(new(0, 0), new(4, 4), new(0, 1), new(4, 5)));
        // At 0.5 the points weigh 1/8, 3/8, 3/8 and 1/8: x is 3 + 1 = 4, and y is 1.5 + 1.5 = 3.
        Assert.Equal(
            new Vector3(4, 3, 0),
            KZMMath.Bezier3(new(0, 0, 0), new(0, 4, 0), new(8, 4, 0), new(8, 0, 0), 0.5f)
        );

        var rect = new SceneObject("panel").AddRect();
        rect.SetNineSlicedRect(1, 2, 3, 4);
        // The arguments are left, top, right and bottom; top and right turn negative because they
        // are measured inwards from the upper right corner.
        Assert.Equal((new Vector2(1, 4), new Vector2(-3, -2)), (rect.OffsetMin, rect.OffsetMax));
    }

    [Fact]
    public void A_tagged_log_writes_plain_or_coloured_lines_while_it_is_on()
    {
        List<object> lines = [];
        var log = new ColorLog("Tag", "#ff8833");
        ColorLogInitializer.Init();
        ColorLogConfig.Active = true;
        ColorLogConfig.VerboseFunc = lines.Add;
        log.VerboseFormat("{0}", 1);
        // Lines are plain after Init and coloured after Release, and reach VerboseFunc either way.
        ColorLogInitializer.Release();
        log.Verbose(2);
        log.Active = false;
        log.Verbose(3);
        ColorLogInitializer.Init();
        Assert.Equal(["[Tag] 1", "<color=#ff8833><b>[Tag]</b> 2</color>"], lines);
    }

    [Fact]
    public void Debugging_aids_leave_a_file_and_no_lines_in_the_scene()
    {
        KDebug.fileLog("one");
        KDebug.fileLog("two");
        Assert.Equal(["one", "two"], File.ReadAllLines(PathOf("kzmapp.log")));
        KDebug.DrawRay(Vector2.Zero, Vector2.One, Color.White);
        var line = SceneManager.FindFirst<Image>();
        Pass(0.1);
        // The variable still refers to the image after the engine has removed it, so only Exists
        // can tell that it is gone.
        Assert.Equal((true, false), (line is not null, line.Exists()));
    }

    [Fact]
    public void The_manifest_check_names_what_an_extension_lacks()
    {
        Directory.CreateDirectory(PathOf("push/v2/android"));
        File.WriteAllText(PathOf("config.json"), """{"Android":{"extensions":["push:2"]}}""");
        File.WriteAllLines(
            PathOf("push/v2/android/AndroidManifest.txt"),
            ["uses-permission :", "INTERNET", "VIBRATE", "permission :", "OWN : signature"]
        );
        // VIBRATE alone is missing. OWN counts as present, since the name is compared without the
        // ": signature" behind it.
        HashSet<string> has = ["INTERNET", "OWN"];
        LoggedErrors.Expect("push:2\n-----------------------\nuses-permission : \nVIBRATE\n\n");
        new ManifestCheck(has, has, has, has).Run(PathOf("config.json"), Device.DataFolder);
    }

    [Fact]
    public void A_part_file_that_is_whole_is_not_fetched_again()
    {
        // The server refuses the range and gives the full length as 3. The part file has 3 bytes
        // already, so it is complete and only has to become the real file.
        Web.InMemory = (_, _) =>
            Task.FromResult(
                new HttpResponseMessage(HttpStatusCode.RequestedRangeNotSatisfiable)
                {
                    Content = new ByteArrayContent([]) { Headers = { ContentRange = new(length: 3) } },
                }
            );
        File.WriteAllText(PathOf("file.temp"), "abc");
        var manager = KZMFramework.DownloadManager.Instance;
        manager.StartDownload("http://files.test/file", Device.DataFolder, "file");
        Assert.True(SpinWait.SpinUntil(() => manager.IsDone, TimeSpan.FromSeconds(30)));
        Assert.Equal(("abc", 1f), (File.ReadAllText(PathOf("file")), manager.Progress));
    }

    [Fact]
    public void A_download_goes_on_from_its_part_file_and_a_failed_one_holds_the_manager()
    {
        var status = HttpStatusCode.ServiceUnavailable;
        Web.InMemory = (request, _) =>
            Task.FromResult(
                new HttpResponseMessage(status)
                {
                    Content = new StringContent("abcdef"[(int)request.Headers.Range!.Ranges.Single().From!..]),
                }
            );
        File.WriteAllText(PathOf("file.temp"), "abc");
        var manager = KZMFramework.DownloadManager.Instance;
        LoggedErrors.Expect("HTTP 503");
        Download();
        Assert.True(manager.IsNetworkError);
        // The failed download still occupies the manager, so a second start only logs this error
        // until StopDownload frees it.
        LoggedErrors.Expect("Already downloading!");
        Download();

        manager.StopDownload();
        status = HttpStatusCode.PartialContent;
        Download();
        // This also shows that the body of the 503 answer was not added to the part file, which
        // would have given "abcdef" a wrong middle or end.
        Assert.Equal(("abcdef", 1f), (File.ReadAllText(PathOf("file")), manager.Progress));

        void Download()
        {
            manager.StartDownload("http://files.test/file", Device.DataFolder, "file");
            Assert.True(SpinWait.SpinUntil(() => manager.IsDone, TimeSpan.FromSeconds(30)));
        }
    }
}

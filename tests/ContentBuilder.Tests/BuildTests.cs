/*
 * Builds small pieces of content and reads the results back, largely with the classes that the
 * game itself loads them with, so that writer and reader are held against each other. Most tests
 * put source files into a TestContent, call Build, whose list of messages has to be empty, and
 * find the output by Built, which takes a name or a pattern. The others give a short text or a
 * tone straight to Notation, Chord, PackedMusic or the stage classes; Read and Draw prepare such
 * input. The alias game picks the types that are named through it from the assembly with that
 * alias.
 */
extern alias game;
using System.Numerics;
using System.Text;
using Engine;
using SkiaSharp;
using Zemvora2;

namespace ContentBuilder.Tests;

public class BuildTests
{
    [Fact]
    public void Pictures_keep_their_size_use_and_pixels()
    {
        // Pivot and slice stand in XML comments inside the drawings, and the set names its frames
        // by picture, so the three files have to be built together.
        using var content = new TestContent(
            (
                "art/core/box.svg",
                """
                <svg xmlns="http://www.w3.org/2000/svg" width="40" height="20" viewBox="0 0 40 20">
                  <!-- pivot: 0 1 -->
                  <rect x="10" y="5" width="20" height="10" fill="#0000FF" opacity="0.5"/>
                </svg>
                """
            ),
            (
                "art/core/panel.svg",
                """
                <svg xmlns="http://www.w3.org/2000/svg" width="30" height="30" viewBox="0 0 30 30"><!-- slice: 4 5 6 7 --><rect width="30" height="30" fill="#FF0000"/></svg>
                """
            ),
            (
                "art/core/looks.set.xml",
                """<Set name="looks" framesPerSecond="10"><Frame label="calm" picture="box"/><Frame label="wild" picture="panel" event="frameEvent"/></Set>"""
            )
        );
        Assert.Empty(content.Build());

        var archive = Assets.Open(content.Built("local_popup"))!;
        var (box, panel) = (archive.Sprites["box"], archive.Sprites["panel"]);
        Assert.Equal((new Vector2(40, 20), new Vector2(0, 1), false), (box.Size, box.Pivot, box.IsSliced));
        Assert.Equal(new Vector4(4, 5, 6, 7), panel.Slice);
        // The drawing of 40 by 20 gains one pixel on each side, which makes 42 by 22.
        Assert.Equal(new PixelRect(box.Source.X, box.Source.Y, 42, 22), box.Source); // twice the size, with an empty pixel around it

        using var pixels = box.Page!.TakePixels();
        // A pixel takes four bytes, hence the index (y * width + x) * 4. The point lies inside the
        // rectangle, and its blue is multiplied by the opacity of one half: 255 becomes 128.
        Assert.Equal(
            [0, 0, 128, 128],
            pixels.Whole.Slice(((box.Source.Y + 10) * box.Page.Width + box.Source.X + 20) * 4, 4).ToArray()
        );

        // The small page has half the width and height, so the same point is found at half its
        // coordinates. Read through the indexer, the colour is not multiplied by its alpha: blue
        // is 255 here, not 128.
        var small = PixelTexture.Decode("small", archive.ReadFile(PictureIndex.SmallPages + "page-0")!)!;
        Assert.Equal((box.Page.Width / 2, box.Page.Height / 2), (small.Width, small.Height));
        Assert.Equal(new Pixel(0, 0, 255, 128), small[(box.Source.X + 20) / 2, (box.Source.Y + 10) / 2]);

        // A frame becomes a sprite named after the set, its label and its index in four digits.
        Assert.Equal(
            ["looks::calm_0000", "looks::wild_0001"],
            archive.Load<SpriteSet>("looks")!.Sprites.Select(sprite => sprite.Name)
        );
        // The set can also be loaded as a figure, with an animation "play": two frames at ten a
        // second last 0.2 seconds.
        Assert.Equal(0.2f, archive.Load<FigureData>("looks")!.Find("play")!.Seconds, 0.001f);
        // Assets is static and would hold the archive beyond this test, so it is closed before the
        // content is disposed.
        Assets.CloseAll();
    }

    [Fact]
    public void Only_the_archive_whose_picture_has_changed_is_packed_anew()
    {
        static string Dot(int radius) =>
            $"""<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><circle cx="5" cy="5" r="{radius}"/></svg>""";
        using var content = new TestContent(("art/icon/kept.svg", Dot(2)), ("art/popup/changed.svg", Dot(3)));
        Assert.Empty(content.Build());
        var (kept, changed) = (content.Built("icon_*"), content.Built("popup_*"));
        // The cache does not show here which file belongs to which archive, so it is found by its
        // bytes; Single fails if none or several are equal to the built one.
        var packed = Directory
            .GetFiles(Path.Combine(content.Output, ".cache"))
            .Single(file => File.ReadAllBytes(file).SequenceEqual(File.ReadAllBytes(kept)));
        // An old time serves as a mark: if the second build wrote this file again, it would carry
        // the present time.
        File.SetLastWriteTimeUtc(packed, DateTime.UnixEpoch);

        content.Add("art/popup/changed.svg", Dot(4));
        Assert.Empty(content.Build());

        Assert.Equal((kept, DateTime.UnixEpoch), (content.Built("icon_*"), File.GetLastWriteTimeUtc(packed)));
        // Built returns a path, and the name of an archive changes with its contents, so a
        // different path shows that this one was packed anew.
        Assert.NotEqual(changed, content.Built("popup_*"));
    }

    [Fact]
    public void Figures_are_read_back_as_they_were_written()
    {
        using var content = new TestContent(
            (
                "art/core/dot.svg",
                """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><circle cx="5" cy="5" r="4" fill="#f00"/></svg>"""
            ),
            (
                "figures/core/clown.xml",
                """
                <Figure name="clown">
                  <Part name="body" y="5"><Part name="hat" picture="dot" scale="2" scaleX="-1" visible="false"/></Part>
                  <Animation name="play" seconds="2" plays="0">
                    <Move part="hat" alpha="0 → 1 → 1 at 1.5 outBack → 0"/>
                    <Event at="1"/><Show part="hat" visible="true" at="0.5"/>
                  </Animation>
                </Figure>
                """
            )
        );
        Assert.Empty(content.Build());

        var figure = new Archive(content.Built("local_popup")).Load<FigureData>("clown")!;
        // The parent is an index into Parts, -1 for none: hat lies in body, which is 0. Its scale
        // of 2 counts for both axes and is multiplied by scaleX, which gives -2 across and 2 down.
        Assert.Equal(
            [("body", -1, 1f, 1f, true), ("hat", 0, -2f, 2f, false)],
            figure.Parts.Select(part => (part.Name, part.Parent, part.ScaleX, part.ScaleY, part.IsVisible))
        );
        var play = figure.Find("play")!;
        // Four values over two seconds: the first lies at 0, the third at its written 1.5 and the
        // last at the end. The second has no time of its own and falls halfway between its
        // neighbours, at 0.75.
        Assert.Equal(
            [(0f, 0f), (0.75f, 1f), (1.5f, 1f), (2f, 0f)],
            Assert.Single(play.Tracks).Keys.Select(key => (key.Time, key.Value))
        );
        // Moments come in order of time, although the event at 1 is written before the show at
        // 0.5.
        Assert.Equal(
            [(0.5f, FigureData.MomentKind.Show), (1f, FigureData.MomentKind.Event)],
            play.Moments.Select(moment => (moment.Time, moment.Kind))
        );
    }

    [Fact]
    public void Sounds_are_equally_loud_and_music_lies_under_them()
    {
        // Shared by the chime and the tune, so that both play the same notes and differ in
        // loudness by their kind and level.
        const string Voice = "  bell : C5 E5 G5 C6";
        // The series makes a numbered sound of each entry after its colon: toll_1 from C4 and
        // toll_2 from the chord, each put where the $ stands.
        using var content = new TestContent(
            ("sounds/instruments.txt", "instrument bell\n  partial 1 1 0.3"),
            (
                "sounds/sound/ingame/a.txt",
                $"sound chime\n  level -10\n  step 0.1\n{Voice}\nsound deep\n  level -10\n  bell : C2\nseries toll_ : C4 [C5 E5]\n  level -4\n  bell : $"
            ),
            ("sounds/sound/bgm/a.txt", $"music tune\n  tempo 120\n  part a\n  {Voice} | . . . .\n  form a a")
        );
        Assert.Empty(content.Build());

        var archive = new Archive(content.Built("sound_*"));
        AudioClip Clip(string name) => archive.Load<AudioClip>(name)!;
        static float[] Samples(AudioClip clip) =>
            [.. clip.ReadSamples().Chunk(2).Select(pair => BitConverter.ToInt16(pair) / 32768f)];
        LoudnessMeter Heard(string name)
        {
            var meter = new LoudnessMeter(Clip(name).SampleRate);
            // A chunk is one moment of the clip. With a single channel, first and last are the
            // same sample, so both sides of the meter get it.
            foreach (var sample in Samples(Clip(name)).Chunk(Clip(name).Channels))
                meter.Add(sample[0], sample[^1]);
            return meter;
        }

        // At tempo 120 a beat lasts half a second and a bar of four beats two seconds; two bars,
        // played twice by the form, make 8.
        Assert.Equal(8, Clip("tune").Seconds, 0.001); // two parts of two bars, and no tail: it loops
        // At most 16,000 bytes for each second of music, which only packed sound keeps to.
        Assert.InRange(archive.ReadFile("sounds/tune")!.Length, 1, 8 * 16_000);
        // One channel comes out 4.5 decibels softer than two.
        Assert.InRange(Heard("chime").Loudest - 4.5 - Heard("tune").Whole, 0.2, 0.8);
        // The same level has to sound equally loud at any pitch: deep plays a C2, far below the
        // notes of the chime.
        Assert.Equal(Heard("chime").Loudest, Heard("deep").Loudest, 0.3);
        // Level -4 against the chime's -10 makes 6 decibels.
        Assert.Equal(6, Heard("toll_1").Loudest - Heard("chime").Loudest, 0.3);
        Assert.All(["chime", "tune", "toll_1", "toll_2"], name => Assert.True(Samples(Clip(name)).Max(Math.Abs) < 0.9));
        var table = JsonNode.Parse(archive.Load<string>("SoundData")!)["group_set"];
        // The table lists each clip under the group of its folder, bgm or ingame; the tune is
        // marked as a loop there.
        Assert.Equal(
            ("tune", true, "toll_2"),
            (
                table["bgm"]["clip_set"]["tune"]["file_name"].Value,
                table["bgm"]["clip_set"]["tune"]["loop"].AsBool,
                table["ingame"]["clip_set"]["toll_2"]["file_name"].Value
            )
        );
    }

    /// <summary>
    /// Notes in square brackets sound together, those in round ones share a step, so each gets half
    /// of it. A dash holds what sounds for one more step, which makes the chord 2 long and starts
    /// G4 at 2, while a dot is a silent step. In F#4&gt;C5 the key slides from 66 to 72, and the !
    /// changes none of the values compared here.
    /// </summary>
    [Theory] // each note's key, where it slides to, and its start and length in steps
    [InlineData("[C4 E4] - G4", "60>60 0 2, 64>64 0 2, 67>67 2 1")]
    [InlineData("(C4 Bb3) . F#4>C5!", "60>60 0 0.5, 58>58 0.5 0.5, 66>72 2 1")]
    public void Notes_sound_as_they_are_written(string text, string notes) =>
        Assert.Equal(
            notes,
            string.Join(", ", Read(text).Select(note => $"{note.Key}>{note.KeyTo} {note.At} {note.Length}"))
        );

    /// <summary>
    /// The bass is the root unless a slash names another note. Four tones follow, from G3 up to Bb4
    /// in these cases; a chord of three fills the fourth place by doubling one, as C has both G3
    /// and G4.
    /// </summary>
    [Theory] // its bass, and its tones from the lowest on
    [InlineData("C", "C3 G3 C4 E4 G4")]
    [InlineData("C/G", "G2 G3 C4 E4 G4")]
    [InlineData("Am7", "A2 G3 A3 C4 E4")]
    [InlineData("Gadd9", "G2 G3 B3 D4 A4")]
    [InlineData("Bbsus4", "Bb2 Bb3 Eb4 F4 Bb4")]
    public void Chords_lie_close_together_above_their_bass(string name, string notes)
    {
        var chord = new Chord(new TextLine("a.txt", 1, name, IsIndented: true), name);
        Assert.Equal(Read(notes).Select(note => (int)note.Key), [chord.Bass, chord[1], chord[2], chord[3], chord[4]]);
    }

    /// <summary>
    /// With a step of one second, times and counts of steps are the same numbers.
    /// </summary>
    static List<Note> Read(string notes) =>
        new Notation(new TextLine("a.txt", 1, notes, IsIndented: true)).ReadSteps(notes, stepSeconds: 1);

    /// <summary>
    /// The tone holds exactly 200 waves, so its end runs on into its beginning as a loop has to. It
    /// starts at its crest, where silence or a fade at the start would be far off, and its length
    /// is no round number, so filling up to whole blocks would show.
    /// </summary>
    [Fact]
    public void Packed_music_keeps_its_length_and_its_timing_up_to_both_ends_of_the_loop()
    {
        const int Length = 30_011,
            Waves = 200;
        float[] tone = [.. Enumerable.Range(0, Length).Select(i => 0.5f * MathF.Cos(MathF.Tau * Waves * i / Length))];
        var packed = PackedMusic.Pack(tone, tone);
        // Four bytes hold a left and a right sample of 16 bits; ToInt16 reads the first two, the
        // left.
        var left = PackedMusic
            .Unpack(packed)
            .Chunk(4)
            .Select(sample => BitConverter.ToInt16(sample) / 32768f)
            .ToArray();

        Assert.Equal(Length, left.Length);
        // A wave is about 150 samples long, so a shift by one sample makes an error of up to 0.021
        // and a shift by two up to 0.042: the limit lets less than two through.
        Assert.InRange(left.Zip(tone, (heard, meant) => Math.Abs(heard - meant)).Max(), 0, 0.03);
        Assert.Equal(left[0], left[^1], 0.01);
        // The same tone has to give the same bytes, or unchanged music would look changed wherever
        // contents are compared.
        Assert.Equal(packed, PackedMusic.Pack(tone, tone));
    }

    [Fact]
    public void Only_what_changed_is_written()
    {
        using var content = new TestContent(
            (
                "art/core/dot.svg",
                """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><circle cx="5" cy="5" r="4" fill="#f00"/></svg>"""
            ),
            (
                "art/ingame/dash.svg",
                """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><rect width="9" height="2" fill="#f00"/></svg>"""
            ),
            ("tables/item.json", "[{\"id\": 1}]")
        );
        Assert.Empty(content.Build());
        // Kept for comparison: the time of the archive that must stay untouched, and the path of
        // the one that must be replaced.
        var (core, before) = (File.GetLastWriteTimeUtc(content.Built("local_popup")), content.Built("ingame_*"));

        // Keep stores the state of the sources and the output; a new Fingerprint over the same
        // folders compares itself with what was kept.
        new Fingerprint(content.Sources, content.Output).Keep();
        Assert.True(new Fingerprint(content.Sources, content.Output).IsUnchanged);
        content.Add(
            "art/ingame/dash.svg",
            """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><rect width="9" height="3" fill="#f00"/></svg>"""
        );
        // A source that is gone counts as a change too, and the next build has to take away the
        // table that was made from it.
        File.Delete(Path.Combine(content.Sources, "tables/item.json"));
        Assert.False(new Fingerprint(content.Sources, content.Output).IsUnchanged);
        Assert.Empty(content.Build());

        // The drawing in core was not touched, so its archive keeps its time although the build
        // ran in full.
        Assert.Equal(core, File.GetLastWriteTimeUtc(content.Built("local_popup")));
        Assert.NotEqual(before, content.Built("ingame_*")); // a new version, and the old one is gone
        Assert.Empty(Directory.GetFiles(content.Output, "item.json", SearchOption.AllDirectories));
    }

    [Fact]
    public void Files_of_one_name_make_one_table_in_which_no_id_comes_twice()
    {
        using var content = new TestContent(
            ("tables/item.json", "[{\"id\": 1}]"),
            ("tables/events/race/item.json", "[{\"id\": 2}]")
        );
        Assert.Empty(content.Build());
        // The rows keep their own text, one on each line, and those of the upper folder come
        // first.
        Assert.Equal("[\n{\"id\": 1},\n{\"id\": 2}\n]\n", File.ReadAllText(content.Built("item.json")));

        content.Add("tables/offers/card/item.json", "[\n{\"id\": 2}\n]");
        Assert.Equal(
            ["tables/offers/card/item.json(2): error : id 2 is there twice; also in tables/events/race/item.json(1)"],
            content.Build()
        );
    }

    /// <summary>
    /// The table has one obstacle, with priority 5, and one block, with 6. The build adds rows for
    /// obstacles that are missing, and they get 5, which sets them before the block.
    /// </summary>
    [Fact]
    public void Lightning_seeks_obstacles_that_its_table_forgets_before_it_seeks_blocks()
    {
        const string Wood = """{"id": 1, "priority": 5, "type": 1, "subType": 1}""";
        const string Block = """{"id": 2, "priority": 6, "type": 2, "subType": 1}""";
        using var content = new TestContent(("tables/lightning_priority.json", $"[{Wood}, {Block}]"));
        Assert.Empty(content.Build());

        var rows = JsonNode.Parse(File.ReadAllText(content.Built("lightning_priority.json"))).Items.ToList();
        // The added rows carry on the numbering without a gap.
        Assert.Equal(Enumerable.Range(1, rows.Count), rows.Select(row => row["id"].AsInt));
        // The first two rows are the written ones. ToDictionary would throw if an obstacle had
        // been added twice.
        var added = rows.Skip(2).ToDictionary(row => (EObstacleType)row["subType"].AsInt, row => row["priority"].AsInt);
        Assert.Equal(5, added[EObstacleType.JAIL]);
        Assert.DoesNotContain(EObstacleType.WOOD, added); // it has its row
        Assert.DoesNotContain(EObstacleType.STEEL_BOX, added); // nothing hits it
    }

    /// <summary>
    /// Cells are counted from the top left, eight to a row: the letter gives the column and the
    /// digit the row, so b2 is 8 + 1 = 9. The numbers below are such cells, worked out from the
    /// drawing and its rules.
    /// </summary>
    [Fact]
    public void The_game_reads_stages_as_they_were_drawn()
    {
        using var content = new TestContent(
            (
                "stages/island/001.txt",
                """
                stage island 1
                moves 21
                colours 5
                goal energy
                stars 100 200 300
                board
                  -  .  1h .  .  .  .  -
                  .  #3 .J o2 .  e  T  .
                  .  G2J .  .  .  .  .  .
                  _  .  .  .  .  .  .  .
                  .  .  .  .  .  .  .  .
                  .  .  .  .  .  .  .  .
                  .  .  .  .  .  .  .  .
                  .  .  .  .  .  .  .  .
                key
                  T  turn colour=2 value=3
                at d5   steam_machine direction_count=1 direction=1 steam_index_count=2 steam_index=@d1-d2
                exit a8 c8
                warp h2 > b4
                path belt a5-c5 > h5-h7
                spawn b1 : tirpo energy then
                again energy 2
                """
            ),
            (
                "stages/space/001.txt",
                $"stage space 1\nmoves 9\ncolours 4\ngoal score\nstars 1 2 3\nboard\n{string.Join('\n', Enumerable.Repeat("  . . . . . . . .", 8))}"
            )
        );
        Assert.Empty(content.Build());

        // Names of built stage files go on after the key, so PathOf looks them up by a pattern in
        // the folder of this test.
        var files = new game::Zemvora2.MapDataManager { PathOf = key => content.Built(key + "_*") };
        files.Initialize();
        var stage = new game::Zemvora2.LocalStageData();
        stage.BindZemvora2LecacyData(
            JsonNode.Parse(files.GetMapData(game::Zemvora2.EWorldType.ISLAND, 1))["stages"]["stage"]
        );

        Assert.Equal((21, 5, 300), (stage.turnLimit, stage.blockKind.Count, stage.goalInfo.gScore_Star3));
        // The dash at a1 is a missing tile and has type 0; the three after it are there and have
        // 1.
        Assert.Equal([0, 1, 1, 1], stage.boardList.Take(4).Select(tile => tile.type));
        string Block(int cell) =>
            $"{stage.block_Dic[cell].Kind} {(int)stage.block_Dic[cell].character_type} {stage.block_Dic[cell].condition_value}";
        // In order: 1h at c1, e at f2, T at g2, whose colour 2 and value 3 come from the key, the
        // empty _ at a4, and c2, a plain block under a jail.
        Assert.Equal(
            ["SPECIAL_BLIV_STRIPE_H 1 0", "TRIGGER_ENERGY -1 0", "ADD_TURN 2 3", "EMPTY -1 0", "NORMAL 0 0"],
            new[] { 2, 13, 14, 24, 10 }.Select(Block)
        );
        string Obstacles(int cell) =>
            string.Join(" ", stage.obstacle_Dic[cell].Select(obstacle => $"{obstacle.Kind}{obstacle.hp}"));
        // A digit after the sign gives the strength, 3 for the wood at b2. The sign G2J at b3 puts
        // two obstacles on one cell, and the jail is listed before the glass box.
        Assert.Equal(["WOOD3", "JAIL1", "JAIL1 GLASS_BOX2"], new[] { 9, 10, 17 }.Select(Obstacles));
        string Gate(int cell) =>
            stage.obstacle_Dic[cell].Single() is game::Zemvora2.InGame.Data.Obstacles.WaterwayGateData gate
                ? $"{gate.position_type} {gate.direction} {gate.pair}"
                : "none";
        // The belt has two stretches, 32 to 34 and 39 to 55, with a gate at each end. The first
        // number is 1 where a stretch begins and 2 where it ends, the second is its direction. The
        // end at 34 is paired with the beginning at 39, and the end at 55 with the beginning at
        // 32, so the belt runs round.
        Assert.Equal(["1 0 55", "2 0 39", "1 1 34", "2 1 32"], new[] { 32, 34, 39, 55 }.Select(Gate)); // to the right, then down
        // The warp has its triggers on its own cells, h2 = 15 and b4 = 25. The exits at a8 = 56
        // and c8 = 58 have theirs one row further down, at 64 and 66, below the board.
        Assert.Equal([15, 25, 64, 66], stage.trigger_Dic.Keys.Order());
        Assert.Equal(game::Zemvora2.ETriggerType.WARP_OUT, stage.trigger_Dic[15][0].Kind); // falling blocks leave the board where they go out
        string New(int cell) =>
            stage.blockCreationInfo.GetCreationDataByIndex(cell) is { } block
                ? $"{block.Kind} {(int)block.character_type}"
                : "none";
        // Asking for the same cell again takes the next block of its list, so the order counts:
        // first the two that were written for b1, then ordinary ones.
        Assert.Equal(["NORMAL 1", "TRIGGER_ENERGY -1", "NORMAL 0", "NORMAL 0"], new[] { 1, 1, 1, 1 }.Select(New));
        Assert.True(stage.blockCreationInfo.HasCreation(0)); // above a2, since a1 is missing
    }

    /// <summary>A stage with this board whose last line is this one.</summary>
    static StageSource Draw(string firstRow, string rule)
    {
        // Seven full rows follow the given one, which makes the eight of a board.
        var rows = string.Join("\n  ", Enumerable.Repeat(". . . . . . . .", 7).Prepend(firstRow));
        using var content = new TestContent(
            ("a.txt", $"stage island 1\nmoves 9\ncolours 4\ngoal score\nstars 1 2 3\nboard\n  {rows}\n{rule}")
        );
        // The source is made before the content is disposed on return, and the tests go on using
        // it afterwards.
        return new(Path.Combine(content.Sources, "a.txt"));
    }

    [Theory]
    [InlineData("", "0,7")]
    [InlineData("warp c8 > h2", "0")]
    public void Columns_that_begin_further_down_get_new_blocks_there_unless_a_warp_fills_them(
        string rule,
        string places
    )
    {
        // Without a1 and h1 these two columns begin in the second row, and their new blocks come
        // from the cells above, 0 and 7. The warp leads to h2, the first tile of column h, so 7
        // drops out and 0 stays.
        var record = Encoding.UTF8.GetString(new StageRecord(Draw("- . . . . . . -", rule)).Write());
        Assert.Equal(places, JsonNode.Parse(record)["stages"]["stage"]["blockCreation"]["creationBlockPosition"].Value);
    }

    /// <summary>The picture of each tile, with + where its ripples run to the right or up, and - where to the left or down.</summary>
    [Theory]
    [InlineData("water a3-c3-c1", "13+ 1+ 6 2+ 12+")]
    [InlineData("water c1-c3-a3", "12- 2- 6 1- 13-")]
    [InlineData("water a1-c1-c2-a2-a1", "4 1+ 3 6 1- 5")]
    [InlineData("belt a3-c3-c1", "3 3 5 1 1")]
    [InlineData("belt a1-b1-b2-a2-a1", "12 6 9 7")]
    public void Ways_bend_where_they_turn_and_water_ripples_where_it_runs(string path, string tiles)
    {
        var stage = Draw(". . . . . . . .", $"path {path}");
        var line = stage.Rules["path"].Single();
        // A way that closes ends on the cell where it began, and Distinct counts that one once:
        // a1-c1-c2-a2-a1 has seven steps but six tiles.
        var way = StageThing.Cells(line, line.Word(2)).Distinct();
        Assert.Equal(tiles, string.Join(' ', way.Select(cell => Look(stage.Cells[cell].Floor!))));

        // Corners have no ripple and so no sign. The same water drawn from its other end keeps its
        // tiles and turns the signs, as the first two cases show.
        static string Look(StageThing tile) =>
            tile.Field("shape")
            + (
                tile.Field("effect_OnOff_Option") != "True" ? ""
                : tile.Field("effect_dir_Option") == "True" ? "+"
                : "-"
            );
    }

    [Fact]
    public void The_table_of_stages_says_what_their_start_popups_offer_and_what_three_stars_pay()
    {
        static string Stage(int number, string more = "") =>
            $"stage island {number}\nmoves 9\ncolours 4\ngoal score\nstars 1 2 3\nboard\n{string.Join('\n', Enumerable.Repeat("  . . . . . . . .", 8))}\n{more}";
        // The line at index i goes to stage i + 1: five stages with a rule of their own and twenty
        // without make 25.
        string[] lines =
        [
            "recommend 2",
            "tip 1",
            "star3 1:0:7",
            "disable 2 6",
            "qep uve",
            .. Enumerable.Repeat("", 20),
        ];
        using var content = new TestContent([
            ("locale/a.json", """{"STAGE_TOOLTIP_10001": {"ko": "안녕", "en": "Hi"}}"""),
            .. lines.Select((more, i) => ($"stages/island/{i + 1:000}.txt", Stage(i + 1, more))),
        ]);
        Assert.Empty(content.Build());

        var rows = JsonNode.Parse(File.ReadAllText(content.Built("stage_s1.json"))).Items.ToList();
        Assert.Equal([1, 2, 3], rows.Take(3).Select(row => row["id"].AsInt));
        // Stage 1 gives the recommended 2 as it is, tip 1 of stage 2 becomes 10001, the number of
        // the text in the locale file, and stage 3 has neither, which is -1.
        Assert.Equal([2, 10001, -1], rows.Take(3).Select(row => row["detail_message"].AsInt));
        Assert.Equal(("2,6", "5:13"), (rows[3]["disable_items"].Value, rows[4]["replace_block"].Value));
        string Pays(int stage) => rows[stage - 1]["star3_reward"].Value;
        // The reward written in stage 3 is kept as it stands; stage 4 has none and gets the usual
        // one.
        Assert.Equal(["1:0:7", "2:0:300"], new[] { 3, 4 }.Select(Pays));
        // Without a reward of its own, a stage whose number divides by five pays something else
        // than the usual. Stages 5, 10, 15 and 20 differ from each other, and 25 pays what 5 does.
        Assert.Equal(["3:1:1", "3:11:1", "3:2:1", "1:0:5", "3:1:1"], new[] { 5, 10, 15, 20, 25 }.Select(Pays));
    }
}

/*
 * Plays short generated waves through the SoundManager and checks volume, pitch, use of channels,
 * muting and the saved switches. The constructor writes the waves into an archive folder and
 * parses Table before each test, and Dispose closes the archive. Tests look at the channel that
 * Play returns, which is null when nothing new starts, or at Heard, which names the clips that
 * play unmuted.
 */
namespace Zemvora2.Tests;

public sealed class SoundTests : GameTest
{
    /// <summary>
    /// The clip "own" sets overlay against the overwrite of its group, and "loud" asks for more
    /// volume and pitch than allowed. "tick" borrows the file of "loud", so Heard lists it as loud.
    /// </summary>
    const string Table = """
        { "group_set": {
            "ui":  { "method": "overwrite", "volume": 0.5, "clip_set": { "button": { "file_name": "button", "volume": 0.5 }, "loud": { "file_name": "loud", "volume": 1.5, "pitch": 5 }, "own": { "file_name": "own", "method": "overlay" } } },
            "no_group": { "clip_set": { "tick": { "file_name": "loud" } } },
            "ingame": { "method": "overwrite", "clip_set": { "explosion_sprite": { "file_name": "button" } } },
            "bgm": { "loop": true, "method": "unique", "clip_set": { "island": { "file_name": "island" }, "space": { "file_name": "space" } } } } }
        """;

    readonly SoundManager _sounds;
    readonly string _archive;

    public SoundTests()
    {
        (_sounds, _archive) = (SoundManager.Instance, Device.DataFolder + "/sounds");
        // The waves lie in a folder "sounds" inside the archive, which itself is named sounds;
        // this call creates both.
        Directory.CreateDirectory(_archive + "/sounds");
        foreach (var name in (string[])["button", "loud", "own", "island", "space"])
            File.WriteAllBytes($"{_archive}/sounds/{name}.wav", Wave(seconds: 1));
        _sounds.Parse(_archive, JsonNode.Parse(Table));
    }

    public override void Dispose()
    {
        // The archive is closed before the base class cleans up.
        Assets.Close(_archive);
        base.Dispose();
    }

    /// <summary>What comes out of the loudspeakers.</summary>
    string Heard =>
        string.Join(
            ' ',
            _sounds
                .Object.AllInChildren<SoundChannel>()
                .Where(static channel => channel is { IsPlaying: true, IsMuted: false })
                .Select(static channel => channel.Clip!.Name)
                .Order()
        );

    static byte[] Wave(int seconds)
    {
        const int Rate = 8000;
        using var stream = new MemoryStream();
        using var to = new BinaryWriter(stream);
        to.Write("RIFF"u8);
        // The size counts everything after the first eight bytes: 36 of header and, for one
        // second, 8000 * 2 = 16000 of samples, so 16036. Text is written as u8 bytes because
        // BinaryWriter puts a length before a string.
        to.Write(36 + seconds * Rate * 2);
        to.Write("WAVEfmt "u8);
        // The format block has 16 bytes: PCM, one channel, rate, bytes per second, bytes per
        // sample and bits per sample. The casts matter, as those fields take two bytes and an int
        // would write four.
        to.Write(16);
        to.Write((short)1);
        to.Write((short)1);
        to.Write(Rate);
        to.Write(Rate * 2);
        to.Write((short)2);
        to.Write((short)16);
        to.Write("data"u8);
        to.Write(seconds * Rate * 2);
        to.Write(new byte[seconds * Rate * 2]);
        return stream.ToArray();
    }

    [Fact]
    public void Options_come_from_the_level_above_and_stay_in_their_bounds()
    {
        // The clip's 0.5 times the group's 0.5 gives 0.25. "button" names no method and takes
        // overwrite from its group.
        Assert.Equal(0.25f, _sounds.Play("button", "ui")!.Volume);
        Assert.Equal(KzmSoundManager.ESoundMethod.OVERWRITE, _sounds.GetSoundClip("button@ui", "ui")!.Method);
        // The clip is held to its bounds before the group's volume comes in: 1.5 becomes 1 and
        // pitch 5 becomes 3.
        Assert.True(_sounds.GetSoundClip("loud", "ui") is { Volume: 1, Pitch: 3 });
    }

    [Fact]
    public void A_tune_follows_volume_and_pause_and_begins_anew_when_unmuted()
    {
        var tune = _sounds.Play("island", "bgm")!;
        _sounds.SetGroupVolume(0.5f, "bgm");
        _sounds.MasterVolume = 0.5f;
        Pass(0.3);
        // Group 0.5 times master 0.5.
        Assert.Equal(0.25f, tune.Volume);
        _sounds.Pause("bgm");
        // A paused channel still belongs to its tune and must not be handed to another sound.
        Assert.NotSame(tune, _sounds.Play("button", "ui"));
        _sounds.ResumeAll();
        // The tune goes on from where it was paused, about 0.3 seconds in.
        Assert.InRange(tune.Position, 0.25, 0.35);
        _sounds.SetMuteBGM(true, saveToLocal: true);
        _sounds.SetMuteBGM(false, saveToLocal: true);
        Assert.True(tune is { Position: 0, IsMuted: false, IsPlaying: true });
    }

    [Fact]
    public void Each_blast_of_a_chain_sounds_higher_up_to_an_octave_and_the_next_chain_begins_anew()
    {
        using var test = new TestBoard(". . . . / . . . . / . . . .");
        // The seventh blast stays at 12 semitones, which is twice the pitch.
        Assert.Equal([0, 2, 4, 7, 9, 12, 12], Enumerable.Repeat(0, 7).Select(_ => SemitonesOfBlast()));
        test.Board.CheckExplodeListDone();
        test.PlayUntil(EGameFlow.FLOW_EXPLODE_DONE);
        Assert.Equal(0, SemitonesOfBlast());

        int SemitonesOfBlast()
        {
            test.Board.PlayBlastSound("explosion_sprite");
            var channels = _sounds.Object.AllInChildren<SoundChannel>();
            // Turns a pitch factor into semitones: 1.5 gives 12 * 0.585 = 7.02, rounded to 7.
            // Single also demands that each blast replaces the one before, as the group
            // overwrites.
            return (int)MathF.Round(12 * MathF.Log2(channels.Single(static channel => channel.IsPlaying).Pitch));
        }
    }

    [Fact]
    public void Methods_decide_what_a_second_play_does()
    {
        Assert.NotNull(_sounds.Play("island", "bgm"));
        // Unique refuses a tune that already plays, overwrite starts again on the same channel,
        // and overlay takes a new channel each time.
        Assert.Null(_sounds.Play("island", "bgm"));
        var first = _sounds.Play("button", "ui")!;
        Pass(0.2);
        Assert.Equal(0, _sounds.Play("button", "ui")!.Position);
        Assert.Same(first, _sounds.Play("button", "ui"));
        Assert.NotSame(_sounds.Play("own", "ui"), _sounds.Play("own", "ui"));
    }

    [Fact]
    public void When_all_channels_sound_the_next_play_is_dropped()
    {
        // Only an overlay clip can fill all 32 channels. The waves last one second, so after 1.1
        // they are free again.
        for (var i = 0; i < 32; i++)
            Assert.NotNull(_sounds.Play("own", "ui"));
        Assert.Null(_sounds.Play("own", "ui"));
        Pass(1.1);
        Assert.NotNull(_sounds.Play("own", "ui"));
    }

    [Fact]
    public void Music_asked_for_in_silence_begins_when_it_is_switched_on()
    {
        var island = _sounds.Play("island", "bgm")!;
        _sounds.SetMuteBGM(true, saveToLocal: true);
        Assert.True(island is { IsPlaying: true, IsMuted: true });
        _sounds.StopGroup("bgm");
        // Null here, but the wish is kept: switching music on starts "space", which is why the
        // next play is refused as already sounding.
        Assert.Null(_sounds.Play("space", "bgm"));
        _sounds.SetMuteBGM(false, saveToLocal: true);
        Assert.Null(_sounds.Play("space", "bgm")); // sounds already

        _sounds.StopGroup("bgm");
        Assert.NotNull(_sounds.Play("island", "bgm"));
        _sounds.SetMuteBGM(true, saveToLocal: true);
        _sounds.SetMuteBGM(false, saveToLocal: true);
        Assert.Equal("island", Heard); // what waited once is not asked for again
    }

    [Fact]
    public void Effects_that_were_switched_off_and_on_are_all_heard_again()
    {
        _sounds.Play("own", "ui");
        _sounds.Play("button", "ui");
        _sounds.Play("island", "bgm");
        _sounds.SetMuteSFX(true, saveToLocal: true);
        Assert.Equal("island", Heard);
        // The switch for effects covers all three groups besides the music, even one without
        // options of its own.
        Assert.Null(_sounds.Play("button", "ui"));
        Assert.Null(_sounds.Play("explosion_sprite", "ingame"));
        Assert.Null(_sounds.Play("tick", "no_group"));

        _sounds.SetMuteSFX(false, saveToLocal: true);
        Assert.Equal("island", Heard); // an effect is over when it is silenced
        _sounds.Play("button", "ui");
        _sounds.Play("own", "ui");
        _sounds.Play("tick", "no_group");
        Assert.Equal("button island loud own", Heard);
    }

    [Fact]
    public void A_film_has_silence_for_itself_and_leaves_the_switches_alone()
    {
        _sounds.Play("island", "bgm");
        _sounds.SetMuteBGM(true, saveToLocal: false);
        _sounds.SetMuteSFX(true, saveToLocal: false);
        Assert.Equal("", Heard);
        // With saveToLocal false the output is silent while the groups still report their own
        // switches as not muted.
        Assert.False(_sounds.GetGroupMute("bgm") || _sounds.GetGroupMute("ui"));
        // Unlike an effect played while switched off, this one starts unheard and can be heard
        // once the silence ends.
        _sounds.Play("own", "ui");
        _sounds.SetMuteSFX(false, saveToLocal: false);
        _sounds.SetMuteBGM(false, saveToLocal: false);
        Assert.Equal("island own", Heard);
    }

    [Fact]
    public void Switches_are_written_only_when_the_file_lacks_them()
    {
        var (file, longAgo) = (_sounds.optionDataPath, new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        _sounds.SetGroupMute("ui", true, localCached: true);
        // An old write time serves as a mark: any writing would replace it. Setting the same value
        // still returns true.
        File.SetLastWriteTimeUtc(file, longAgo);
        Assert.True(_sounds.SetOptionData("[mute]ui", true));
        Assert.Equal(longAgo, File.GetLastWriteTimeUtc(file));

        File.Delete(file);
        Assert.True(_sounds.SetOptionData("[mute]ui", true));
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void Switches_are_remembered()
    {
        _sounds.SetMuteSFX(true, saveToLocal: true);
        // Destroying the manager makes the next use of Instance build a new one, which has only
        // the file to go by. The short pass lets the destruction take effect.
        _sounds.Object.Destroy();
        Pass(0.05);
        Assert.True(SoundManager.Instance.GetGroupMute("ui"));
        Assert.False(SoundManager.Instance.GetGroupMute("bgm"));
        // An unreadable file leads to the default, not muted, instead of an exception.
        File.WriteAllText(Device.DataFolder + "/SoundOptions.dat", "damaged");
        SoundManager.Instance.Object.Destroy();
        Pass(0.05);
        Assert.False(SoundManager.Instance.GetGroupMute("ui"));
    }
}

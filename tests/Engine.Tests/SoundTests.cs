using System.Runtime.InteropServices;

namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    const int SampleRate = 44100;

    /// <summary>The last is 0, since the sound library lets anything else fade away.</summary>
    static readonly short[] _samples =
    [
        .. Enumerable.Range(0, SampleRate / 2).Reverse().Select(static i => (short)(i % 100)),
    ];

    readonly SoundChannel _channel = new SceneObject("sounds").Add(new SoundChannel { Clip = HalfSecond() });

    public void Dispose() => _channel.Object.Destroy();

    static AudioClip HalfSecond()
    {
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write("RIFF"u8);
        to.Write(36 + 2 * _samples.Length);
        to.Write("WAVEfmt "u8);
        to.Write(16);
        to.Write((short)1);
        to.Write((short)1);
        to.Write(SampleRate);
        to.Write(2 * SampleRate);
        to.Write((short)2);
        to.Write((short)16);
        to.Write("data"u8);
        to.Write(2 * _samples.Length);
        to.Write(MemoryMarshal.AsBytes(_samples.AsSpan()));
        file.Position = 0;
        return new("half a second", file, file.Length, file.ToArray);
    }

    static void Play(double seconds) => App.RunUntil(static () => false, seconds);

    [Fact]
    public void Ends_by_itself_and_is_free_at_once_when_stopped()
    {
        _channel.Play();
        Assert.True(_channel.IsPlaying);
        Play(0.4);
        Assert.True(_channel.IsPlaying);
        Play(0.2);
        Assert.False(_channel.IsPlaying);
        _channel.Play();
        _channel.Stop();
        Assert.False(_channel.IsPlaying);
    }

    [Fact]
    public void Goes_on_where_it_paused()
    {
        _channel.Play(delay: 0.1);
        Play(0.3);
        _channel.Pause();
        Play(2);
        Assert.True(_channel.IsPaused);
        _channel.Resume();
        Assert.Equal(0.2, _channel.Position, 2);
        Play(0.2);
        Assert.True(_channel.IsPlaying);
    }

    [Fact]
    public void A_new_pitch_counts_from_where_the_sound_has_come()
    {
        _channel.Play();
        Play(0.2);
        _channel.Pitch = 2;
        Assert.Equal(0.2, _channel.Position, 2);
        Play(0.1);
        Assert.Equal(0.4, _channel.Position, 2);
    }

    [Fact]
    public void Loops_until_it_is_stopped_and_a_higher_pitch_is_shorter()
    {
        _channel.Loops = true;
        _channel.Play();
        Play(3.1);
        Assert.True(_channel.IsPlaying);
        Assert.Equal(0.1, _channel.Position, 2);
        _channel.Loops = false;
        _channel.Pitch = 2;
        _channel.Play();
        Play(0.3);
        Assert.False(_channel.IsPlaying);
    }

    [Fact]
    public void Comes_out_of_the_loudspeakers_as_it_is_once_whatever_the_window_does_and_never_while_muted()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Elsewhere the sound library isn't told so easily where to write");
        const float Level = SoundChannel.Share * SoundChannel.ShareOfOneChannel / -short.MinValue;
        using var loudspeakers = new SoundFile(SampleRate);

        _channel.Play();
        loudspeakers.Listen(0.7);
        App.SetAway(true);
        App.SetAway(false);
        loudspeakers.Listen(0.7);
        _channel.IsMuted = true;
        _channel.Play();
        loudspeakers.Listen(0.7);

        var samples = loudspeakers.HeardOnTheLeft.Select(static value => (short)MathF.Round(value / Level)).ToArray();
        Assert.Equal(_samples[..^1], samples.AsSpan().Trim((short)0).ToArray());
    }

    /// <summary>Stands in for the machine's sound output, which it may lack.</summary>
    sealed class SoundFile : IDisposable
    {
        const int HeadLength = 68,
            Channels = 2;

        readonly string _folder = Directory.CreateTempSubdirectory("sound").FullName;
        readonly string _file;
        readonly int _bytesPerSecond;

        public SoundFile(int sampleRate)
        {
            _file = _folder + "/heard.wav";
            _bytesPerSecond = sampleRate * Channels * sizeof(float);
            var settings = _folder + "/settings";
            File.WriteAllText(settings, $"frequency = {sampleRate}\n[wave]\nfile = {_file}\n");
            setenv("ALSOFT_CONF", settings, 1);
            setenv("ALSOFT_DRIVERS", "wave", 1);
            SoundOutput.Start();
            WaitUntil(static () => SoundOutput.IsOpen);
        }

        public IEnumerable<float> HeardOnTheLeft =>
            MemoryMarshal
                .Cast<byte, float>(File.ReadAllBytes(_file).AsSpan(HeadLength))
                .ToArray()
                .Where(static (_, i) => i % Channels == 0);

        public void Listen(double seconds)
        {
            var end = new FileInfo(_file).Length + seconds * _bytesPerSecond;
            WaitUntil(() => new FileInfo(_file).Length > end);
        }

        static void WaitUntil(Func<bool> condition) =>
            Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromMinutes(1)));

        public void Dispose()
        {
            SoundOutput.Stop();
            Directory.Delete(_folder, recursive: true);
        }

        /// <summary>What .NET sets in the environment, libraries don't see.</summary>
        [DllImport("libc")]
        static extern int setenv(string name, string value, int replaces);
    }
}

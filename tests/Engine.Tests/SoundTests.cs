namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    readonly SoundChannel _channel = new SceneObject("sounds").Add(new SoundChannel { Clip = HalfSecond() });

    public void Dispose() => _channel.Object.Destroy();

    static AudioClip HalfSecond()
    {
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write("RIFF"u8);
        to.Write(1036);
        to.Write("WAVEfmt "u8);
        to.Write(16);
        to.Write((short)1);
        to.Write((short)1);
        to.Write(1000);
        to.Write(2000);
        to.Write((short)2);
        to.Write((short)16);
        to.Write("data"u8);
        to.Write(1000);
        to.Write(new byte[1000]);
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
}

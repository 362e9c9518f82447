using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>A sound with 16 bits a sample. Its length is known at once; its samples are read when something is to hear them.</summary>
public sealed class AudioClip
{
    readonly Func<byte[]> _readFile;

    /// <summary>Where the samples lie in a wave file, and how many bytes they are.</summary>
    int _start,
        _length;

    /// <summary>Reads the head of a plain wave file or of packed music; throws <see cref="InvalidDataException"/> when it is neither.</summary>
    public AudioClip(string name, Stream head, long fileLength, Func<byte[]> readFile)
    {
        Name = name;
        _readFile = readFile;
        var reader = new BinaryReader(head);
        var mark = reader.ReadBytes(4);
        IsPacked = mark.SequenceEqual(PackedMusic.Mark);
        if (IsPacked)
        {
            (SampleRate, Channels) = (PackedMusic.SampleRate, PackedMusic.Channels);
            _length = PackedMusic.ReadLength(reader) * Channels * sizeof(short);
        }
        else if (mark.SequenceEqual("RIFF"u8))
            ReadWaveHead(reader, fileLength);
        else
            throw new InvalidDataException("it is no sound file");
    }

    public string Name { get; }
    public int SampleRate { get; private set; }
    public int Channels { get; private set; }
    public double Seconds => _length / 2.0 / Channels / SampleRate;

    /// <summary>Its samples take too long to read within a frame.</summary>
    public bool IsPacked { get; }

    /// <summary>The samples on their way to the driver.</summary>
    internal Task<byte[]>? Reading { get; set; }

    /// <summary>What the driver made of it.</summary>
    internal SoundEffect? Loaded { get; set; }

    /// <summary>Little-endian, two bytes a sample, channel by channel. Read anew each time: whoever plays them keeps them.</summary>
    public byte[] ReadSamples() =>
        IsPacked ? PackedMusic.Unpack(_readFile()) : _readFile().AsSpan(_start, _length).ToArray();

    void ReadWaveHead(BinaryReader reader, long fileLength)
    {
        reader.ReadInt32();
        if (!reader.ReadBytes(4).SequenceEqual("WAVE"u8))
            throw new InvalidDataException("it is no wave file");
        _start = 12;
        while (true)
        {
            var chunk = reader.ReadBytes(4);
            _length = reader.ReadInt32();
            _start += 8;
            if (_length < 0 || _length > fileLength - _start)
                throw new InvalidDataException("it is cut off");
            if (chunk.SequenceEqual("data"u8))
                break;
            var body = reader.ReadBytes(_length + _length % 2);
            _start += body.Length;
            if (chunk.SequenceEqual("fmt "u8))
                ReadWaveFormat(body);
        }
        if (Channels is not (1 or 2) || SampleRate < 1)
            throw new InvalidDataException("it says nothing of its channels");
    }

    void ReadWaveFormat(byte[] format)
    {
        const int PlainSamples = 1;
        if (
            format.Length < 16
            || BitConverter.ToInt16(format) != PlainSamples
            || BitConverter.ToInt16(format, 14) != 16
        )
            throw new InvalidDataException("it is not kept as plain 16-bit samples");
        Channels = BitConverter.ToInt16(format, 2);
        SampleRate = BitConverter.ToInt32(format, 4);
    }
}

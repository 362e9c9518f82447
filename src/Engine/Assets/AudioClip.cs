using System.Buffers.Binary;
using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>A sound with 16 bits a sample. Its length is known at once; its samples are read when something is to hear them.</summary>
public sealed class AudioClip
{
    readonly Func<byte[]> _readFile;
    readonly int _start,
        _length;

    public string Name { get; }
    public int SampleRate { get; }
    public int Channels { get; }
    public double Seconds => _length / 2.0 / Channels / SampleRate;

    /// <summary>What the driver made of it.</summary>
    internal SoundEffect? Loaded { get; set; }

    /// <summary>Little-endian, two bytes a sample, channel by channel. Read anew each time: whoever plays them keeps them.</summary>
    public ArraySegment<byte> ReadSamples() => new(_readFile(), _start, _length);

    /// <summary>Reads the head of a plain wave file; throws <see cref="InvalidDataException"/> when it is none.</summary>
    public AudioClip(string name, Stream head, long fileLength, Func<byte[]> readFile)
    {
        (Name, _readFile) = (name, readFile);
        Span<byte> bytes = stackalloc byte[16];
        head.ReadExactly(bytes[..12]);
        if (!bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("it is no wave file");
        for (_start = 12; ; _start += _length)
        {
            head.ReadExactly(bytes[..8]);
            _start += 8;
            _length = BinaryPrimitives.ReadInt32LittleEndian(bytes[4..]);
            if (_length < 0 || _length > fileLength - _start)
                throw new InvalidDataException("it is cut off");
            if (bytes[..4].SequenceEqual("data"u8))
                break;
            var body = new byte[_length += _length & 1];
            head.ReadExactly(body);
            if (!bytes[..4].SequenceEqual("fmt "u8))
                continue;
            if (
                _length < 16
                || BinaryPrimitives.ReadInt16LittleEndian(body) != 1
                || BinaryPrimitives.ReadInt16LittleEndian(body.AsSpan(14)) != 16
            )
                throw new InvalidDataException("it is not kept as plain 16-bit samples");
            (Channels, SampleRate) = (
                BinaryPrimitives.ReadInt16LittleEndian(body.AsSpan(2)),
                BinaryPrimitives.ReadInt32LittleEndian(body.AsSpan(4))
            );
        }
        if (Channels is not (1 or 2) || SampleRate < 1)
            throw new InvalidDataException("it says nothing of its channels");
    }
}

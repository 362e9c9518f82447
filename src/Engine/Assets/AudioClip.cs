using System.Buffers.Binary;

namespace Engine;

/// <summary>A sound as it is heard: 16-bit samples, channel by channel interleaved.</summary>
public sealed class AudioClip
{
    public required string Name { get; init; }
    public required int SampleRate { get; init; }
    public required int Channels { get; init; }
    /// <summary>Little-endian, two bytes a sample.</summary>
    public required ReadOnlyMemory<byte> Samples { get; init; }
    /// <summary>What the driver made of it.</summary>
    internal Microsoft.Xna.Framework.Audio.SoundEffect? Loaded { get; set; }
    public double Seconds => Samples.Length / 2.0 / Channels / SampleRate;

    /// <summary>Reads a plain wave file; throws <see cref="InvalidDataException"/> when it is none.</summary>
    public static AudioClip Read(string name, ReadOnlyMemory<byte> file)
    {
        var bytes = file.Span;
        if (bytes.Length < 12 || !bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..12].SequenceEqual("WAVE"u8)) throw new InvalidDataException($"The sound {name} is no wave file");
        int channels = 0, rate = 0;
        for (var at = 12; at + 8 <= bytes.Length;)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(bytes[(at + 4)..]);
            var body = at + 8;
            if (length < 0 || length > bytes.Length - body) break;
            if (bytes.Slice(at, 4).SequenceEqual("fmt "u8) && length >= 16)
            {
                var (format, bits) = (BinaryPrimitives.ReadInt16LittleEndian(bytes[body..]), BinaryPrimitives.ReadInt16LittleEndian(bytes[(body + 14)..]));
                if (format != 1 || bits != 16) throw new InvalidDataException($"The sound {name} is not kept as plain 16-bit samples");
                (channels, rate) = (BinaryPrimitives.ReadInt16LittleEndian(bytes[(body + 2)..]), BinaryPrimitives.ReadInt32LittleEndian(bytes[(body + 4)..]));
            }
            else if (bytes.Slice(at, 4).SequenceEqual("data"u8) && channels > 0 && rate > 0)
            {
                return new AudioClip { Name = name, Channels = channels, SampleRate = rate, Samples = file.Slice(body, length) };
            }
            at = body + length + (length & 1);
        }
        throw new InvalidDataException($"The sound {name} is cut off");
    }
}

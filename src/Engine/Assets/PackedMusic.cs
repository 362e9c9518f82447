using System.Runtime.InteropServices;
using Concentus;
using Concentus.Enums;

namespace Engine;

/// <summary>
/// A stereo loop, compressed with Opus: a mark, the counts of samples to keep and to skip, then packets behind their lengths.
/// The codec gets the loop's end before its start and its start behind its end, so the decoded loop closes without a click.
/// </summary>
public static class PackedMusic
{
    public const int SampleRate = 48000,
        Channels = 2;

    const int BitsPerSecond = 96_000;
    const int FrameLength = SampleRate / 50;
    const int LargestPacket = 1275;

    /// <summary>Samples in which the codec settles before the loop begins.</summary>
    const int RunUp = 10 * FrameLength;

    const int LongestLoop = 30 * 60 * SampleRate;

    // The same bytes on every machine, whatever library it has.
    static PackedMusic() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static ReadOnlySpan<byte> Mark => "LOOP"u8;

    public static byte[] Pack(float[] left, float[] right)
    {
        using var encoder = OpusCodecFactory.CreateEncoder(
            SampleRate,
            Channels,
            OpusApplication.OPUS_APPLICATION_AUDIO
        );
        encoder.Bitrate = BitsPerSecond;
        var length = left.Length;
        var skipped = RunUp + encoder.Lookahead;

        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Mark);
        writer.Write(length);
        writer.Write(skipped);

        var frame = new float[FrameLength * Channels];
        var packet = new byte[LargestPacket];
        var at = (length - RunUp % length) % length;
        for (var packed = 0; packed < skipped + length; packed += FrameLength)
        {
            for (var i = 0; i < FrameLength; i++, at = (at + 1) % length)
            {
                frame[2 * i] = left[at];
                frame[2 * i + 1] = right[at];
            }
            var size = encoder.Encode(frame, FrameLength, packet, packet.Length);
            writer.Write((ushort)size);
            writer.Write(packet, 0, size);
        }
        return file.ToArray();
    }

    /// <summary>Samples of each channel; reads what follows the mark.</summary>
    public static int ReadLength(BinaryReader reader) =>
        reader.ReadInt32() is > 0 and <= LongestLoop and var length
            ? length
            : throw new InvalidDataException("its length is impossible");

    /// <summary>16-bit samples, channel by channel. Takes some tenths of a second for a piece.</summary>
    public static byte[] Unpack(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file));
        reader.ReadBytes(Mark.Length);
        var length = ReadLength(reader);
        var skipped = reader.ReadInt32();
        if (skipped is < 0 or > SampleRate)
            throw new InvalidDataException("its start is impossible");

        var samples = new byte[length * Channels * sizeof(short)];
        var unfilled = MemoryMarshal.Cast<byte, short>(samples.AsSpan());
        var toSkip = skipped * Channels;
        var frame = new short[FrameLength * Channels];
        using var decoder = OpusCodecFactory.CreateDecoder(SampleRate, Channels);
        try
        {
            while (!unfilled.IsEmpty)
            {
                var packet = reader.ReadBytes(reader.ReadUInt16());
                decoder.Decode(packet, frame, FrameLength);
                var start = Math.Min(toSkip, frame.Length);
                toSkip -= start;
                var count = Math.Min(frame.Length - start, unfilled.Length);
                frame.AsSpan(start, count).CopyTo(unfilled);
                unfilled = unfilled[count..];
            }
        }
        catch (OpusException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
        return samples;
    }
}

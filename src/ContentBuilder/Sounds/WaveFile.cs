/*
 * Writes the 44-byte header of a wave file and then the samples, in the order the format demands.
 */
namespace ContentBuilder;

/// <summary>A plain wave file with one channel and 16 bits a sample.</summary>
static class WaveFile
{
    const int HeadBytes = 44,
        FormatBytes = 16;
    const short PlainSamples = 1,
        Channels = 1,
        SampleBytes = 2;

    public static byte[] Of(float[] samples, int rate)
    {
        var length = samples.Length * SampleBytes;
        using var stream = new MemoryStream(HeadBytes + length);
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // This size leaves out the first eight bytes, the mark and the size itself: 100 samples
        // give 36 + 200 = 236.
        writer.Write(HeadBytes - 8 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(FormatBytes);
        writer.Write(PlainSamples);
        writer.Write(Channels);
        writer.Write(rate);
        writer.Write(rate * SampleBytes);
        writer.Write(SampleBytes);
        writer.Write((short)(8 * SampleBytes));
        writer.Write("data"u8);
        writer.Write(length);
        // Samples run from -1 to 1, and 1 becomes 32767.
        foreach (var sample in samples)
            writer.Write((short)MathF.Round(sample * short.MaxValue));
        return stream.ToArray();
    }
}

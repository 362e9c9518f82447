/*
 * Adds reverberation to a dry signal: six feedback loops side by side build the decay, then three
 * stages in a row smear it into a dense wash. AddTo runs the network once for each side, with
 * longer delays on the right so that the two differ. No state outlives a call.
 */
namespace ContentBuilder;

/// <summary>The room around the instruments: echoes that run through each other and lose their high tones.</summary>
sealed class Room(int sampleRate)
{
    // Lengths without common measure, in samples at 44100 a second.
    static readonly int[] Loops = [1557, 1617, 1491, 1422, 1277, 1356],
        Blurs = [225, 556, 441];
    const int Spread = 23;

    public const float Seconds = 1.6f;

    /// <summary>
    /// Both outputs are added to, not overwritten, and must be at least as long as dry, whose
    /// length also cuts off the echoes.
    /// </summary>
    public void AddTo(float[] left, float[] right, float[] dry)
    {
        Run(dry, left, 0);
        Run(dry, right, Spread);
    }

    void Run(float[] dry, float[] wet, int spread)
    {
        var mixed = new float[dry.Length];
        foreach (var length in Loops)
        {
            // At a rate of 22050 the loop of 1557 shrinks to 778 samples, which keeps its time.
            var (loop, at, soft) = (new float[(length + spread) * sampleRate / 44100], 0, 0f);
            for (var i = 0; i < dry.Length; i++)
            {
                var heard = loop[at];
                soft = heard * 0.6f + soft * 0.4f;
                loop[at] = dry[i] + soft * 0.8f;
                mixed[i] += heard;
                if (++at == loop.Length)
                    at = 0;
            }
        }
        foreach (var length in Blurs)
        {
            var (line, at) = (new float[(length + spread) * sampleRate / 44100], 0);
            for (var i = 0; i < mixed.Length; i++)
            {
                var heard = line[at];
                line[at] = mixed[i] + heard * 0.5f;
                mixed[i] = heard - mixed[i];
                if (++at == line.Length)
                    at = 0;
            }
        }
        for (var i = 0; i < dry.Length; i++)
            wet[i] += mixed[i] * 0.25f;
    }
}

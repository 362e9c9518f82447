namespace ContentBuilder;

/// <summary>
/// How loud sound is to the ear, by ITU-R BS.1770: low tones count less and high ones more, and silence between sounds not at
/// all. Takes samples of both channels one after the other; gives decibels below full scale.
/// </summary>
public sealed class LoudnessMeter(int sampleRate)
{
    const int StepsPerSecond = 100,
        StepsOfMoment = StepsPerSecond / 10,
        StepsOfBlock = 4 * StepsOfMoment;
    const double Silence = -70,
        GateBelowMean = 10;

    readonly Ear _left = new(sampleRate),
        _right = new(sampleRate);

    /// <summary>The mean square of each hundredth of a second.</summary>
    readonly List<double> _steps = [];
    readonly int _samplesOfStep = sampleRate / StepsPerSecond;
    double _sum;
    int _count;

    public float Peak { get; private set; }

    /// <summary>The loudest tenth of a second: how loud a single stroke is.</summary>
    public double Loudest => Decibels(Blocks(StepsOfMoment, 1).DefaultIfEmpty().Max());

    /// <summary>A whole piece, or a whole game.</summary>
    public double Whole
    {
        get
        {
            var heard = Blocks(StepsOfBlock, StepsOfMoment).Where(static power => Decibels(power) > Silence).ToList();
            if (heard.Count == 0)
                return Silence;
            var gate = Decibels(heard.Average()) - GateBelowMean;
            return Decibels(heard.Where(power => Decibels(power) > gate).Average());
        }
    }

    public void Add(float left, float right)
    {
        Peak = Math.Max(Peak, Math.Max(Math.Abs(left), Math.Abs(right)));
        var (one, other) = (_left.Hear(left), _right.Hear(right));
        _sum += one * one + other * other;
        if (++_count < _samplesOfStep)
            return;
        _steps.Add(_sum / _count);
        (_sum, _count) = (0, 0);
    }

    /// <summary>The mean squares of stretches of so many steps. What is shorter goes on in silence.</summary>
    IEnumerable<double> Blocks(int length, int hop)
    {
        for (var start = 0; start == 0 || start + length <= _steps.Count; start += hop)
            yield return _steps.Skip(start).Take(length).Sum() / length;
    }

    static double Decibels(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    /// <summary>The head lifts high tones, and the ear cares less for low ones.</summary>
    sealed class Ear(int sampleRate)
    {
        readonly Filter _head = Filter.Shelf(sampleRate),
            _low = Filter.HighPass(sampleRate);

        public double Hear(float sample) => _low.Next(_head.Next(sample));
    }

    /// <summary>Two poles and two zeros, with the corner frequencies and curves of the recommendation.</summary>
    sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        double _first,
            _second;

        public static Filter Shelf(int sampleRate)
        {
            const double Frequency = 1681.974450955533,
                Quality = 0.7071752369554196;
            var k = Math.Tan(Math.PI * Frequency / sampleRate);
            var high = Math.Pow(10, 3.999843853973347 / 20);
            var middle = Math.Pow(high, 0.4996667741545416);
            var a0 = 1 + k / Quality + k * k;
            return new(
                (high + middle * k / Quality + k * k) / a0,
                2 * (k * k - high) / a0,
                (high - middle * k / Quality + k * k) / a0,
                2 * (k * k - 1) / a0,
                (1 - k / Quality + k * k) / a0
            );
        }

        public static Filter HighPass(int sampleRate)
        {
            const double Frequency = 38.13547087602444,
                Quality = 0.5003270373238773;
            var k = Math.Tan(Math.PI * Frequency / sampleRate);
            var a0 = 1 + k / Quality + k * k;
            return new(1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / Quality + k * k) / a0);
        }

        public double Next(double input)
        {
            var output = b0 * input + _first;
            _first = b1 * input - a1 * output + _second;
            _second = b2 * input - a2 * output;
            return output;
        }
    }
}

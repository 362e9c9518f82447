using System.Globalization;

namespace Zemvora2;

/// <summary>Lets a stage run slower or faster: each press takes the next speed.</summary>
public sealed partial class InGameTimeScaler : KzmUI
{
    static readonly float[] _speeds = [0.25f, 1, 2, 4];

    int _index;

    protected override void OnCreate() => SetTimeScale(1);

    protected override void OnDestroy() => Time.Scale = 1;

    public override void OnButtonEvent(Button button) => SetTimeScale((_index + 1) % _speeds.Length);

    void SetTimeScale(int index)
    {
        Time.Scale = _speeds[_index = index];
        TXT_speed.Text = Time.Scale.ToString("0.0#", CultureInfo.InvariantCulture) + "배속";
    }
}

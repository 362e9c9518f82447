namespace Zemvora2;

/// <summary>Lets a stage run slower or faster: each press takes the next speed, which stays in force after the stage.</summary>
public sealed partial class InGameTimeScaler : KzmUI
{
    static readonly float[] Speeds = [0.5f, 1, 2, 4];

    int _index;

    public void SetTimeScale(int index)
    {
        _index = index;
        Time.Scale = Speeds[index];
        TXT_speed.Text = $"{Time.Scale:N1}배속";
    }

    public void NextTimeScale() => SetTimeScale((_index + 1) % Speeds.Length);

    protected override void OnCreate()
    {
        TXT_speed.Object.Touch().Pressed += _ => NextTimeScale();
        SetTimeScale(1);
    }
}

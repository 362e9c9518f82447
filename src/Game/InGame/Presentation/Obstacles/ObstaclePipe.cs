namespace Zemvora2;

/// <summary>Leads stripes round a corner. While one is expected it lies before the blocks.</summary>
public sealed class ObstaclePipe : AnimatedObstacle
{
    const float FocusDepth = -65;

    /// <summary>By the pipe's direction. The passage is drawn for the first shape and turned for the others.</summary>
    static readonly (string Label, float Degrees)[] _shapes =
    [
        ("normal_LT", 0),
        ("normal_RT", -90),
        ("normal_RB", 180),
        ("normal_LB", 90),
    ];

    /// <summary>The ways in which the expected stripes travel.</summary>
    readonly List<EDir> _hited_dirs = [];

    protected override string IdleLabel => _shapes[Shape].Label;

    PipeData Pipe => (PipeData)Data!;
    int Shape => Math.Clamp(Pipe.direction, 0, _shapes.Length - 1);

    public bool IsDirToInput(EDir dir) => Pipe.inputs[Shape].Contains(dir);

    /// <summary>Where a stripe leaves that travels this way; none when it doesn't come in by one of the ends.</summary>
    public EDir GetOutDir(EDir dir)
    {
        var end = Array.IndexOf(Pipe.inputs[Shape], dir);
        return end < 0 ? EDir.NONE : Pipe.outs[Shape][end];
    }

    /// <summary>It goes back only when no stripe is expected any more.</summary>
    public void SetFocus(bool isOn)
    {
        if (isOn || _hited_dirs.Count == 0)
            Object.Depth = isOn ? FocusDepth : 0;
    }

    public void SetExplode(EDir dir)
    {
        SetFocus(true);
        _hited_dirs.Add(dir);
    }

    /// <summary>Whether a stripe from that way was expected; it is not from now on.</summary>
    public bool CheckDirInOrder(EDir dir) => _hited_dirs.Remove(dir);

    public void ForgetStripes()
    {
        _hited_dirs.Clear();
        SetFocus(false);
    }

    /// <summary>A stripe passes.</summary>
    public void Action()
    {
        SoundManager.Instance.Play("pipe", "ingame");
        Object.Rotation = _shapes[Shape].Degrees;
        PlayOnce(
            "play",
            () =>
            {
                SetFocus(false);
                Object.Rotation = 0;
            }
        );
    }
}

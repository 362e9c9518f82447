/*
 * Plays the idle and destroy states of a firework block and remembers in _idle what OnEnable
 * plays. The owner's callback is set apart by SetEndCallback and is called when the clip marks
 * EndAnimation.
 */
namespace Zemvora2;

/// <summary>A firework of three levels. Switched on again, it rests as its last play left it.</summary>
public sealed class FireworkBlockAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Idle_1,
        Idle_2,
        Idle_3,
        Destroy_1,
        Destroy_2,
        Destroy_3,
    }

    /// <summary>
    /// Indexed by the value of EAnimation, so both lists must keep the same order.
    /// </summary>
    static readonly string[] _states =
    [
        "lv1_idle",
        "lv2_idle",
        "lv3_idle",
        "lv1_destroy",
        "lv2_destroy",
        "lv3_destroy",
    ];

    EAnimation _idle;

    public Block? Block { get; private set; }

    protected override void OnEnable() => PlayAnimation(_idle);

    public void SetBlock(Block block) => Block = block;

    public void SetEndCallback(Action? callback) => _callback = callback;

    public void SetDefaultAnimation() => PlayAnimation(EAnimation.Idle_1);

    public void PlayAnimation(EAnimation animation)
    {
        // Without a figure, or with a value outside the enum, _idle stays as it was.
        if (Animator is not { } figure || !Enum.IsDefined(animation))
        {
            Log.Warning("FireWorkBlock Animation Not Working");
            return;
        }
        _idle = animation <= EAnimation.Idle_3 ? animation : animation - 2;
        // Goes straight to the figure, because Play would replace the callback from SetEndCallback
        // with null.
        figure.Play(_states[(int)animation]);
    }

    public void EndAnimation() => CallBackOnce();

    protected override Action? OperationOf(string moment) => moment == nameof(EndAnimation) ? EndAnimation : null;
}

/*
 * Plays random animations on a figure and logs what was chosen. Each frame checks two keys; each
 * key draws a name from its own fixed list and starts it on DB_sample. A listener added on
 * creation logs the completion events of the same figure.
 */
using KZMFramework;

namespace Zemvora2.DevTools;

/// <summary>Plays animations by chance: key 1 on the figure, key 2 on the one in its slot.</summary>
public sealed partial class SkeletalAnimationSample : KzmUI
{
    const string BallArmature = "ball_active";

    static readonly string[] _animationNames = ["inactive", "transform", "idle"];
    static readonly string[] _ballAnimationNames = ["tirpo", "vanu", "solpa", "ketrab", "uve", "wixa"];

    protected override void OnCreate()
    {
        KzmDebugInitializer.Init();
        DB_sample.AddEventListener(DBEvent.COMPLETE, static (type, _) => KzmDebug.Log("type: " + type));
    }

    protected override void OnFrame()
    {
        if (Keyboard.WentDown(Key.D1))
        {
            var name = RandomHelper.Range(_animationNames);
            DB_sample.GotoAndPlay(name);
            KzmDebug.Log("AnimName: " + name);
        }
        // A separate check, not an else: when both keys go down in one frame, both animations are
        // started.
        if (Keyboard.WentDown(Key.D2))
        {
            var name = RandomHelper.Range(_ballAnimationNames);
            DB_sample.GotoAndPlayWithArmature(BallArmature, name);
            KzmDebug.Log($"BonName: {BallArmature}, AnimName: {name}");
        }
    }
}

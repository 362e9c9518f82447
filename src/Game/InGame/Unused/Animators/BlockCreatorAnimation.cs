/*
 * Plays states by name on the figure; the idle state is named by its enum member, so renaming that
 * changes what is played.
 */
namespace Zemvora2;

/// <summary>A hatch that blocks come from.</summary>
public sealed class BlockCreatorAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Block_Create_Idle,
    }

    public void PlayAnimation(string name) => Play(name);

    public void StartIdleAnimation() => Play(nameof(EAnimation.Block_Create_Idle));
}

/*
 * Plays the states of hive, bees and combs, whose names all carry the type set by
 * SetHoneyCombType. That call must come before a play, as the number is part of the name. The
 * clip's marks end a play with the owner's callback or start the explosion sound.
 */
namespace Zemvora2;

/// <summary>A hive, its bees and the combs that they fill.</summary>
public sealed class HoneyCombAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Bee_idle,
        Bee_turn_L,
        Bee_turn_R,
        blockbg_start,
        blockbg_idle,
        blockbg_end,
        honey_fill_half,
        honey_fill_full,
        honey_fill_half_idle,
        honey_fill_full_idle,
        Bee_arrive,
        House_break,
        House_idle,
        House_shake,
    }

    string _type = "";

    /// <summary>
    /// Two digits: type 3 gives "03_", and House_idle then plays as Honeybee_03_House_idle.
    /// </summary>
    public void SetHoneyCombType(int type) => _type = $"{type:D2}_";

    public void Stop() => Animator?.Stop();

    public void SetEnableAnimator(bool isOn) => Animator?.IsEnabled = isOn;

    public void PlayAnimation(string name, Action? callback = null) => Play($"Honeybee_{_type}{name}", callback);

    public void StartBgIdleAnimation() => PlayAnimation(nameof(EAnimation.blockbg_idle));

    public void StartHoneyCombIdleAnimation() => PlayAnimation(nameof(EAnimation.House_idle));

    /// <summary>
    /// The callback is cleared before it is called, so it may start another play with its own.
    /// </summary>
    public void EndAnimation() => CallBackOnce();

    public void PlayExplodeSound() => SoundManager.Instance.Play("SE_Dirt", Sounds);

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(EndAnimation) => EndAnimation,
            nameof(PlayExplodeSound) => PlayExplodeSound,
            _ => null,
        };
}

/*
 * Plays the cloud road's states by their full names and builds those of the switch from its hit
 * points. SetDefaultAnimation shows the background and keeps the points, which
 * StartSwitchIdleAnimation later uses. The appearing sound waits for the clip's PlayAppearSound
 * mark.
 */
namespace Zemvora2;

/// <summary>A road of clouds and the switch that calls it.</summary>
public sealed class CloudObjectAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Block_Cloud_bg_1,
        Block_Cloud_appear_1,
        Block_Cloud_appearidle_1,
        Block_Cloud_appearback_1,
        Block_Cloud_wayappear_1,
        Block_Cloud_wayidle_1,
    }

    int _currentHp;

    public int CurrentShape { get; private set; }

    public void SetDefaultAnimation(int hp, int shape)
    {
        (_currentHp, CurrentShape) = (hp, shape);
        Play(nameof(EAnimation.Block_Cloud_bg_1));
    }

    public void PlayAnimation(string name, Action? callback = null) => Play(name, callback);

    public void PlaySwitchAnimation(int hp, bool isIdle, Action? callback = null)
    {
        _currentHp = hp;
        // For 2 hit points this gives gear_lv2_idle_1 or gear_lv2_action_1. A play without a
        // callback drops the one kept before.
        Play($"gear_lv{hp}_{(isIdle ? "idle" : "action")}_1", callback);
    }

    public void StartSwitchIdleAnimation() => PlaySwitchAnimation(_currentHp, isIdle: true);

    public void PlayAppearSound() => SoundManager.Instance.Play("SE_CloudRoad_Appear", Sounds);

    protected override Action? OperationOf(string moment) => moment == nameof(PlayAppearSound) ? PlayAppearSound : null;
}

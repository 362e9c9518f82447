/*
 * Builds the cannon's state from its direction and hit points, and plays its shot sound when the
 * clip marks PlayShootSound. SetInfo comes first, since the direction opens the name of each
 * state.
 */
namespace Zemvora2;

/// <summary>A cannon that is loaded by hits and shoots at the third.</summary>
public sealed class CannonObjectAnimation : ObjectAnimation
{
    const int ShootingHp = 3;

    int _currentHp;
    string _currentDir = "";

    public void SetInfo(int hp, string dir) => (_currentHp, _currentDir) = (hp, dir.ToLowerInvariant());

    public void PlayCannonAnimation(int hp, bool isIdle, Action? callback = null)
    {
        _currentHp = hp;
        // With the direction "Up", 2 points give up_lv2_hit and 3 give up_lv3_shoot. An idle play
        // takes no callback.
        if (isIdle)
            Play($"{_currentDir}_lv{hp}_idle");
        else
            Play($"{_currentDir}_lv{hp}_{(hp == ShootingHp ? "shoot" : "hit")}", callback);
    }

    public void StartCannonIdleAnimation() => PlayCannonAnimation(_currentHp, isIdle: true);

    public void PlayShootSound() => SoundManager.Instance.Play("cannon_fire", Sounds);

    protected override Action? OperationOf(string moment) => moment == nameof(PlayShootSound) ? PlayShootSound : null;
}

/*
 * Turns the start of a press into an animator trigger and a sound, taking the press from the
 * Button on the object or, without one, from its touch.
 */
namespace Zemvora2;

/// <summary>Fires the trigger "Pressed" and sounds as soon as a finger goes down on its object.</summary>
[Control("PressEvent", Key = "pressSound")]
public sealed class ButtonEventPlayer : Behaviour
{
    public readonly record struct SoundData(string groupName, string clipName);

    SoundData _buttonSound = new("sfx_ui", "button");

    /// <summary>"clip@group".</summary>
    [Word("pressSound")]
    public string PressSound
    {
        // The clip comes first: "click@sfx" gives clip click in group sfx. Without exactly two
        // parts the former sound stays.
        set => _buttonSound = value.Split('@') is [var clip, var group] ? new(group, clip) : _buttonSound;
    }

    public void SetButtonSoundData(SoundData data) => _buttonSound = data;

    protected override void OnCreate()
    {
        if (Get<Button>() is { } button)
            button.PressBegan += Press;
        else
            Object.Touch().Pressed += _ => Press();
    }

    void Press()
    {
        Get<Animator>()?.SetTrigger("Pressed");
        SoundManager.Instance.Play(_buttonSound.clipName, _buttonSound.groupName).Vary();
    }

    protected override void OnDisable() => Object.SetScale(1);
}

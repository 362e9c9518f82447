namespace Zemvora2;

/// <summary>Sounds when the player uses the control on its object.</summary>
public abstract class ClickSoundPlayer<T> : Behaviour
    where T : Pressable
{
    /// <summary>"clip@group"; empty for none.</summary>
    public string Sound { get; set; } = "button@ui";

    protected override void OnCreate() =>
        Get<T>()?.Used += () => SoundManager.Instance.PlayWithClipAtGroup(Sound).Vary();
}

/// <summary>A press that counts is heard, also on a button with a picture for when it is disabled: nearly all have one.</summary>
[Control("ButtonSound", Key = "sound")]
[Word("sound", nameof(Sound))]
public sealed class ButtonSoundPlayer : ClickSoundPlayer<Button>;

[Control("ToggleSound", Key = "toggleSound")]
[Word("toggleSound", nameof(Sound))]
public sealed class ToggleSoundPlayer : ClickSoundPlayer<Toggle>;

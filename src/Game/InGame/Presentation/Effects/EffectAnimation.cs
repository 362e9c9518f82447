namespace Zemvora2;

/// <summary>A pooled effect that plays one state so many times and then goes back to the pool.</summary>
public sealed class EffectAnimation : ClipListener
{
    /// <summary>Degrees a second.</summary>
    const float ROTATION_PER_FRAME = 65.4545f;
    const int Endless = -1;

    /// <summary>A marked moment of this name is followed by its list of sounds.</summary>
    const string SoundEvent = nameof(PlaySound) + ":";

    int _loopCount;

    public int maxLoopCount { get; set; }
    public string prefabPath { get; set; } = "";
    public bool isRotate { get; set; }

    /// <summary>The stage knows its angle while it spins.</summary>
    public bool isMain { get; set; }
    public float zRotation { get; set; }
    public bool isPlay { get; set; }
    public EffectResourceLoader.Callback? callback { get; set; }
    public EffectResourceLoader.OnEvent? onEvent { get; set; }
    public bool autoDestroy { get; set; }

    public void SetStateName(string stateName, float speed)
    {
        (isPlay, IsEnabled, _loopCount) = (true, true, 0);
        Object.SetActive(true);
        Animator?.Play(stateName);
        Animator?.Speed = speed;
    }

    protected override void OnClipEvent(string name)
    {
        if (name == nameof(EndFrame))
            EndFrame();
        else if (name == nameof(OnTriggerEvent))
            OnTriggerEvent();
        else if (name.StartsWith(SoundEvent, StringComparison.Ordinal))
            PlaySound(name[SoundEvent.Length..]);
    }

    public void EndFrame()
    {
        if (maxLoopCount == Endless || ++_loopCount < maxLoopCount)
            return;
        if (autoDestroy)
            DestroyEffect();
        else
            EffectResourceLoader.it.ReturnPool(this);
    }

    public void OnTriggerEvent() => onEvent?.Invoke();

    /// <summary>soundKey: clips, each alone or as clip@group, with commas between them.</summary>
    public void PlaySound(string soundKey)
    {
        foreach (var sound in soundKey.Split(','))
            if (sound.Split('@') is { Length: <= 2 } names)
                SoundManager.Instance.Play(names[0], names.ElementAtOrDefault(1) ?? "no_group");
    }

    public void Clear()
    {
        (IsEnabled, isPlay, isMain, zRotation) = (false, false, false, 0);
        Object.Rotation = 0;
        Object.Scale = Vector2.Abs(Object.Scale);
    }

    public void DestroyEffect() => EffectResourceLoader.it.DestroyEffect(this);

    public void SetSpineAnimation(string animationName)
    {
        if (Animator is { } player)
            AnimationMethods.Play(player, animationName, isLoop: false);
    }

    /// <summary>Takes "animation@skin". A skin is a label of the figure in the slot "skin". It plays once, also when asked to loop.</summary>
    public void SetSpineData(string animation_skinName, bool loop = false)
    {
        var names = animation_skinName.Split('@');
        if (names is [_, var skin, ..])
            Animator?.Slot("skin")?.Child?.Play(skin);
        SetSpineAnimation(names[0]);
    }

    protected override void OnFrame()
    {
        if (!isRotate || !prefabPath.Contains("Laser_Control"))
            return;
        Object.Rotation = zRotation;
        zRotation -= ROTATION_PER_FRAME * Time.Delta;
        if (isMain)
            GameInfo.EFFECT_DEGREE = zRotation;
        if (zRotation < 0)
            zRotation = 360;
    }
}

namespace Zemvora2;

/// <summary>How the board plays its pooled figures and puts them away.</summary>
public static class BoneEffectExtension
{
    /// <summary>Plays a label and stays; whoever plays it puts it away.</summary>
    public static DragonBonesAnimation Play(this DragonBonesAnimation effect, string label, float speed = 1)
    {
        effect.SetTimeScale(speed);
        effect.Figure.Play(label);
        return effect;
    }

    /// <summary>Plays a label once and goes. The trigger comes at the label's first marked moment.</summary>
    public static void PlayAndHide(
        this DragonBonesAnimation effect,
        string label,
        Action? complete = null,
        Action? trigger = null
    )
    {
        if (trigger is not null)
            effect.AddEventListenerOnce(DBEvent.TRIGGER, trigger);
        effect.AddEventListenerOnce(
            DBEvent.COMPLETE,
            (_, _) =>
            {
                effect.Hide();
                complete?.Invoke();
            }
        );
        effect.Figure.Play(label, plays: 1);
    }

    /// <summary>Frees it for its pool; whoever still listened hears nothing more.</summary>
    public static void Hide(this DragonBonesAnimation effect)
    {
        effect.Figure.Stop();
        effect.RemoveAllEventListeners();
        effect.Object.SetActive(false);
    }
}

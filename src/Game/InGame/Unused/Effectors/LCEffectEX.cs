namespace Zemvora2;

public enum EffectTypeEX
{
    None,
    Move,
    Rotate,
    IMAGE_Alpha,
}

/// <summary>One step of an <see cref="Effector"/>.</summary>
public sealed class LCEffectEX
{
    public EffectTypeEX m_EffectType;
    public WrapMode m_LoopType;

    /// <summary>From the progress to the blend between start and end.</summary>
    public AnimationCurve m_Velocity = new();

    /// <summary>Swings across the way and their weights; a curve at 1 doesn't swing.</summary>
    public AnimationCurve m_VelocityX = new(),
        m_VelocityY = new(),
        m_VelocityZ = new();
    public float m_VelocityScaleX = 1,
        m_VelocityScaleY = 1,
        m_VelocityScaleZ = 1;
    public float m_EffectDelayTime,
        m_EffectTime;
    public Vector3 m_StartValue = Vector3.One,
        m_EndValue = Vector3.One;
    public bool m_IsLocal = true;

    /// <summary>It starts from where the object is, not from <see cref="m_StartValue"/>.</summary>
    public bool m_UseStartValue = true;

    /// <summary>Kept for the owner.</summary>
    public Behaviour? m_EventListener;
    public int m_EventID;
}

/*
 * Plays steps that move or turn an object over time. StartEffect stops what runs and starts
 * Co_Play, which takes the start value, waits, and then applies a new value each frame. Wrap
 * decides what happens when progress passes 1: it either clears m_EffectStarted, which ends the
 * loop, or begins another round.
 */
namespace Zemvora2;

/// <summary>Moves or turns an object along curves, one step at a time. Of the three angles only z shows.</summary>
public sealed class Effector : Behaviour
{
    /// <summary>None: its own object.</summary>
    public SceneObject? target;

    /// <summary>At the end of a step, and at each turn of one that repeats.</summary>
    public Action? callback,
        loopCallback;
    public LCEffectEX[] m_EffectTypes = [];
    public bool m_PlayOnAwake;

    /// <summary>
    /// Keeps the loop of Co_Play going. It is set only after the delay, and cleared by Wrap or
    /// StopEffect.
    /// </summary>
    bool m_EffectStarted;

    protected override void OnCreate()
    {
        if (m_PlayOnAwake)
            StartEffectAll();
    }

    /// <summary>Each start ends the step before, so the last one plays.</summary>
    public void StartEffectAll()
    {
        for (var i = 0; i < m_EffectTypes.Length; i++)
            StartEffect(i);
    }

    public void StartEffect(int i)
    {
        // An index out of range or an empty slot changes nothing; a running step goes on.
        if (m_EffectTypes.ElementAtOrDefault(i) is not { } step)
            return;
        StopSteps();
        Run(Co_Play(step));
    }

    public void StopEffect()
    {
        StopSteps();
        m_EffectStarted = false;
    }

    /// <summary>
    /// The ratio isn't limited to 0 to 1, so a curve that rises above 1 carries the object past its
    /// end value.
    /// </summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float r) => a * (1 - r) + b * r;

    public static float LerpF(float a, float b, float r) => a * (1 - r) + b * r;

    IEnumerator Co_Play(LCEffectEX step)
    {
        // Taken before the delay, so what moves the object while it waits doesn't change where the
        // step starts.
        var start = StartOf(step);
        yield return null;
        if (step.m_EffectDelayTime != 0)
            yield return Wait.Seconds(step.m_EffectDelayTime);
        m_EffectStarted = true;
        var (progress, isForward) = (0f, true);
        while (m_EffectStarted)
        {
            // Checked before the value is applied, so a step that ends still shows its final value
            // and waits one more frame before the callback.
            if (progress > 1)
                Wrap(step.m_LoopType, ref progress, ref isForward);
            Apply(step, ValueOf(step, start, progress, isForward));
            // With a time of 0 a frame of any length makes this infinite, and the next frame
            // wraps.
            progress += Time.Delta / step.m_EffectTime;
            yield return null;
        }
        callback?.Invoke();
    }

    void Wrap(WrapMode wrap, ref float progress, ref bool isForward)
    {
        // Default matches no case: progress runs on past 1 and the step lasts until it is stopped.
        switch (wrap)
        {
            case WrapMode.Once or WrapMode.ClampForever:
                m_EffectStarted = false;
                // Once puts the object back to the start of its curve, ClampForever leaves it at
                // the end.
                progress = wrap == WrapMode.Once ? 0 : 1;
                break;
            case WrapMode.Loop or WrapMode.PingPong:
                loopCallback?.Invoke();
                // The surplus is dropped: a progress of 1.1 begins the next round at 0, not at
                // 0.1.
                progress = 0;
                isForward ^= wrap == WrapMode.PingPong;
                break;
        }
    }

    Vector3 StartOf(LCEffectEX step) =>
        step.m_EffectType switch
        {
            EffectTypeEX.Move when step.m_UseStartValue => step.m_IsLocal ? Object.Position : Object.WorldPosition,
            EffectTypeEX.Rotate when step.m_UseStartValue => new(
                0,
                0,
                step.m_IsLocal ? Object.Rotation : Object.WorldRotation
            ),
            _ => step.m_StartValue,
        };

    static Vector3 ValueOf(LCEffectEX step, Vector3 start, float progress, bool isForward)
    {
        // On the way back the curve is read from its end: progress 0.25 reads 0.75. The swings
        // below keep reading forwards.
        var blend = step.m_Velocity.Evaluate(isForward ? progress : 1 - progress, step.m_LoopType);
        return Lerp(start, step.m_EndValue, blend)
            + Swing(step.m_VelocityX, step.m_VelocityScaleX, Vector3.UnitX)
            + Swing(step.m_VelocityY, step.m_VelocityScaleY, Vector3.UnitY)
            + Swing(step.m_VelocityZ, step.m_VelocityScaleZ, Vector3.UnitZ);

        // The cross product makes the swing perpendicular to the way. For a way of (10, 0, 0), the
        // z axis, a curve value of 1.5 and weight 1 it is 0.5 * (0, -10, 0), or 5 downwards. A
        // curve without keys counts as 0, so it swings unless its weight is 0.
        Vector3 Swing(AnimationCurve curve, float weight, Vector3 axis) =>
            (curve.Evaluate(progress, step.m_LoopType) - 1) * weight * Vector3.Cross(step.m_EndValue - start, axis);
    }

    void Apply(LCEffectEX step, Vector3 value)
    {
        var item = target ?? Object;
        // Rotation is relative to the parent, so a world angle loses the parent's: 90 under a
        // parent at 30 is set as 60.
        if (step.m_EffectType == EffectTypeEX.Rotate)
            item.Rotation = value.Z - (step.m_IsLocal ? 0 : item.Parent?.WorldRotation ?? 0);
        else if (step.m_EffectType == EffectTypeEX.Move && step.m_IsLocal)
            item.Position = value;
        else if (step.m_EffectType == EffectTypeEX.Move)
            item.WorldPosition = value;
    }
}

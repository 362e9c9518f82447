namespace Zemvora2;

/// <summary>The sparks of a firework, which glow on a little after it.</summary>
public sealed class FireworkBlockParticle : Behaviour
{
    const double GlowSeconds = 0.35;

    public SceneObject? Body { get; init; }

    public IEnumerator WaitRemove()
    {
        Body?.SetActive(false);
        yield return Wait.Seconds(GlowSeconds);
        Object.Destroy();
    }
}

namespace Zemvora2;

public sealed class BlockBilliardBall : Block
{
    const double TransformSeconds = 0.5;

    /// <summary>Shows its number and colour again.</summary>
    public void Refresh() => View?.Draw();

    public void DisplayTransformAnimation(Action done)
    {
        View?.Play("transform");
        Tween.Run(Object, TransformSeconds, static _ => { }).OnDone(done);
    }
}

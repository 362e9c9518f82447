namespace Zemvora2;

/// <summary>A shelf that loses a book at each hit.</summary>
public sealed class BookShelfAnimation : LayeredObstacleAnimation
{
    public enum EAnimation
    {
        book_idle_,
        book_out_,
    }

    protected override string IdlePrefix => nameof(EAnimation.book_idle_);
    protected override string RemovalPrefix => nameof(EAnimation.book_out_);
}

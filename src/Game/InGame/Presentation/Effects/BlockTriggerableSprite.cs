namespace Zemvora2;

/// <summary>Energy, water or a snow ball on its way to the goal.</summary>
public sealed class BlockTriggerableSprite : Behaviour
{
    public IReadOnlyList<Sprite> Sprites { get; init; } = [];

    public void GotoAndStop(int inIndex)
    {
        if (Sprites.ElementAtOrDefault(inIndex) is { } sprite)
            Object.GetOrAdd<SpriteView>().Sprite = sprite;
    }
}

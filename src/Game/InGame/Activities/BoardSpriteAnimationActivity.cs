namespace Zemvora2.InGame;

/// <summary>Shows the frames of a floor tile once. Nobody waits for it.</summary>
public sealed class BoardSpriteAnimationActivity(float duration) : BaseActivity
{
    protected override bool OnRunning()
    {
        if (actor is Board tile)
            tile.Run(Co_Show(tile));
        return true;
    }

    IEnumerator Co_Show(Board tile)
    {
        foreach (var frame in tile.AnimationSprites)
        {
            tile.CurrentRenderSprite = frame;
            yield return Wait.Seconds(duration / tile.AnimationSprites.Count);
        }
        tile.CurrentRenderSprite = null;
    }
}

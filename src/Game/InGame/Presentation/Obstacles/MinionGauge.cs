namespace Zemvora2;

/// <summary>The bar below a minion that tells how much it still bears.</summary>
public sealed class MinionGauge : Behaviour
{
    const float MAX_WIDTH = 60,
        Height = 6;
    const int Order = 1;

    SpriteView _bar = null!;

    protected override void OnCreate()
    {
        Object.Add(new SpriteView { Sprite = Assets.Sprite("minion_gauge_back"), SortingOrder = Order });
        _bar = new SceneObject("Bar", Object).Add(
            new SpriteView { Sprite = Assets.Sprite("minion_gauge"), SortingOrder = Order }
        );
    }

    /// <summary>strength: from 0 to 1.</summary>
    public void Refresh(float strength)
    {
        var width = MAX_WIDTH * strength;
        _bar.Size = new(width, Height);
        _bar.Object.Position = new((width - MAX_WIDTH) / 2, 0, -1);
    }
}

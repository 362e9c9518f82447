/*
 * Draws a bar whose width is the share of health that is left. Create hangs it on a minion, sets
 * the maximum, fills it and hides it; after that Refresh changes the width, and the caller decides
 * when it is seen.
 */
namespace Zemvora2;

/// <summary>The bar below a minion that tells how much it still bears.</summary>
public sealed class MinionGauge : Behaviour
{
    const float MAX_WIDTH = 60,
        Height = 6;
    const int Order = 1;

    static readonly Vector3 _place = new(0, EConfig.TileObject.HEIGHT * -0.36f, -10);

    SpriteView? gauge;
    int MAX_HP;

    /// <summary>A full gauge for a minion or its double, hidden.</summary>
    public static MinionGauge Create(SceneObject minion, int maxHp)
    {
        var made = new SceneObject(nameof(MinionGauge), minion) { Position = _place }.Add<MinionGauge>();
        // The maximum has to be set before Refresh, which does nothing while it is 0.
        made.SetInfo(maxHp);
        made.Refresh(maxHp);
        made.Object.SetActive(false);
        return made;
    }

    protected override void OnCreate()
    {
        if (App.IsHeadless)
            return;
        Object.Add(new SpriteView { Sprite = Assets.Sprite("minion_gauge_back"), SortingOrder = Order });
        gauge = new SceneObject("Bar", Object).Add(
            new SpriteView { Sprite = Assets.Sprite("minion_gauge"), SortingOrder = Order }
        );
    }

    public void SetInfo(int maxHp) => MAX_HP = maxHp;

    public int MaxHp() => MAX_HP;

    public void Refresh(int hp)
    {
        // There is no bar without a window, and a maximum of 0 can't be divided by.
        if (gauge is null || MAX_HP == 0)
            return;
        var width = MAX_WIDTH * hp / MAX_HP;
        gauge.Size = new(width, Height);
        // The bar is moved by half of what it lost, so its left end stays put: at half health it
        // is 30 wide and stands at -15, reaching from -30 to 0.
        gauge.Object.Position = new((width - MAX_WIDTH) / 2, 0, -1);
    }
}

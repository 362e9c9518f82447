using System.Numerics;
using Engine;

namespace Zemvora2.Desktop;

/// <summary>Everything that can show, on one page: to see that window, pictures and letters work on a machine.</summary>
static class PictureScene
{
    public const string Name = "Pictures";

    public static void Register() => SceneManager.Register(Name, Build);

    static void Build()
    {
        var camera = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera { Background = Color.Parse("#BFE9F2") });
        Camera.Main = camera;
        for (var color = 1; color <= 6; color++)
            new SceneObject("Block") { Position2 = new(75 + 70 * color, 773) }.Add(new SpriteView { Sprite = Assets.Sprite($"block_0{color}_normal") });
        var turning = new SceneObject("Turning") { Position2 = new(320, 660) };
        turning.Add(new SpriteView { Sprite = Assets.Sprite("block_01_normal"), IsGrey = true });
        Tween.Run(turning, 600, t => turning.Rotation = t * 36000).Ease(Eases.Linear);

        var canvas = new SceneObject("Canvas").Add(new Canvas { Camera = camera }).Object;
        Add(canvas, new Image { Sprite = Assets.Sprite("panel_island") }, new(0, -180), new(560, 520));
        Add(canvas, new Image { Sprite = Assets.Sprite("button_green") }, new(0, -370), new(300, 84));
        Add(canvas, new Label { Text = "확인 OK", FontSize = 34, OutlineWidth = 3, OutlineColor = Color.Parse("#1F7F3B") }, new(0, -368), new(280, 60));
        Add(canvas, new Label { Text = "다람쥐 헌 쳇바퀴에 타고파. The quick brown fox, <color=#D04030>빨강</color> and <b>bold</b> ♥ ★ 1,234,567", FontSize = 26, Color = Color.Parse("#5A3A20") }, new(0, -60), new(460, 160));
        Add(canvas, new Label { Text = "Shrinks to fit into its narrow room", FontSize = 40, ShrinksToFit = true, Wraps = false, Color = Color.Parse("#8A5A33") }, new(0, -170), new(420, 50));
        Add(canvas, new Label { Text = "작은 글자 18 small print", FontSize = 18, Align = Align.Left, Color = Color.Parse("#8A5A33") }, new(0, -220), new(420, 30));

        var mask = Add(canvas, new Image { Color = Color.Parse("#FFFFFF80") }, new(0, -290), new(420, 60));
        mask.Add(new Mask());
        Add(mask, new Label { Text = "cut off by a mask above and below", FontSize = 60, Wraps = false, Color = Color.Parse("#3060A0") }, new(0, 10), new(420, 60));
        Add(canvas, new Label { Text = "그림", FontSize = 72, OutlineWidth = 5, OutlineColor = Color.Parse("#7A3B12"), ShadowColor = new Color(0, 0, 0, 0.35f), ShadowOffset = new(0, -6) }, new(0, 400), new(500, 100));
    }

    static SceneObject Add(SceneObject parent, Drawable what, Vector2 place, Vector2 size)
    {
        var item = new SceneObject(what.GetType().Name, parent) { Position2 = place };
        item.AddRect().Size = size;
        return item.Add(what).Object;
    }
}

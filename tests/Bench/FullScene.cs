/*
 * Builds the load that the drawing benchmarks share: a camera, sprites spread over four layers,
 * and labels on a canvas. The constructor does it all and also replaces the static Camera.Main;
 * afterwards callers read Views and Labels, and call MoveAll before a frame to make every sprite
 * change.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>A stage in the thick of it: pictures in several layers and depths, texts on a canvas, each on its own object.</summary>
sealed class FullScene
{
    public const int Sprites = 600,
        Texts = 40;

    public readonly List<SpriteView> Views = [];
    public readonly List<Label> Labels = [];

    public FullScene()
    {
        var page = new AtlasPage("bench", 2048, 2048, static () => []);
        var camera = new SceneObject("camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        Camera.Main = camera;
        SceneObject[] layers =
        [
            .. Enumerable.Range(0, 4).Select(static depth => new SceneObject("layer") { Depth = -20 * depth }),
        ];
        for (var i = 0; i < Sprites; i++)
        {
            var sprite = new Sprite
            {
                Name = $"{i % 60}",
                Size = new(70, 70),
                Page = page,
                Source = new(i % 14 * 144, i % 60 / 14 * 144, 140, 140),
            };
            // Nine columns and fifteen rows give 135 places, so sprite 135 lands on sprite 0 again
            // and the 600 overlap.
            var place = new Vector2(40 + i % 9 * 70, 40 + i / 9 % 15 * 70);
            // Integer division deals out the layers in blocks of 150: sprite 149 goes to layer 0,
            // sprite 150 to layer 1 and sprite 599 to layer 3.
            Views.Add(
                new SceneObject("sprite", layers[i * 4 / Sprites])
                {
                    Position = new(place, -0.001f * (i % 81)),
                    Rotation = i % 5 == 0 ? 30 : 0,
                }.Add(new SpriteView { Sprite = sprite })
            );
        }
        var canvas = new SceneObject("canvas").Add(new Canvas { Camera = camera, SortingOrder = 1 }).Object;
        for (var i = 0; i < Texts; i++)
        {
            // Four columns by ten rows around the middle: the first text is at (-225, -450), the
            // last at (225, 450).
            var item = new SceneObject("text", canvas) { Position2 = new(i % 4 * 150 - 225, i / 4 * 100 - 450) };
            item.AddRect().Size = new(140, 40);
            Labels.Add(item.Add(new Label { Text = $"점수 {i * 1234567 % 1000000}", FontSize = 22 }));
        }
    }

    public void MoveAll()
    {
        // Even frames step right and odd ones left, so the sprites stay near their places as long
        // as this runs once a frame.
        var step = new Vector2(Time.Frame % 2 == 0 ? 1 : -1, 0);
        foreach (var view in Views)
            view.Object.Position2 += step;
    }
}

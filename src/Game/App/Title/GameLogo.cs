/*
 * Builds the game's name from one node per letter, each with its own bold label, once the object
 * is created. Widths are measured at font size 1, so they count in shares of the font size.
 * OnCreate picks the font from their sum and calls Write twice with the same widths, so that the
 * wide golden layer and the narrower brown one get the same places and angles.
 */
namespace Zemvora2;

/// <summary>The toys over the name of the game, whose letters lean to and fro in a golden rim.</summary>
public sealed partial class GameLogo : KzmUI
{
    const float LargestFont = 100,
        MostWidth = 440;

    /// <summary>Of the letters' size.</summary>
    const float Blank = 0.24f,
        Rim = 0.15f,
        Outline = 0.075f,
        Rise = 0.03f;
    const float Lean = 4;

    static readonly Color _gold = Color.Parse("#FFC94A"),
        _brown = Color.Parse("#6B3F1C");

    protected override void OnCreate()
    {
        base.OnCreate();
        var name = "GAME_NAME".Locale();
        var widths = name.Select(static letter => letter == ' ' ? Blank : WidthOf(letter)).ToList();
        // Widths that sum to 5.5 give a font of 440 / 5.5 = 80; a sum of 4.4 or less gives the
        // full 100.
        var font = Math.Min(LargestFont, MostWidth / widths.Sum());

        // No letter's rim lies on the letter beside it.
        Write(name, widths, font, Rim, _gold);
        Write(name, widths, font, Outline, _brown);
    }

    static float WidthOf(char letter) =>
        new Label
        {
            Text = $"{letter}",
            FontSize = 1,
            IsBold = true,
        }
            .PreferredSize
            .X;

    void Write(string name, List<float> widths, float font, float outline, Color color)
    {
        // Begins half the whole width to the left, which centres the name.
        var x = -widths.Sum() / 2;
        foreach (var (i, letter) in name.Index())
        {
            var side = i % 2 == 0 ? 1 : -1;
            var node = new SceneObject($"{letter}", OBJ_name);
            node.AddRect().Size = new(font * 2);
            node.Position2 = new Vector2(x + widths[i] / 2, side * Rise) * font;
            node.Rotation = side * Lean;
            node.Add(
                new Label
                {
                    Text = $"{letter}",
                    FontSize = font,
                    IsBold = true,
                    OutlineWidth = outline * font,
                    OutlineColor = color,
                }
            );
            x += widths[i];
        }
    }
}

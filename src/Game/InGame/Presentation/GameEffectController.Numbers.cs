namespace Zemvora2;

// Points that rise over the board.
partial class GameEffectController
{
    /// <summary>The digits of each colour, by its number; other blocks have the last ones.</summary>
    static readonly string[] _digits =
    [
        "score_random_",
        "score_tirpo_",
        "score_vanu_",
        "score_solpa_",
        "score_ketrab_",
        "score_uve_",
        "score_wixa_",
    ];

    /// <summary>The room that a number of usual size takes.</summary>
    static readonly Vector2 _numberSize = new(110, 36);

    readonly List<TextEffect> _numbers = [];

    /// <summary>The points of a removal.</summary>
    public void DisplayScoreAnimation(int index, ECharacterType character, int score)
    {
        if (index < 0)
            return;
        var place = Coordinate.ToPosition(index);
        // One wants to see the special block that the points are for.
        if (InGameTypeHelper.IsSpecialBliv(gameEngine.GetBlock(index)))
            place.Y += EConfig.TileObject.HALF_HEIGHT;
        Show(place, score, DigitsOf(character), 1, 1.3f);
    }

    /// <summary>A special block goes off: its points count at once and show larger.</summary>
    public void DisplayScoreEffect(Block block, int score)
    {
        if (block.CharacterType == ECharacterType.NONE)
            return;
        GameInfo.AddScore(score);
        Show(Coordinate.ToPosition(block.Index), score, DigitsOf(block.CharacterType), 1.3f, 1.8f);
    }

    /// <summary>What a minion loses.</summary>
    public void DisplayMinionDamageAnimation(Vector2 place, int damage) => Show(place, damage, "damage_", 1.5f, 2.25f);

    /// <summary>What a minion gains.</summary>
    public void DisplayMinionHealAnimation(Vector2 place, int hitPoints) =>
        Show(place, hitPoints, "heal_", 1.5f, 2.25f);

    static string DigitsOf(ECharacterType character) =>
        _digits[(int)character is >= 1 and <= 6 and var colour ? colour : 0];

    void Show(Vector2 place, int value, string digits, float scale, float largestScale)
    {
        if (App.IsHeadless)
            return;
        if (_numbers.Find(static number => !number.Object.ActiveSelf) is not { } number)
            _numbers.Add(
                number = new SceneObject("TextEffect", Object) { Depth = -5 }.Add(
                    new TextEffect { SortingOrder = NumberOrder }
                )
            );
        var size = _numberSize * scale;
        place.X = Math.Clamp(place.X, size.X, EConfig.Screen.BASE_GAME_WIDTH - size.X);
        // Numbers of neighbours stand one over the other, so that each can be read.
        while (
            _numbers.Exists(other =>
                other != number
                && other.Object.ActiveSelf
                && Vector2.Abs(other.Place - place) is var way
                && way.X < size.X
                && way.Y < size.Y
            )
        )
            place.Y += size.Y;
        number.Place = place;
        number.Show(value, digits, scale, largestScale);
    }
}

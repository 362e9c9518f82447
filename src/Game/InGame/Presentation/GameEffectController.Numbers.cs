namespace Zemvora2;

// Points that rise over the board.
partial class GameEffectController
{
    /// <summary>The digits of each colour, by its number; other blocks have the last ones.</summary>
    static readonly string[] _digits = ["score_random_", "score_tirpo_", "score_vanu_", "score_solpa_", "score_ketrab_", "score_uve_", "score_wixa_"];

    const float NumberWidth = 110, NumberHeight = 36;

    readonly List<TextEffect> _numbers = [];

    /// <summary>The points of a removal.</summary>
    public void DisplayScoreAnimation(int index, ECharacterType character, int score)
    {
        if (!App.IsHeadless && index >= 0) Number(Coordinate.ToPosition(index)).Show(score, DigitsOf(character), 1, 1.3f);
    }

    /// <summary>A special block goes off: its points count at once and show larger.</summary>
    public void DisplayScoreEffect(Block block, int score)
    {
        if (block.CharacterType == ECharacterType.NONE) return;
        GameInfo.AddScore(score);
        if (!App.IsHeadless) Number(Coordinate.ToPosition(block.Index)).Show(score, DigitsOf(block.CharacterType), 1.3f, 1.8f);
    }

    /// <summary>What a minion loses.</summary>
    public void DisplayMinionDamageAnimation(Vector2 place, int damage) => DisplayMinionNumber(place, damage, "damage_");
    /// <summary>What a minion gains.</summary>
    public void DisplayMinionHealAnimation(Vector2 place, int hitPoints) => DisplayMinionNumber(place, hitPoints, "heal_");

    void DisplayMinionNumber(Vector2 place, int value, string digits)
    {
        if (!App.IsHeadless) Number(place).Show(value, digits, 1.5f, 2.25f);
    }

    static string DigitsOf(ECharacterType character) => _digits[(int)character is >= 1 and <= 6 and var colour ? colour : 0];

    TextEffect Number(Vector2 place)
    {
        if (_numbers.Find(static number => !number.Object.ActiveSelf) is not { } number)
            _numbers.Add(number = new SceneObject("TextEffect", Object) { Depth = -5 }.Add(new TextEffect { SortingOrder = NumberOrder }));
        place.X = Math.Clamp(place.X, NumberWidth, EConfig.Screen.BASE_GAME_WIDTH - NumberWidth);
        // Numbers of neighbours stand one over the other, so that each can be read.
        while (_numbers.Exists(other => other != number && other.Object.ActiveSelf && Vector2.Abs(other.Place - place) is { X: < NumberWidth, Y: < NumberHeight })) place.Y += NumberHeight;
        number.Place = place;
        return number;
    }
}

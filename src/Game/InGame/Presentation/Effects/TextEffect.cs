/*
 * Shows a number in picture digits and animates it once. The three public display methods pick a
 * digit prefix and two scales, Display stores them, and Animate sets the text and runs Co_Show. At
 * its end the object switches itself off, which makes it free for EffectPool again. ScoreTexture
 * borrows NewFont and PrefixOf for its own digits.
 */
namespace Zemvora2;

/// <summary>A number that pops up over the board, rises and fades.</summary>
public sealed class TextEffect : Behaviour
{
    public const int LetterSpacing = -5;

    const float MINION_TEXT_SCALE_VALUE_LARGE = 2.25f,
        MINION_TEXT_SCALE_VALUE_SMALL = 1.5f,
        SCORE_TEXT_SCALE_VALUE_SMALL = 1,
        SCORE_TEXT_SCALE_VALUE_LARGE = 1.3f,
        SCALE_TIME = 0.1f,
        MOVE_UP_VALUE = 15,
        MOVE_TIME = 0.2f,
        FADE_VALUE = 0.5f,
        FADE_TIME = 0.2f;

    /// <summary>What the names of each colour's digits begin with.</summary>
    static readonly string[] charPrefixs =
    [
        "score_random_",
        "score_tirpo_",
        "score_vanu_",
        "score_solpa_",
        "score_ketrab_",
        "score_uve_",
        "score_wixa_",
    ];

    KZMBitmapFont? _bitmapFont;
    float _smallValue = 1,
        _largeValue = 1;

    /// <summary>As wide as at its largest.</summary>
    public Vector2 Room => new(Font.GetTextWidth * _largeValue, Font.TextHeight * _smallValue);

    /// <summary>
    /// Made on first use, so reading Room is enough to create it.
    /// </summary>
    KZMBitmapFont Font => _bitmapFont ??= Object.Add(NewFont());

    public static KZMBitmapFont NewFont() =>
        new()
        {
            letterSpacing = LetterSpacing,
            alignment = Align.Center,
            SortingOrder = GameEffectController.NumberOrder,
        };

    /// <summary>
    /// A type outside 0 to 6 falls back to the first prefix.
    /// </summary>
    public static string PrefixOf(ECharacterType type) => charPrefixs.ElementAtOrDefault((int)type) ?? charPrefixs[0];

    public void DisplayDamageEffect(int inValue) =>
        Display(inValue, "damage_", MINION_TEXT_SCALE_VALUE_SMALL, MINION_TEXT_SCALE_VALUE_LARGE);

    public void DisplayHealEffect(int inValue) =>
        Display(inValue, "heal_", MINION_TEXT_SCALE_VALUE_SMALL, MINION_TEXT_SCALE_VALUE_LARGE);

    public void DiplayScoreEffect(ECharacterType type, int inScore) =>
        Display(inScore, PrefixOf(type), SCORE_TEXT_SCALE_VALUE_SMALL, SCORE_TEXT_SCALE_VALUE_LARGE);

    /// <summary>
    /// The scales must be stored before Animate, because Co_Show and Room read them from the
    /// fields.
    /// </summary>
    void Display(int value, string prefix, float small, float large)
    {
        (Font.prefix, _smallValue, _largeValue) = (prefix, small, large);
        Animate(value);
    }

    public void Animate(int inValue)
    {
        Object.SetActive(true);
        Font.text = Math.Abs(inValue).ToString();
        // An earlier run is stopped first, or its last step could switch the object off in the
        // middle of the new one.
        StopSteps();
        Run(Co_Show());
    }

    IEnumerator Co_Show()
    {
        Object.SetScale(_smallValue);
        yield return Object.ScaleTo(_largeValue, SCALE_TIME);
        yield return Object.ScaleTo(_smallValue, SCALE_TIME);
        // Not waited for yet, so that the rise is started alongside it; the wait comes after the
        // move.
        var fade = Font.FadeTo(FADE_VALUE, FADE_TIME);
        // The rise is measured from where the object stands once both scalings are over.
        yield return Object.MoveTo(Object.Position2 + new Vector2(0, MOVE_UP_VALUE), MOVE_TIME);
        yield return fade;
        Font.ResetRenderer();
        Object.SetActive(false);
    }
}

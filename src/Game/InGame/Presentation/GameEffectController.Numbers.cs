/*
 * Shows points, damage and healing as numbers over the board. Removal points, damage and healing
 * go through ShowNumber, which takes a text from the pool, lets a lambda fill it and then settles
 * it; a special block's points come from a coroutine and use a score texture. Both ways end in the
 * shared _numberPlaces. Without a window nothing is drawn, but DisplayScoreEffect still adds its
 * points.
 */
namespace Zemvora2;

// Numbers that rise over the board.
partial class GameEffectController
{
    const float ScoreDepth = -5;

    readonly NumberPlaces _numberPlaces = new();

    public TextEffect GetTextEffectAnimation(Vector3 place)
    {
        var number = Pools.GetTextEffect(nameof(TextEffect), Object);
        number.Object.Position = place;
        number.Object.SetActive(true);
        return number;
    }

    /// <summary>The points of a removal.</summary>
    public void DisplayScoreAnimation(int index, ECharacterType character, int score)
    {
        // Only draws: unlike DisplayScoreEffect it leaves GameInfo's score alone. A negative index
        // shows nothing.
        if (index >= 0)
            ShowNumber(new(PlaceOf(index), ScoreDepth), number => number.DiplayScoreEffect(character, score));
    }

    /// <summary>A special block goes off: its points count at once and show after the delay.</summary>
    public void DisplayScoreEffect(Vector2 place, ECharacterType character, int score, float delay = 0)
    {
        if (character == ECharacterType.NONE)
            return;
        GameInfo.AddScore(score);
        // QEP borrows WIXA's texture.
        if (!App.IsHeadless)
            Run(Co_ShowScore(place, character == ECharacterType.QEP ? ECharacterType.WIXA : character, score, delay));
    }

    IEnumerator Co_ShowScore(Vector2 place, ECharacterType character, int score, float delay)
    {
        yield return Wait.Seconds(delay);
        var texture = GetScoreTexture(character);
        texture.SetTexture(character, score.ToString(), "Play");
        texture.Object.Position2 = place;
        _numberPlaces.Settle(texture.Object, texture.Room);
    }

    /// <summary>What a minion loses.</summary>
    public void DisplayMinionDamageAnimation(int index, int damage) =>
        DisplayMinionDamageAnimation(PlaceOf(index), damage);

    public void DisplayMinionDamageAnimation(Vector2 place, int damage) =>
        ShowNumber(new(place, 0), number => number.DisplayDamageEffect(damage));

    /// <summary>What a minion gains.</summary>
    public void DisplayMinionHealAnimation(int index, int hitPoints) =>
        ShowNumber(new(PlaceOf(index), 0), number => number.DisplayHealEffect(hitPoints));

    void ShowNumber(Vector3 place, Action<TextEffect> display)
    {
        // Returns before display is called, so a lambda passed here must not change anything that
        // the rules depend on.
        if (App.IsHeadless)
            return;
        var number = GetTextEffectAnimation(place);
        display(number);
        _numberPlaces.Settle(number.Object, number.Room);
    }
}

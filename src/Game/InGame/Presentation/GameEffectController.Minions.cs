using ServerStatics;

namespace Zemvora2;

// What passes between minions and the bar over the board, or the king and his.
partial class GameEffectController
{
    const double PuffSeconds = 0.12;

    /// <summary>The king calls a minion.</summary>
    public void DisplaySummon(MinionData minion)
    {
        if (App.IsHeadless)
            return;
        var effect = GetBoneEffect("db_minion_summon", Coordinate.ToPosition(minion.index));
        effect.PlayAndHide("play");
        effect.Figure.Slot("minion")?.Child?.Play(minion.Kind.ToString().Split('_')[0].ToLowerInvariant());
    }

    /// <summary>Plays a puff over a cell; waiting on the answer waits until it hides what is there.</summary>
    public IWait Puff(string effect, int index)
    {
        DisplaySpriteAnimation(effect, index);
        return Wait.Seconds(PuffSeconds);
    }

    // --- stolen moves ------------------------------------------------------------

    /// <summary>On their way back to the counter.</summary>
    int _plusTurnCount;

    /// <summary>Takes a move for each of the thieves and carries it to them.</summary>
    public IEnumerator Co_StealTurns(List<Vector2> thieves)
    {
        SoundManager.Instance.Play("attack_lupin_minion", Sounds);
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.lupin_minion_turn_effect);
        var clock = GetBoneEffect("db_lupin_minion_attack", PlaceOfMoves, FlightOrder);
        yield return clock.Play("take_turn", speed);
        clock.Hide();
        ShowTurns(PlaceOfMoves, -thieves.Count);
        GameInfo.DecreaseRemainTurn(thieves.Count);

        Step? last = null;
        foreach (var thief in thieves)
            last = Run(Co_CarryTurn(PlaceOfMoves, thief, FlightSeconds / speed));
        yield return last;
        foreach (var thief in thieves)
            ShowTurns(thief, 1);
    }

    /// <summary>A beaten thief gives back what it took. What arrives together is counted together.</summary>
    public void ReturnTurns(Vector2 thief, int turns)
    {
        _plusTurnCount += turns;
        Count(Co_Return());

        IEnumerator Co_Return()
        {
            yield return Co_CarryTurn(thief, PlaceOfMoves, FlightSeconds);
            if (_plusTurnCount == 0)
                yield break;
            ShowTurns(PlaceOfMoves, _plusTurnCount);
            GameInfo.INDEX_REMAIN_TURN += _plusTurnCount;
            _plusTurnCount = 0;
        }
    }

    IEnumerator Co_CarryTurn(Vector2 from, Vector2 to, float seconds)
    {
        var clock = GetBoneEffect("db_lupin_minion_attack", from, FlightOrder).Play("move_turn");
        yield return clock.Object.MoveTo(to, seconds);
        clock.Hide();
    }

    /// <summary>A number of moves with its sign.</summary>
    void ShowTurns(Vector2 place, int turns)
    {
        SoundManager.Instance.Play(turns < 0 ? "turn_minus_lupin_minon" : "turn_plus_lupin_minon", Sounds);
        if (App.IsHeadless)
            return;
        var count = Math.Abs(turns);
        var effect = GetBoneEffect("db_lupin_minion_plus_turn", place, FlightOrder);
        effect.PlayAndHide(count > 9 ? "play_ten" : "play_one");
        effect.Figure.Slot("sign")?.Child?.Play(turns < 0 ? "minus" : "plus");
        effect.Figure.Slot("tens_place")?.Child?.Play($"number_0{count / 10 % 10}");
        effect.Figure.Slot("units_place")?.Child?.Play($"number_0{count % 10}");
    }
}

/*
 * Thieves turn the player's moves into a count of their own, stolenTurn, and their death turns it
 * back. One process serves the whole attack: the gesture, the clock at the counter, the change of
 * the numbers, then the flights to the thieves. A beaten thief adds its count to _plusTurnCount
 * and sends a clock back, and the counter rises only when one lands. Both routines set
 * IsTurnCounting at their start and clear it at their end.
 */
using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>Steals moves, and gives them back when it is beaten.</summary>
public sealed class LupinMinionHandler : MinionHandler
{
    const string Clock = EInGameEffect.DB_LUPIN_MINION_ATTACK,
        Number = EInGameEffect.DB_LUPIN_MINION_PLUS_TURN;
    const float FlightSeconds = EConfig.InGameSetting.MISSION_EFFECT_MOVE_SPEED;

    /// <summary>Moves on their way back to the counter.</summary>
    int _plusTurnCount;

    GameEffectController Effects => GameEngine.gameEffector;
    Vector2 Counter => Effects.Targets?.GetTurnBGPos ?? Effects.PlaceOfMoves;

    static LupinMinionData DataOf(ObstacleMinion thief) => (LupinMinionData)thief.Data;

    public override void InitShape(Obstacle obstacle) => ChangeTurn((ObstacleMinion)obstacle, 0);

    // --- stealing ------------------------------------------------------------------

    /// <summary>Only so many steal as there are moves left.</summary>
    protected override void RunFlow()
    {
        // With two moves left and five thieves, the first two steal; with none left the step is
        // passed.
        var thieves = ActiveMinions.Take(GameInfo.INDEX_REMAIN_TURN).ToList();
        if (thieves.Count > 0)
            StartCoroutineFlow(thieves);
        else
            Pass();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        yield return Co_DisplayAttackAnimationAll();
        yield return Co_Attack((List<ObstacleMinion>)args[0]);
    }

    IEnumerator Co_Attack(List<ObstacleMinion> thieves)
    {
        Effects.IsTurnCounting = true;
        Play("attack_lupin_minion");
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.lupin_minion_turn_effect);
        var clock = OverTheBar(Clock, Counter);
        yield return clock.Play("take_turn", speed);
        clock.Hide();

        ChangeTurn(OverTheBar(Number, Counter), -thieves.Count);
        // The moves change hands before the clocks fly; the numbers on the thieves follow only
        // after the landing.
        foreach (var thief in thieves)
        {
            GameInfo.DecreaseRemainTurn(1);
            DataOf(thief).stolenTurn++;
        }
        yield return Co_Together(thieves.Select(thief => Co_Carry(Counter, thief.Object.Position2, speed)));

        foreach (var thief in thieves)
        {
            ChangeTurn(thief, DataOf(thief).stolenTurn);
            ChangeTurn(OverTheBar(Number, thief.Object.Position2), 1);
        }
        Effects.IsTurnCounting = false;
    }

    // --- giving back -----------------------------------------------------------------

    protected override void Die(ObstacleMinion minion)
    {
        // Both are read before base.Die takes the thief off the board and hands its view to the
        // dying animation.
        var (place, stolen) = (minion.Object.Position2, DataOf(minion).stolenTurn);
        base.Die(minion);
        // A thief without loot, or one that dies while IsLastBlivRunning is set, gives nothing
        // back.
        if (stolen == 0 || GameEngine.IsLastBlivRunning)
            return;
        _plusTurnCount += stolen;
        GameEngine.RunTurn(Co_GiveBack(place), Layer);
    }

    /// <summary>The first to arrive brings the moves of all that are on their way.</summary>
    IEnumerator Co_GiveBack(Vector2 from)
    {
        Effects.IsTurnCounting = true;
        yield return Co_Carry(from, Counter, speed: 1);
        // Two thieves with 3 and 2 that die together make 5: the first clock to land adds 5 and
        // empties the sum, and the second finds 0 and adds nothing.
        if (_plusTurnCount > 0)
        {
            ChangeTurn(OverTheBar(Number, Counter), _plusTurnCount);
            GameInfo.INDEX_REMAIN_TURN += _plusTurnCount;
        }
        _plusTurnCount = 0;
        Effects.IsTurnCounting = false;
    }

    // --- what is seen of it ------------------------------------------------------------

    DragonBonesAnimation OverTheBar(string effect, Vector2 place) =>
        Effects.GetBoneEffect(effect, place, GameEffectController.FlightOrder);

    IEnumerator Co_Carry(Vector2 from, Vector2 to, float speed)
    {
        var clock = OverTheBar(Clock, from).Play("move_turn", speed);
        // A higher speed shortens the flight as well as the film: 2 halves the time.
        yield return clock.Object.MoveTo(to, FlightSeconds / speed);
        clock.Hide();
    }

    /// <summary>Writes on a thief how many moves it has.</summary>
    static void ChangeTurn(ObstacleMinion thief, int turn)
    {
        const string blank = "n_none";
        // 13 writes 1 and 3 on the two-digit places and blanks the single one; 7 goes on the
        // single place and blanks the other two.
        var (tens, units) = Math.DivRem(turn, 10);
        thief.GotoAndPlayAtBone(tens > 0 ? $"n_{tens}" : blank, "tens_place");
        thief.GotoAndPlayAtBone(tens > 0 ? $"n_{units}" : blank, "units_place");
        thief.GotoAndPlayAtBone(tens > 0 ? blank : $"n_{units}", "single_units_place");
    }

    /// <summary>Shows a number of moves with its sign. A loss has only one digit.</summary>
    static void ChangeTurn(DragonBonesAnimation effect, int turn)
    {
        // For -3 DivRem gives 0 and -3, so the label number_03 needs Abs; 12 gives play_ten with
        // number_01 and number_02.
        var (tens, units) = Math.DivRem(turn, 10);
        var isGain = turn > 0;
        Play(isGain ? "turn_plus_lupin_minon" : "turn_minus_lupin_minon");
        effect.PlayAndHide(tens > 0 ? "play_ten" : "play_one");
        if (App.IsHeadless)
            return;
        if (tens > 0)
            effect.GotoAndPlayAtBone($"number_0{tens}", "tens_place");
        effect.GotoAndPlayAtBone($"number_0{Math.Abs(units)}", "units_place");
        effect.GotoAndPlayAtBone(isGain ? "plus" : "minus", "sign");
    }
}

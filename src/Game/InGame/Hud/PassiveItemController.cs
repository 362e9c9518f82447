/*
 * Keeps the stage's chosen boosters by kind, places their blocks and adds their moves; for the
 * rest it tells whether they are present, powered up or free. SetRunningPassiveItems has to run
 * first, because these checks read the dictionary it fills. Blocks come by two paths, directly at
 * the fill or after an announcing effect at the end of a turn, and both end in Become, which takes
 * the kind from _atFirstTurn. The Co_ methods are coroutines: their changes to turns and blocks
 * come after their effects, so the caller must run them to the end.
 */
using ServerStatics;
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>The boosters that were chosen before the stage: blocks at the fill, moves at the start, and more blocks every few turns.</summary>
public sealed class PassiveItemController : ItemController
{
    const string Sounds = ESoundGroup.SFX_INGAME;
    const int INTERVAL_FIRE_CRACKER = 4;
    /// <summary>
    /// The stripe comes on the 7th counted turn, or on the 5th when the chosen and the boxed
    /// booster are both there.
    /// </summary>
    const int TurnsToStripe = 7,
        TurnsToStripeWithBoth = 5;
    /// <summary>
    /// Divides the turns into ticks for the count-up. The division drops the remainder, so 25 turns
    /// give ticks of 2 and 13 sounds rather than 10.
    /// </summary>
    const int CountsToDouble = 10;
    const float DimmedAlpha = 0.8f,
        DimmingSeconds = 0.5f;

    /// <summary>Where the doubled moves appear before they fly to the bar.</summary>
    static readonly Vector2 _doublePlace = new(320, 490);

    /// <summary>What a booster places at the fill: so many, or more when it is powered up. No kind: a stripe, across or down by lot.</summary>
    readonly record struct Blocks(EBlockType? Kind, int Count, int PoweredUp);

    /// <summary>
    /// Being listed here is also what makes a booster act at the fill. The later summons read the
    /// same rows, so a changed count applies to both.
    /// </summary>
    static readonly Dictionary<EItemSubType, Blocks> _atFirstTurn = new()
    {
        [RANDOM_BLIV] = new(EBlockType.SPECIAL_BLIV_RANDOM, 1, 3),
        [RANDOMBOX_RANDOM_BLIV] = new(EBlockType.SPECIAL_BLIV_RANDOM, 1, 3),
        [CALLING_STRAIGHT_BLIV] = new(null, 1, 3),
        [RANDOMBOX_CALLING_STRAIGHT_BLIV] = new(null, 1, 3),
        [RANDOMBOX_STRAIGHT_BLIV] = new(null, 2, 2),
        [RANDOMBOX_CIRCLE_BLIV] = new(EBlockType.SPECIAL_BLIV_CIRCLE, 1, 1),
        [FIRECRACKER_BLIV] = new(EBlockType.PASSIVE_FIRE_CRACKER, 1, 2),
    };

    /// <summary>
    /// Keyed by kind, so a booster counts once however often it was chosen.
    /// </summary>
    readonly Dictionary<EItemSubType, UsingItemInfo> _runningPassiveItems = [];

    /// <summary>Turns since the last ones came; those of items don't count.</summary>
    int _summonStripeBlivTurn,
        _fireCrackerTurn;
    /// <summary>
    /// The cell of the fire cracker that went off in this turn; -1 while there was none.
    /// </summary>
    int _alreadyExplodedFireCrackerIndex = -1;

    /// <summary>
    /// Adds to what is already held, and a later item of the same kind replaces the earlier one.
    /// Clear empties the dictionary.
    /// </summary>
    public void SetRunningPassiveItems(IReadOnlyList<UsingItemInfo> items)
    {
        foreach (var item in items)
            _runningPassiveItems[(EItemSubType)item.ItemId] = item;
    }

    public void Clear() => _runningPassiveItems.Clear();

    public bool IsEquiped(EItemSubType booster) => _runningPassiveItems.ContainsKey(booster);

    public bool IsPowerUp(EItemSubType booster) =>
        _runningPassiveItems.TryGetValue(booster, out var item) && item.IsPowerUp;

    public bool IsFree(EItemSubType booster) => _runningPassiveItems.TryGetValue(booster, out var item) && item.IsFree;

    public bool IsRunningPassiveLightning() => IsEquiped(LIGHTNING_BLIV);

    public bool IsRunningPassiveFireCracker() => IsEquiped(FIRECRACKER_BLIV);

    // --- at the fill -----------------------------------------------------------

    /// <summary>Places the boosters' blocks, anew for each try to fill the board.</summary>
    public void CheckEquipedItemAndMakeSpecialBlock()
    {
        foreach (var booster in _runningPassiveItems.Keys.Where(IsMakeAtFirstTurn))
            ChangeToSpecialBlock(booster, isInit: true);
    }

    public static bool IsMakeAtFirstTurn(EItemSubType booster) => _atFirstTurn.ContainsKey(booster);

    /// <summary>
    /// A booster without a row gets the default record with both counts 0, so no cells are asked
    /// for. A powered-up RANDOM_BLIV gives 3, a plain one 1.
    /// </summary>
    public int GetMakeCount(EItemSubType booster)
    {
        var blocks = _atFirstTurn.GetValueOrDefault(booster);
        return IsPowerUp(booster) ? blocks.PoweredUp : blocks.Count;
    }

    /// <summary>
    /// A row without a kind draws a stripe at each call, so two calls for the same booster can
    /// differ. A booster without a row gives NORMAL.
    /// </summary>
    public static EBlockType GetBlockTypeByItemSubType(EItemSubType booster) =>
        _atFirstTurn.TryGetValue(booster, out var blocks) ? blocks.Kind ?? DrawStripe() : EBlockType.NORMAL;

    public static EBlockType DrawStripe() =>
        Rand.Game.Range(0, 2) == 0 ? EBlockType.SPECIAL_BLIV_STRIPE_H : EBlockType.SPECIAL_BLIV_STRIPE_V;

    public void ChangeToSpecialBlock(EItemSubType booster, bool isInit) =>
        Become(GameEngine.PickPlainCells(GetMakeCount(booster), isInit), booster);

    /// <summary>
    /// The kind is asked for cell by cell, so three stripes of one booster can lie in different
    /// directions.
    /// </summary>
    void Become(List<int> cells, EItemSubType booster)
    {
        foreach (var cell in cells)
            GameEngine.ChangeBlockType(cell, GetBlockTypeByItemSubType(booster));
    }

    // --- moves at the start ------------------------------------------------------

    public IEnumerator Co_CheckPlusTurnItem()
    {
        // The two boosters add up: 0, 2, 3 or 5 moves. The extra opening sound below belongs to 5,
        // when both are there.
        var add = (IsEquiped(ADD_3TURNS) ? 3 : 0) + (IsEquiped(RANDOMBOX_ADD_2TURNS) ? 2 : 0);
        if (add == 0)
            yield break;
        if (add >= 5)
            SoundManager.Instance.Play("block_creator_open", Sounds);
        SoundManager.Instance.Play("notice_plus_turn", Sounds);
        // Without a top bar the effect and its wait are skipped, but the moves are still added
        // below.
        if (GameEngine.gameManager?.inGameTopUI is { } bar)
        {
            var shown = new WaitForSignal();
            bar.DisplayPlusTurnEffect(add, shown.Signal);
            yield return shown.Wait();
        }
        yield return Wait.Seconds(0.15);
        SoundManager.Instance.Play("lastbliv_bubble_create", Sounds);
        // Both counters get the same value, the remaining turns plus the added ones; the total is
        // overwritten, not raised by itself.
        GameInfo.INDEX_TOTAL_TURN = GameInfo.INDEX_REMAIN_TURN += add;
    }

    public IEnumerator Co_DoubleTurn()
    {
        if (!IsEquiped(ADD_TURNS_X2))
            yield break;
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.double_turn);
        if (GameEngine.gameManager?.inGameTopUI is { } bar)
            yield return Co_ShowDouble(bar.GetTurnBGPos, speed);

        // The count starts from the total and overwrites the remaining turns, so it relies on both
        // being equal, as they are before the first move.
        var (current, goal) = (GameInfo.INDEX_TOTAL_TURN, GameInfo.INDEX_TOTAL_TURN * 2);
        var tick = Math.Max(1, current / CountsToDouble);
        // Runs once more after reaching the goal, hence the Math.Min below. With 20 turns the tick
        // is 2: current goes 22, 24 up to 40 and then 42, while the player sees 40 twice.
        while (current <= goal)
        {
            current += tick;
            yield return Wait.Seconds(0.1 / speed);
            // The tick's number less an octave: the pitch starts low, climbs one step per tick and
            // is capped an octave above the normal one. It is measured from the total, which
            // therefore must stay unchanged until the loop is over.
            var step = (current - GameInfo.INDEX_TOTAL_TURN) / tick - SoundPitch.StepsOfOctave;
            SoundManager
                .Instance.Play("lastbliv_bubble_create", Sounds)
                .Raise(Math.Min(step, SoundPitch.StepsOfOctave));
            GameInfo.INDEX_REMAIN_TURN = Math.Min(current, goal);
        }
        GameInfo.INDEX_TOTAL_TURN = goal;
    }

    /// <summary>
    /// The caller has checked that gameManager exists. A higher speed shortens both the figure's
    /// play and the flight, so it must not be zero.
    /// </summary>
    IEnumerator Co_ShowDouble(Vector2 target, float speed)
    {
        GameEngine.gameManager!.TweenDimmed(true, DimmedAlpha, DimmingSeconds);
        var effect = GameEngine.gameEffector.GetBoneEffect(
            EInGameEffect.DB_DOUBLE_TURN,
            _doublePlace,
            GameEffectController.FlightOrder
        );
        effect.Figure.Speed = speed;
        yield return effect.Play("play");
        // Not waited for, because this animation plays during the flight that follows.
        effect.Play("move");
        yield return effect
            .Object.MoveAlong([_doublePlace + new Vector2(50, 50), target], 0.6 / speed)
            .Ease(Eases.OutCirc);
        effect.Figure.Speed = 1;
        effect.Hide();
        GameEngine.gameManager.TweenDimmed(false, DimmedAlpha, DimmingSeconds);
    }

    // --- at the end of a turn ----------------------------------------------------

    public IEnumerator Co_SummonStripeBliv()
    {
        var (called, boxed) = (IsEquiped(CALLING_STRAIGHT_BLIV), IsEquiped(RANDOMBOX_CALLING_STRAIGHT_BLIV));
        // Leaves before the counter is raised, so a turn with an item, or without the booster,
        // doesn't bring the stripe nearer.
        if (GameEngine.IsItemUsed() || !(called || boxed))
            yield break;
        if (++_summonStripeBlivTurn < (called && boxed ? TurnsToStripeWithBoth : TurnsToStripe))
            yield break;
        _summonStripeBlivTurn = 0;
        // The count is that of CALLING_STRAIGHT_BLIV even if just the boxed booster is there: 3
        // when the former is powered up, otherwise 1.
        var cells = GameEngine.PickPlainCells(GetMakeCount(CALLING_STRAIGHT_BLIV));
        yield return Co_Announce(
            cells,
            EInGameEffect.DB_SUMMON_STRIPE_BLIV,
            "ready",
            "super_gogglebliv",
            Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.summon_stripe_bliv)
        );
        // The cells picked before the effect are changed after it, so the old blocks stay visible
        // while it plays.
        Become(cells, CALLING_STRAIGHT_BLIV);
    }

    public IEnumerator Co_MakeFireCrackerBliv()
    {
        // The order of the conditions matters: the counter is raised last, so turns with an item
        // or without the booster don't count. The cracker comes on every 4th counted turn.
        if (GameEngine.IsItemUsed() || !IsRunningPassiveFireCracker() || ++_fireCrackerTurn < INTERVAL_FIRE_CRACKER)
            yield break;
        _fireCrackerTurn = 0;
        var cells = GameEngine.PickPlainCells(GetMakeCount(FIRECRACKER_BLIV));
        yield return Co_Announce(cells, EInGameEffect.DB_CREATE_FIRE_CRACKER, "play", "create_fire_cracker", speed: 1);
        Become(cells, FIRECRACKER_BLIV);
    }

    /// <summary>An effect on each cell, all at once, to its end.</summary>
    IEnumerator Co_Announce(List<int> cells, string name, string label, string sound, float speed)
    {
        // ConvertAll starts all effects before the loop below waits for the first; a lazy Select
        // would play them one after another.
        var effects = cells.ConvertAll(cell =>
        {
            var effect = GameEngine.gameEffector.GetBoneEffect(name, Coordinate.ToPosition(cell));
            effect.Figure.Speed = speed;
            effect.Play(label);
            // The figure shows the animal of the block still on the cell, which is why the block
            // may change only after the announcement.
            if (!App.IsHeadless)
                effect.Figure.Slot("animal")?.Child?.Play($"animal_{(int)GameEngine.GetCharacterType(cell)}");
            SoundManager.Instance.Play(sound, Sounds);
            return effect;
        });
        foreach (var effect in effects)
        {
            yield return effect;
            // Takes back the speed set above, so that it doesn't stay on the hidden effect.
            effect.Figure.Speed = 1;
            effect.Hide();
        }
    }

    /// <summary>False for the first fire cracker of a turn, which it remembers: one touch may set one off.</summary>
    public bool CheckAlreadyExplodedFireCrackerIndex(int index)
    {
        // The given index isn't compared: once one is remembered, even the same cell gets true,
        // until ResetExplodedFIreCrackerIndex.
        if (_alreadyExplodedFireCrackerIndex >= 0)
            return true;
        _alreadyExplodedFireCrackerIndex = index;
        return false;
    }

    public void ResetExplodedFIreCrackerIndex() => _alreadyExplodedFireCrackerIndex = -1;
}

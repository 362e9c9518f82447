/*
 * Picks the picture and sound for blocks that are removed or hit, and starts them.
 * DisplayNormalExplodeEffect looks the block up on the board by its place, so it has to run while
 * the block still stands there; DisplayExplodeEffectByType is handed the block and goes by its
 * type. The plain removal and the explosions reuse effects from the controller's own lists, where
 * an inactive object marks a free one. Callers that wait for an explosion are told through its
 * callback.
 */
using static Zemvora2.EBlockType;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// What is seen and heard when blocks go.
partial class GameEffectController
{
    /// <summary>The block that stands there is about to be taken from the board. Special blocks have effects of their own.</summary>
    public void DisplayNormalExplodeEffect(Vector2 place)
    {
        var index = CellAt(place);
        switch (gameEngine.GetBlock(index))
        {
            // The flag is set before the flight starts, so the same block can't give its turns
            // twice. A second call, or one while IsLastBlivRunning holds, falls through to the
            // plain removal below.
            case BlockTurn { isTurnAdded: false } turns when !gameEngine.IsLastBlivRunning:
                turns.isTurnAdded = true;
                DisplayTurnBlockExplodeEffect(place, turns.ConditionValue);
                break;
            // Has to stand before the next case, which takes NORMAL blocks too and would hide this
            // one.
            case BlockNormal { Type: NORMAL, isRemoveByFireCracker: true }:
                DisplsyNormalBlockExplodeEffectByFireCracker(index);
                break;
            // Blocks that match none of the cases, and an empty cell, show nothing here.
            case BlockTurn or BlockMatchableObj or { Type: NORMAL or BILLIARD_BALL }:
                DisplayNormalBlockExplodeEffect(index);
                break;
        }
    }

    public void DisplayNormalBlockExplodeEffect(int index)
    {
        if (App.IsHeadless)
            return;
        // A new effect is made only when all in the list are active, so the list grows to the
        // largest number that played at once.
        var free = _normalExplodeEffectList.Find(static effect => !effect.Object.ActiveSelf);
        Place(free ?? AddPlainRemoval(), new(PlaceOf(index), 0));
    }

    /// <summary>
    /// Does nothing for a block that isn't a BlockSteel.
    /// </summary>
    public static void DisplaySteelBlockHitEffect(Block block) => (block as BlockSteel)?.HitSteel();

    /// <summary>As the kind of block wants it.</summary>
    public void DisplayExplodeEffectByType(Block block)
    {
        switch (block.Type)
        {
            // Compares enum values, so the steel kinds have to stay next to each other in
            // EBlockType.
            case >= STEEL_BLOCK_NORMAL and <= STEEL_BLOCK_CIRCLE:
                SoundManager.Instance.Play("match_steel_block", Sounds);
                DisplaySteelBlockHitEffect(block);
                break;
            case PASSIVE_LIGHTNING:
                SoundManager.Instance.Play("create_lightning_bliv", Sounds);
                DisplayDragonBoneAnimation(DB_EXPLODE_LIGHTNING, "play", block.Index);
                break;
            case METEOLITE:
                DisplaySpriteAnimation(SA_EXPLODE_METEOLITE, block.Index);
                break;
            case MAGNETIC_FIELD:
                DisplaySpineEffect("SSP_magnetic", "end", block.Index);
                break;
            case BORTEKI:
                DisplayDragonBoneAnimation(DB_EXPLODE_BORTEKI, "play", block.Index);
                break;
            case LAZER_BULLET or ENERGY_LOCK_KEY:
                gameEngine.blockBoard?.PlayLazerCharging(block.Index, block);
                break;
        }
    }

    public void DisplsyNormalBlockExplodeEffectByFireCracker(int index) =>
        DisplayDragonBoneAnimation(DB_FIRE_CRACKER_EXPLODE_AROUND, "play", index);

    public void DisplayFireCrackerEffect(int index)
    {
        SoundManager.Instance.Play("destroy_fire_cracker", Sounds);
        DisplayDragonBoneAnimation(DB_FIRE_CRACKER_EXPLODE, "play", index);
    }

    /// <summary>
    /// A random block draws in a colour; a negative cell is the middle of the screen. After "ready" it goes on by itself
    /// and says so. The sorting order counts from that of the other effects.
    /// </summary>
    public void DisplayRandomBlivExplodeEffect(int index, string label, int sortingOrder, Callback? callback = null)
    {
        var place = index < 0 ? EConfig.Screen.CENTER_POS : PlaceOf(index);
        var effect = GetCachedExplodeEffect(ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM);
        Place(effect, new(place, 0), EffectOrder + sortingOrder);
        // With "ready" the callback comes twice: first with the label under "name", as
        // "single_play" starts, then with null when that has ended. With another label it comes
        // once, with null.
        if (label == "ready")
            effect.Play(label).AddEventListenerOnce(DBEvent.COMPLETE, GoOn);
        else
            effect.PlayAndHide(label, End);

        void GoOn()
        {
            effect.PlayAndHide("single_play", End);
            callback?.Invoke(new() { ["name"] = label });
        }

        void End() => callback?.Invoke(null);
    }

    public void DisplayCircleBlivExplodeEffect(
        int index,
        ERemoveBlockInfo kind,
        string label,
        Callback? callback = null
    )
    {
        // When this is false nothing is placed and the callback isn't called either.
        if (IsSeenOrAwaited(callback, null))
            Place(GetCachedExplodeEffect(kind), new(PlaceOf(index), 0))
                .PlayAndHide(label, () => callback?.Invoke(null));
    }

    // --- qep matches -------------------------------------------------------------

    /// <summary>The hammer goes as it strikes, and the callback comes.</summary>
    public void DisplayQepHammerAnimation(Vector2 place, Action onHit)
    {
        var hammer = GetBoneEffect(DB_QEP_HAMMER, place);
        hammer.PlayAndHide("play", trigger: Strike);

        void Strike()
        {
            // Hidden first, so the hammer is already gone when onHit changes the board or starts
            // other effects.
            hammer.Hide();
            onHit();
        }
    }

    public void DisplayQepSingleExplodeEffect(Vector2 place)
    {
        if (!App.IsHeadless)
            Place(GetCachedExplodeEffect(ERemoveBlockInfo.EXPLODE_QEP_SINGLE), new(place, 0)).PlayAndHide("play");
    }
}

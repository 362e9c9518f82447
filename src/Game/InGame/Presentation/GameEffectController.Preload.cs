/*
 * Fills the effect pools before a stage is played. PreloadResources empties them, then makes fixed
 * numbers of common effects and goes on to PrepareEffect, whose counts mostly follow from the
 * stage's blocks, obstacles and floor tiles. Named effects end in Prepare, which picks the pool
 * and builds each figure's parts. Without a window only the stage clear notice is made.
 */
using Zemvora2.InGame.Handlers.Boards;
using static Zemvora2.EInGameEffect;
using static Zemvora2.EObstacleType;

namespace Zemvora2;

// Effects are made before play, as many as the stage is likely to need at once, so that a large cascade needs no time for it.
partial class GameEffectController
{
    /// <summary>
    /// The product is cut to a whole number: five glass boxes give 2.5, so 2 of each of the six
    /// names, and a single box gives none.
    /// </summary>
    const float Half = 0.5f;
    const string FilmPrefix = "sa_";

    /// <summary>How many of each effect are made for every obstacle of a kind.</summary>
    static readonly (EObstacleType Kind, float Each, string[] Names)[] _effectsOfObstacles =
    [
        (STONE_MINION, 2, [SA_EXPLODE_STONE]),
        (ICE_MINION, 2, [SA_CREATE_ICE_1, SA_CREATE_ICE_2, SA_EXPLODE_ICE_OBSTACLE]),
        (FROG_MINION, 8, [SA_ABSORB_WATER_TILE]),
        (ALIEN_MINION, 1, [SA_CREATE_ALIEN_JAIL, SA_UPGRADE_ALIEN_JAIL, SA_EXPLODE_ALIEN_JAIL, DB_ALIEN_KIDNAP]),
        (WEED_MINION, 1, [SA_CREATE_WEED]),
        (WEED_MINION, 4, [SA_EXPLODE_WEED]),
        (GLASS_BOX, Half, [.. Numbered(SA_EXPLODE_GIFT_BOX, 0, 2), .. Numbered(SA_EXPLODE_GLASS_BOX, 0, 2)]),
        (JAIL, 1, [SA_EXPLODE_JAIL]),
        (SPIDER_WEB_1, 1, Numbered(SA_EXPLODE_SPIDER_WEB, 1, 2)),
        (BULL_MINION, 1, [DB_BULL_MINION_DUST, DB_BULL_MINION_SPIN]),
        (LUPIN_MINION, 1, [DB_LUPIN_MINION_ATTACK, DB_LUPIN_MINION_PLUS_TURN]),
        (VINE_MINION, 4, [DB_VINE]),
        (BALLOON_BOX, 1, [DB_BALLOON_BOX_BALLOON]),
        (GERM, 4, [DB_DISPERSE_BORTEKI, DB_EXPLODE_BORTEKI]),
        (LAZER, 3, [DB_EXPLODE_BULLET, DB_MOVE_BULLET]),
        (LAZER, 1, [DB_SUB_LAZER]),
        (HAMMER, 1, [DB_HAMMER_ATTACK]),
        (ENERGY_LOCK, 3, [DB_KEY_EXPLOSION, DB_KEY_FIRE]),
    ];

    /// <summary>
    /// Both ends are included: 0 to 2 gives three names, 1 to 2 gives two.
    /// </summary>
    static string[] Numbered(string format, int first, int last) =>
        [.. Enumerable.Range(first, last - first + 1).Select(number => string.Format(format, number))];

    /// <summary>
    /// A count of zero does nothing, so callers can pass the count of something that the stage
    /// lacks.
    /// </summary>
    static void Repeat(int count, Action make)
    {
        for (var i = 0; i < count; i++)
            make();
    }

    public void PreloadResources()
    {
        // Has to come before anything is made, or it would throw the new effects away.
        Pools.DestroyAll();
        // Made even without a window, because DisplayStageResultEffect uses it there too and waits
        // for its end. Later calls keep the one that exists.
        stageSuccessEffect ??= PreloadResource<Common.SimpleDragonBones>(StageClearNotice);
        if (App.IsHeadless)
            return;
        Repeat(18, () => AddPlainRemoval());
        // Walks the enum's values from TIRPO to WIXA, both included, so a colour declared outside
        // that range gets no score textures here.
        for (var colour = ECharacterType.TIRPO; colour <= ECharacterType.WIXA; colour++)
            Repeat(3, () => PrepareScore(colour));
        PrepareExplosions(ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM, 2);
        PrepareExplosions(ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, 2);
        PrepareExplosions(ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, 2);
        if (gameEngine.StageData.GetGoalInfo()?.IsSpaceShipMission() == true)
            PrepareExplosions(ERemoveBlockInfo.EXPLODE_SPACE_SHIP, 2);
        if (GameInfo.IsQepEnable())
        {
            PrepareExplosions(ERemoveBlockInfo.EXPLODE_QEP_SINGLE, 20);
            PrepareExplosions(ERemoveBlockInfo.EXPLODE_QEP_STRIPE, 5);
        }
        PrepareEffect();
        // Same name and parent as in GetTextEffectAnimation, so these are the texts that
        // ShowNumber later asks for.
        Repeat(10, () => Pools.GetTextEffect(nameof(TextEffect), Object, isPrepareStep: true));
    }

    void PrepareScore(ECharacterType colour)
    {
        var score = AddScoreTexture(colour);
        score.SetTexture(colour, "", "Play");
        score.EndFrame();
    }

    void PrepareExplosions(ERemoveBlockInfo kind, int count) =>
        Repeat(count, () => GetCachedExplodeEffect(kind, isFromCache: false));

    /// <summary>
    /// Reads the block board, the obstacles and the floor, so the stage must be set up before this
    /// runs.
    /// </summary>
    void PrepareEffect()
    {
        Prepare(10, SA_EXPLODE_RANDOM_BLIV);
        Prepare(20, SA_NO_MORE_MOVE);
        PrepareFloorEffects();
        gameEngine.boardLayer.GetHandler<WaterwayHandler>()?.CreateWaterFlowEffect();
        // Cells without a block are null and do not count.
        var meteolites = gameEngine.blockBoard!.blocksData.Count(static block => block?.Type == EBlockType.METEOLITE);
        // Whole division: five give 2, a single one gives none.
        Prepare(meteolites / 2, SA_EXPLODE_METEOLITE);
        // A kind may have several rows with different counts: three WEED_MINION make 3
        // SA_CREATE_WEED and 12 SA_EXPLODE_WEED.
        foreach (var (kind, each, names) in _effectsOfObstacles)
            Prepare((int)(each * gameEngine.obstacleLayer.GetCount(kind)), names);

        // Seven WOOD give 3 of each name. QEP is asked first, so its names win over the island's;
        // in a stage that is neither, nothing is made for wood.
        var halfOfWood = gameEngine.obstacleLayer.GetCount(WOOD) / 2;
        if (GameInfo.IsQepEnable())
        {
            Prepare(halfOfWood, Numbered(SA_EXPLODE_MANDU_CASE, 0, 4));
            Prepare(5, DB_QEP_HAMMER);
        }
        else if (GeneralDataManager.IsISLAND())
            Prepare(halfOfWood, SA_EXPLODE_WOOD, SA_EXPLODE_WOOD_THICK, SA_DESTROY_WOOD);

        // With no PassiveItemController the comparison with true fails, and nothing is made.
        if (gameEngine.PassiveItemController?.IsRunningPassiveLightning() == true)
            Prepare(10, DB_ATTACK_LIGHTNING, DB_MOVING_LIGHTNING, DB_EXPLODE_LIGHTNING);
        if (gameEngine.PassiveItemController?.IsRunningPassiveFireCracker() == true)
            Prepare(8, DB_FIRE_CRACKER_EXPLODE_AROUND);
    }

    void PrepareFloorEffects()
    {
        var floor = gameEngine.boardLayer;
        if (gameEngine.StageData.GetMissionType() == EMainGoalType.GOAL_PADDY_FIELD)
            Prepare(10, SA_CREATE_WATER_TILE);
        Prepare(floor.GetBoardListByType(EBoardType.ICE_TILE).Count, Numbered(SA_EXPLODE_ICE, 1, 2));
        Prepare(floor.GetBoardListByType(EBoardType.RAINBOW_TILE).Count / 2, SA_EXPLODE_RAINBOW);
        if (floor.GetBoardListByType(EBoardType.CARPET_TILE).Count > 0)
            Prepare(10, DB_CARPET_EFFECT);
        // Leaves the method, so whatever is added below is made only for boards with a carrot
        // tile.
        if (!floor.BoardTiles.Exists(static tile => CarrotHandler.IsCarrot(tile.Type)))
            return;
        Prepare(4, DB_SPACE_CARROT_1_2, DB_SPACE_CARROT_2_1);
        Prepare(2, DB_SPACE_CARROT_2_3, DB_SPACE_CARROT_3_2);
    }

    /// <summary>The name tells the pool: those of films begin with "sa_".</summary>
    void Prepare(int count, params string[] names)
    {
        // The count holds for each name and is not shared among them: 4 with two names makes 8
        // effects.
        foreach (var name in names)
            Repeat(count, () => Build(name));

        void Build(string name)
        {
            // The comparison is exact in case, and any name without the prefix is asked of the
            // bone effects.
            Behaviour effect = name.StartsWith(FilmPrefix, StringComparison.Ordinal)
                ? Pools.GetSpriteAnimation(name, Object, isCache: true)
                : Pools.GetBoneEffect(name, Object, isCache: true);
            _ = effect.Get<Figure>()!.Slots; // a figure that is switched off makes its parts only when asked
        }
    }
}

/*
 * Keeps explosions by kind, plain removals and score textures for reuse, so that a new object is
 * built only when none is free. The getters search their list first and otherwise add what
 * PreloadResource builds. Explosions and removals are free while their object is inactive, score
 * textures while isPlay is false. Clear destroys all of them together with the pools, and empties
 * the lists so that no later search finds a destroyed object.
 */
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

// The effects that the director keeps itself, beside the pools.
partial class GameEffectController
{
    const string PlainRemoval = "sa_explode_block_normal";
    const int ScoreColours = 6;

    /// <summary>Where effects wait that have not played yet.</summary>
    static readonly Vector2 HIDE_POS = new(3 * EConfig.Screen.BASE_GAME_HEIGHT, 0);

    readonly List<SpriteAnimation> _normalExplodeEffectList = [];
    readonly Dictionary<ERemoveBlockInfo, List<DragonBonesAnimation>> _explodeEffectSet = [];
    readonly List<ScoreTexture> scoreCaches = [];

    /// <summary>A new effect, switched off, that belongs to no pool.</summary>
    public T PreloadResource<T>(string name, SceneObject? parent = null, Vector2? place = null)
        where T : Behaviour, new()
    {
        var item = new SceneObject(name, parent ?? Object) { Position2 = place ?? HIDE_POS };
        var effect = EffectResourceLoader.WithFigure<T>(item);
        // Being inactive also marks it as free: until the caller switches it on, the next search
        // can hand out the same effect again.
        item.SetActive(false);
        return effect;
    }

    public static string GetExplodeResourceName(ERemoveBlockInfo kind) =>
        kind switch
        {
            COMBINE_CIRCLE_CIRCLE => "db_explode_double_circle_held",
            EXPLODE_SINGLE_STRIPE => "db_explode_stripe",
            EXPLODE_SINGLE_RANDOM => "db_explode_randombliv",
            EXPLODE_SPACE_SHIP => "db_explode_space_ship",
            EXPLODE_QEP_SINGLE => "db_explode_qep_block",
            EXPLODE_QEP_STRIPE => "db_explode_qep_stripe",
            _ => "",
        };

    /// <summary>A free effect of the kind, or a new one that is kept from now on.</summary>
    public DragonBonesAnimation GetCachedExplodeEffect(ERemoveBlockInfo kind, bool isFromCache = true)
    {
        if (!_explodeEffectSet.TryGetValue(kind, out var effects))
            _explodeEffectSet[kind] = effects = [];
        // With isFromCache false the search is skipped and a new effect is made, which still joins
        // the list for later calls.
        if (isFromCache && effects.Find(static effect => !effect.Object.ActiveSelf) is { } free)
            return free;
        effects.Add(PreloadResource<DragonBonesAnimation>(GetExplodeResourceName(kind)));
        return effects[^1];
    }

    public ScoreTexture GetScoreTexture(ECharacterType type)
    {
        const int firstWithoutColour = 10;
        // Types from 10 up share the texture of VANU: 12 becomes VANU, 9 stays 9.
        var colour = (int)type >= firstWithoutColour ? ECharacterType.VANU : type;
        return scoreCaches.Find(score => !score.isPlay && score.Type == colour) ?? AddScoreTexture(colour);
    }

    ScoreTexture AddScoreTexture(ECharacterType colour)
    {
        // The number in the name is held between 1 and 6: 0 gives "ScoreType01", 9 gives
        // "ScoreType06".
        var score = PreloadResource<ScoreTexture>($"ScoreType{Math.Clamp((int)colour, 1, ScoreColours):D2}");
        scoreCaches.Add(score);
        return score;
    }

    SpriteAnimation AddPlainRemoval()
    {
        _normalExplodeEffectList.Add(PreloadResource<SpriteAnimation>(PlainRemoval));
        return _normalExplodeEffectList[^1];
    }

    /// <summary>The stage is over: whatever still plays ends without a word.</summary>
    public void Clear()
    {
        // Runs only when the loop below walks through it, so the sets may be emptied only after
        // the loop.
        IEnumerable<Behaviour> explosions = _explodeEffectSet.Values.SelectMany(static effects => effects);
        foreach (var effect in explosions.Concat(scoreCaches).Concat(_normalExplodeEffectList))
            effect.Object.Destroy();
        _explodeEffectSet.Clear();
        scoreCaches.Clear();
        _normalExplodeEffectList.Clear();
        stageSuccessEffect?.Object.Destroy();
        stageSuccessEffect = null;
        Pools.DestroyAll();
        _dimmed?.Destroy();
        (_dimmed, _isDimmed) = (null, false);
    }
}

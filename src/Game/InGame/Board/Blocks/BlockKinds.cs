/*
 * Decides by kind which class a block gets and what may be done with it. BlockPool calls Make when
 * it has no parked block of the kind left, and Block.SetData stores the result of TraitsOf in the
 * flags that its properties test. Both read the same table, so one row there gives a kind its
 * class and its traits together. A class may still narrow its traits: BlockMatchableObj overrides
 * two of the properties and goes by its level instead.
 */
using static Zemvora2.EBlockTrait;
using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>What may be done with a block of a kind.</summary>
[Flags]
public enum EBlockTrait
{
    None = 0,
    /// <summary>
    /// Each trait has a bit of its own, so that traits combine with | and HasFlag can test one
    /// alone.
    /// </summary>
    Slides = 1,
    Shuffles = 2,
    Removable = 4,
    Matchable = 8,
    PassesMatchOn = 16,
    HitBySpecials = 32,
}

/// <summary>The class and the traits of every kind of block.</summary>
public static class BlockKinds
{
    /// <summary>
    /// Make is a factory and not a block, so the table holds no blocks and each call gives a new
    /// one.
    /// </summary>
    sealed record Kind(EBlockType Type, Func<Block> Make, EBlockTrait Traits);

    /// <summary>
    /// All six bits, 63. Piece &amp; ~Shuffles takes one away and leaves 61: it still falls and
    /// matches, but a shuffle passes it by.
    /// </summary>
    const EBlockTrait Piece = Slides | Shuffles | Removable | Matchable | PassesMatchOn | HitBySpecials;
    /// <summary>
    /// Slides, Removable and HitBySpecials make 37: without Matchable and PassesMatchOn, it goes by
    /// hits and not by its own match.
    /// </summary>
    const EBlockTrait Target = Slides | Removable | HitBySpecials;

    /// <summary>
    /// Each kind may stand here once, since ToDictionary throws on a second row with the same key,
    /// and that would fail the first use of this class. The steel rows lack Slides, so steel stays
    /// put and holds up what is above it.
    /// </summary>
    static readonly Dictionary<EBlockType, Kind> _kinds = new Kind[]
    {
        new(NORMAL, static () => new BlockNormal(), Piece),
        new(SPECIAL_BLIV_STRIPE_H, static () => new BlockSpecialBliv(), Piece),
        new(SPECIAL_BLIV_STRIPE_V, static () => new BlockSpecialBliv(), Piece),
        new(SPECIAL_BLIV_CIRCLE, static () => new BlockSpecialBliv(), Piece),
        new(SPECIAL_BLIV_RANDOM, static () => new BlockRandomBliv(), Piece),
        new(STEEL_BLOCK_NORMAL, static () => new BlockSteel(), Matchable | PassesMatchOn),
        new(STEEL_BLOCK_STRIPE_H, static () => new BlockSteel(), Matchable | PassesMatchOn),
        new(STEEL_BLOCK_STRIPE_V, static () => new BlockSteel(), Matchable | PassesMatchOn),
        new(STEEL_BLOCK_CIRCLE, static () => new BlockSteel(), Matchable | PassesMatchOn),
        new(TRIGGER_ENERGY, static () => new BlockEnergy(), Slides),
        new(TRIGGER_WATER, static () => new BlockWater(), Slides),
        new(TRIGGER_SNOW_BALL, static () => new BlockSnowBall(), Slides),
        new(MATCHABLE_GEMSTONE, static () => new BlockMatchableObj(), Piece),
        new(MATCHABLE_SPACESHIP, static () => new BlockMatchableObj(), Piece),
        new(PASSIVE_LIGHTNING, static () => new BlockLightning(), Piece),
        new(PASSIVE_FIRE_CRACKER, static () => new BlockFireCracker(), Target | Shuffles),
        new(ADD_TURN, static () => new BlockTurn(), Piece & ~Shuffles),
        new(METEOLITE, static () => new BlockMeteolite(), Target),
        new(MAGNETIC_FIELD, static () => new BlockMagnetic(), Target),
        new(BORTEKI, static () => new BlockBorteki(), Target),
        new(LAZER_BULLET, static () => new BlockBullet(), Target),
        new(ENERGY_LOCK_KEY, static () => new BlockBullet(), Target),
        new(BILLIARD_BALL, static () => new BlockBilliardBall(), Piece & ~Shuffles),
    }.ToDictionary(static kind => kind.Type);

    /// <summary>
    /// A kind without a row gets None, so every trait test on it is false instead of throwing.
    /// </summary>
    public static EBlockTrait TraitsOf(EBlockType type) => _kinds.GetValueOrDefault(type)?.Traits ?? None;

    /// <summary>A new block of the kind; none for kinds that are no blocks.</summary>
    public static Block? Make(EBlockType type) => _kinds.GetValueOrDefault(type)?.Make();
}

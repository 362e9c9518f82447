/*
 * Sorts blocks into groups by comparing their type, and in some cases their colour or class, with
 * fixed sets. Many groups have two overloads: one takes a bare EBlockType, the other takes a Block
 * that may be null and mostly hands its type to the first. NotNullWhen carries the null test to
 * the compiler, so a caller such as HintFinder can read the block straight after a check. Groups
 * overlap, so passing one test doesn't rule out another. Nothing is stored here; only the qep
 * tests also depend on GameInfo.
 */
using System.Diagnostics.CodeAnalysis;
using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>Says to which group a kind belongs. No block belongs to none.</summary>
public static class InGameTypeHelper
{
    /// <summary>
    /// Null counts as empty here, whereas the other block tests answer false for it. A false result
    /// therefore proves that there is a block, which HintFinder.CheckInvalid relies on when it goes
    /// on to read IsMatchable.
    /// </summary>
    public static bool IsEmptyBlock([NotNullWhen(false)] Block? block) => block is null or { Type: EMPTY };

    /// <summary>Plain blocks of any colour, qep blocks too.</summary>
    public static bool IsPossibleKidnap([NotNullWhen(true)] Block? block) => block is { Type: NORMAL };

    /// <summary>
    /// A type carries no colour, so qep blocks pass here although the overload for a block turns
    /// them away.
    /// </summary>
    public static bool IsNormalBlock(EBlockType type) => type == NORMAL;

    /// <summary>
    /// A NORMAL block coloured QEP fails here but passes IsPossibleKidnap. HintFinder therefore
    /// doesn't count it as a plain partner for a random special.
    /// </summary>
    public static bool IsNormalBlock([NotNullWhen(true)] Block? block) =>
        block is { Type: NORMAL } && block.CharacterType != ECharacterType.QEP;

    /// <summary>
    /// The colour must be equal, with no exception for qep: asking for QEP accepts the very blocks
    /// that the overload without a colour refuses.
    /// </summary>
    public static bool IsNormalBlock([NotNullWhen(true)] Block? block, ECharacterType colour) =>
        block is { Type: NORMAL } && block.CharacterType == colour;

    /// <summary>
    /// Both bounds are exclusive markers, so membership follows from the order of the enum. A new
    /// special kind must be declared between them to be recognised.
    /// </summary>
    public static bool IsSpecialBliv(EBlockType type) => type is > SPECIAL_BLIV_START and < SPECIAL_BLIV_MAX;

    public static bool IsSpecialBliv([NotNullWhen(true)] Block? block) =>
        block is not null && IsSpecialBliv(block.Type);

    public static bool IsStripeBliv(EBlockType type) => type is SPECIAL_BLIV_STRIPE_H or SPECIAL_BLIV_STRIPE_V;

    public static bool IsStripeBliv([NotNullWhen(true)] Block? block) => block is not null && IsStripeBliv(block.Type);

    public static bool IsCircleBliv(EBlockType type) => type == SPECIAL_BLIV_CIRCLE;

    public static bool IsCircleBliv([NotNullWhen(true)] Block? block) => block is { Type: SPECIAL_BLIV_CIRCLE };

    public static bool IsRandomBliv(EBlockType type) => type == SPECIAL_BLIV_RANDOM;

    public static bool IsRandomBliv([NotNullWhen(true)] Block? block) => block is { Type: SPECIAL_BLIV_RANDOM };

    /// <summary>
    /// Another range between exclusive markers. IsColorVariedBlock builds on it, so a kind added
    /// within the range also counts as coming in the stage's colours.
    /// </summary>
    public static bool IsSteelBlock(EBlockType type) => type is > STEEL_BLOCK_START and < STEEL_BLOCK_MAX;

    public static bool IsSteelBlock([NotNullWhen(true)] Block? block) => block is not null && IsSteelBlock(block.Type);

    public static bool IsStripeSteel([NotNullWhen(true)] Block? block) =>
        block is { Type: STEEL_BLOCK_STRIPE_H or STEEL_BLOCK_STRIPE_V };

    public static bool IsCircleSteel([NotNullWhen(true)] Block? block) => block is { Type: STEEL_BLOCK_CIRCLE };

    public static bool IsTriggerBlock(EBlockType type) => type is > TRIGGER_START and < TRIGGER_MAX;

    /// <summary>
    /// Stricter than the overload for a type: the object must also be a BlockTriggerable, so a
    /// trigger type on another class of block gives false.
    /// </summary>
    public static bool IsTriggerBlock([NotNullWhen(true)] Block? block) =>
        block is BlockTriggerable && IsTriggerBlock(block.Type);

    public static bool IsWaterBlock(EBlockType type) => type == TRIGGER_WATER;

    public static bool IsWaterBlock([NotNullWhen(true)] Block? block) => block is { Type: TRIGGER_WATER };

    /// <summary>
    /// These kinds are separate from those of IsMissionBlock; neither test covers the other's.
    /// </summary>
    public static bool IsMatchableMissionBlock(EBlockType type) => type is MATCHABLE_GEMSTONE or MATCHABLE_SPACESHIP;

    public static bool IsMatchableMissionBlock([NotNullWhen(true)] Block? block) =>
        block is not null && IsMatchableMissionBlock(block.Type);

    public static bool IsSpaceShip([NotNullWhen(true)] Block? block) => block is { Type: MATCHABLE_SPACESHIP };

    public static bool IsLightningBliv(EBlockType type) => type == PASSIVE_LIGHTNING;

    public static bool IsLightningBliv([NotNullWhen(true)] Block? block) => block is { Type: PASSIVE_LIGHTNING };

    public static bool IsFireCracker(EBlockType type) => type == PASSIVE_FIRE_CRACKER;

    public static bool IsFireCracker([NotNullWhen(true)] Block? block) => block is { Type: PASSIVE_FIRE_CRACKER };

    /// <summary>Blocks that behave as obstacles.</summary>
    public static bool IsBlockTypeObstacle(EBlockType type) => type is METEOLITE or MAGNETIC_FIELD;

    /// <summary>
    /// METEOLITE passes both this and IsMissionBlock, while MAGNETIC_FIELD passes only this one, so
    /// the order matters where code branches on both.
    /// </summary>
    public static bool IsBlockTypeObstacle([NotNullWhen(true)] Block? block) =>
        block is not null && IsBlockTypeObstacle(block.Type);

    /// <summary>Blocks that count as objects of a mission.</summary>
    public static bool IsMissionBlock(EBlockType type) => type is BORTEKI or METEOLITE or BILLIARD_BALL;

    public static bool IsMissionBlock([NotNullWhen(true)] Block? block) =>
        block is not null && IsMissionBlock(block.Type);

    /// <summary>Kinds that come in the colours of the stage.</summary>
    public static bool IsColorVariedBlock(EBlockType type) =>
        type
            is NORMAL
                or SPECIAL_BLIV_STRIPE_H
                or SPECIAL_BLIV_STRIPE_V
                or SPECIAL_BLIV_CIRCLE
                or ADD_TURN
                or ADD_COIN
                or BILLIARD_BALL
        || IsSteelBlock(type);

    public static bool IsColorVariedBlock([NotNullWhen(true)] Block? block) =>
        block is not null && IsColorVariedBlock(block.Type);

    /// <summary>
    /// The colour alone isn't enough: while GameInfo.IsQepEnable() is false, even QEP gives false.
    /// </summary>
    public static bool IsQepBlock(ECharacterType colour) => colour == ECharacterType.QEP && GameInfo.IsQepEnable();

    /// <summary>
    /// Only the colour is examined, so a block of any type coloured QEP passes while qep is
    /// enabled.
    /// </summary>
    public static bool IsQepBlock([NotNullWhen(true)] Block? block) =>
        block is not null && IsQepBlock(block.CharacterType);

    /// <summary>Blocks that an octopus may attack.</summary>
    public static bool IsCommonBlock([NotNullWhen(true)] Block? block) =>
        IsNormalBlock(block)
        || IsSpecialBliv(block)
        || IsQepBlock(block)
        || block is { Type: PASSIVE_LIGHTNING or PASSIVE_FIRE_CRACKER or ADD_TURN or LAZER_BULLET or ENERGY_LOCK_KEY };

    /// <summary>Codes of the stage record that mean meteorites, magnets, bullets and keys.</summary>
    public static bool CheckBlockObstacleByLegacyType(int code) => code is >= 50 and <= 58;

    /// <summary>Obstacles that lock the block below them.</summary>
    public static bool IsLockableObstacle(BaseData obstacle) =>
        ((EObstacleType)obstacle.type).Has(EObstacleTrait.LocksBlock);

    /// <summary>Obstacles that no explosion hits, nor lightning.</summary>
    public static bool CheckNotHittableObstacle(EObstacleType type) => type.Has(EObstacleTrait.NoHit);

    /// <summary>Obstacles on which the item that blasts a single cell can't be used: some can be hit otherwise, and one can't but takes the item.</summary>
    public static bool CheckObstaclesCannotUseClickBliv(EObstacleType type) => type.Has(EObstacleTrait.NoClickItem);

    /// <summary>
    /// Works by exclusion: a kind that IsNormalExplode doesn't claim is allowed unless it is one of
    /// the two named here, so a newly added kind may pass without any change to this line.
    /// </summary>
    public static bool CheckTypeCanRemoveRainbowTile(ERemoveBlockInfo kind) =>
        !RemoveBlocksInfo.IsNormalExplode(kind)
        && kind is not (ERemoveBlockInfo.COMBINE_RANDOM_RANDOM or ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM);
}

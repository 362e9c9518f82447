/*
 * Slides, but can't be shuffled, matched or removed by an explosion.
 */
namespace Zemvora2;

public sealed class BlockWater : BlockTriggerable;

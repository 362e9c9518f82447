/*
 * Uses the looks, gauge and lock of ObstacleMinion unchanged.
 */
namespace Zemvora2;

public sealed class ObstacleIceMinion : ObstacleMinion;

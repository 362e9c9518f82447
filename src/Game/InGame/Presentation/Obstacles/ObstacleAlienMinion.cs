/*
 * Behaves just as ObstacleMinion does, with no labels of its own.
 */
namespace Zemvora2;

public sealed class ObstacleAlienMinion : ObstacleMinion;

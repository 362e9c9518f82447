/*
 * Differs from ObstacleMinion in its type alone.
 */
namespace Zemvora2;

public sealed class ObstacleLupinMinion : ObstacleMinion;

/*
 * Takes its whole behaviour from ObstacleMinion, adding a type of its own.
 */
namespace Zemvora2;

public sealed class ObstacleOctopusMinion : ObstacleMinion;

/*
 * Takes its whole behaviour from ObstacleMinion, gauge and labels included.
 */
namespace Zemvora2;

public sealed class ObstacleGreedyMinion : ObstacleMinion;

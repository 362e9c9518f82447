/*
 * Falls but can't be shuffled or matched; reaching its goal sets IsTriggered.
 */
namespace Zemvora2;

public sealed class BlockEnergy : BlockTriggerable;

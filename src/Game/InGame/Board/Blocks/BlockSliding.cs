/*
 * Gives Block a StopSliding without effect; ClearMovingPath is what ends a fall early.
 */
namespace Zemvora2;

partial class Block
{
    public void StopSliding() { }
}

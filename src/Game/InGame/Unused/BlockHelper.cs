/*
 * Answers whether a block is normal by passing its kind to InGameTypeHelper.
 */
namespace Zemvora2.InGame.Object.Blocks;

public static class BlockHelper
{
    public static bool IsNormal(BlockData block) => IsNormal(block.Kind);

    public static bool IsNormal(EBlockType type) => InGameTypeHelper.IsNormalBlock(type);
}

/*
 * Derives from Block directly, so code that asks for a BlockNormal passes it by.
 */
namespace Zemvora2;

public sealed class BlockRandomBliv : Block;

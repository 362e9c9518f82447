namespace Zemvora2;

public sealed class BlockMagnetic : BlockFragile;

namespace Zemvora2;

public class BlockNormal : Block;

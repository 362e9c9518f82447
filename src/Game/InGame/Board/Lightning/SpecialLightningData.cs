namespace Zemvora2;

/// <summary>A large match of lightning blocks, with the special block that another colour would have left on the cell.</summary>
public sealed record SpecialLightningData(int index, ERemoveBlockInfo matchType, EBlockType specialType);
